#include "app/widgets/note.h"

#include "base/style.h"

#include <QRegularExpression>
#include <QTimer>
#include <chrono>

using namespace std::chrono_literals;

namespace {

constexpr int MARGIN = 10;
constexpr int COUNTDOWN = 20; // longer notes don't count

// By colour scheme.
constexpr char const* COLOURS[] = {
    "background-color: #808000;color:white;",   "background-color: lightgreen;color:black;",
    "background-color: orange;color:black;",    "background-color: lightblue;color:black;",
    "background-color: lightgray;color:black;", "background-color: brown;color:white;",
    "background-color: black;color:white;",
};

// Names from files stand in notes, too: only line breaks and the program's own pictures count as markup.
QString markup(QString const& text) {
    static QRegularExpression const picture("&lt;img src=&quot;(?:qrc)?(:/images/[^&]+)&quot;/?&gt;");
    return text.toHtmlEscaped().replace(picture, "<img height=20 src=\"\\1\">").replace('\n', "<br>");
}

} // namespace

MyNote::MyNote(QWidget* board)
    : ClickableLabel(board)
    , m_pTimer(new QTimer(this)) {
    hide();
    setMargin(MARGIN);
    connect(m_pTimer, &QTimer::timeout, this, &MyNote::onSecond);
    connect(this, &ClickableLabel::clicked, this, [this] { start({}, 0); });
}

void MyNote::start(std::wstring const& text, int seconds) {
    m_text = markup(QString::fromStdWString(text));
    m_secondsLeft = seconds;
    setVisible(!text.empty());
    if (text.empty()) return m_pTimer->stop();
    setStyleSheet(QString("MyNote { border-radius: 8px; %1 }").arg(COLOURS[getStyleIndex()]));
    refresh();
    raise();
    m_pTimer->start(1s);
}

void MyNote::onSecond() {
    if (m_secondsLeft-- <= 0) return start({}, 0);
    refresh();
}

// Below the board, where it hides no piece.
void MyNote::refresh() {
    QString const left =
        m_secondsLeft < COUNTDOWN ? QString(" &nbsp;<small>%1</small>").arg(m_secondsLeft) : QString();
    setText(QString("<center><b>Nuvik</b> &nbsp;%1%2</center>").arg(m_text, left));
    setWordWrap(false);
    int const widest = parentWidget()->width() - 2 * MARGIN, width = std::min(sizeHint().width(), widest);
    setWordWrap(true);
    setFixedSize(width, heightForWidth(width));
    move((parentWidget()->width() - width) / 2, parentWidget()->height() - height() - MARGIN / 2);
}
