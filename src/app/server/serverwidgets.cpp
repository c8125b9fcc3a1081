#include "app/server/serverwidgets.h"

#include <QBoxLayout>
#include <QLabel>
#include <QPushButton>

#include <chrono>

using namespace std::chrono_literals;

namespace online {

static constexpr auto TIME_TO_READ = 700ms;

QLabel* plainLabel(QString const& text) {
    auto* const label = new QLabel;
    label->setTextFormat(Qt::PlainText);
    label->setText(text);
    label->setWordWrap(true);
    QSizePolicy policy = label->sizePolicy();
    policy.setHorizontalPolicy(QSizePolicy::Ignored);
    label->setSizePolicy(policy);
    return label;
}

QPushButton* button(QString const& text, std::function<void()> const& onClick) {
    auto* const made = new QPushButton(text);
    made->setAutoDefault(false);
    QObject::connect(made, &QPushButton::clicked, made, onClick);
    return made;
}

QString timeText(Terms const& terms) {
    if (!terms.minutes && !terms.increment) return QObject::tr("no clock");
    QString const minutes = QObject::tr("%1 min").arg(terms.minutes);
    return terms.increment ? QObject::tr("%1 + %2 s").arg(minutes).arg(terms.increment) : minutes;
}

QString ratedText(Terms const& terms) {
    return terms.isRated ? QObject::tr("rated") : QObject::tr("unrated");
}

QString colourText(STONE side) {
    return side == STONE_X   ? QObject::tr("White")
           : side == STONE_O ? QObject::tr("Black")
                             : QObject::tr("Any");
}

QString challengeText(Challenge const& challenge) {
    Terms const& terms = challenge.terms;
    QString const who = challenge.challenger.name + " (" + challenge.challenger.rating + ')';
    QString const game = timeText(terms) + ", " + ratedText(terms);
    if (challenge.isResumed)
        return QObject::tr("%1 wants to go on with your adjourned game: %2.").arg(who, game);
    QString text = QObject::tr("%1 challenges you: %2").arg(who, game);
    if (isSide(terms.colour)) text += QObject::tr(", you play %1").arg(colourText(otherSide(terms.colour)));
    return text + '.';
}

QString shortened(QString const& words) {
    constexpr int LONGEST = 160;
    return words.size() > LONGEST ? words.left(LONGEST) + "…" : words;
}

QuestionBar::QuestionBar(std::function<void()> const& accept, std::function<void()> const& decline)
    : m_pText(plainLabel())
    , m_pAnswers(new QWidget) {
    setObjectName("question");
    setStyleSheet("#question { background: palette(base); border: 2px solid palette(highlight);"
                  " border-radius: 6px; }");
    auto* const answers = new QHBoxLayout(m_pAnswers);
    answers->setContentsMargins(0, 0, 0, 0);
    answers->addWidget(button(tr("Accept"), accept));
    answers->addWidget(button(tr("Decline"), decline));
    answers->addStretch();
    auto* const layout = new QVBoxLayout(this);
    layout->addWidget(m_pText);
    layout->addWidget(m_pAnswers);
    m_reading.setSingleShot(true);
    connect(&m_reading, &QTimer::timeout, m_pAnswers, [this] { m_pAnswers->setEnabled(true); });
    hide();
}

// An answer to a question that has just been replaced by another is no answer to that one.
void QuestionBar::ask(QString const& question) {
    if (question == m_pText->text()) return;
    bool const isAnother = !question.isEmpty() && !m_pText->text().isEmpty();
    m_pAnswers->setEnabled(!isAnother);
    if (isAnother) m_reading.start(TIME_TO_READ);
    m_pText->setText(question);
    setVisible(!question.isEmpty());
}

} // namespace online
