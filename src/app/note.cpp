#include "app/note.h"

#include "base/style.h"

#include <QTimer>
#include <chrono>

using namespace std::chrono_literals;

namespace {

constexpr int WIDEST = 420, MARGIN = 12;
constexpr int COUNTDOWN = 20; // longer notes don't count

// By colour scheme.
constexpr char const* COLOURS[] = {
    "background-color: #808000;color:white;",   "background-color: lightgreen;color:black;",
    "background-color: orange;color:black;",    "background-color: lightblue;color:black;",
    "background-color: lightgray;color:black;", "background-color: brown;color:white;",
    "background-color: black;color:white;",
};

} // namespace

MyNote::MyNote(QWidget* board)
    : ClickableLabel(board)
    , m_pTimer(new QTimer(this)) {
    hide();
    setWordWrap(true);
    setMargin(MARGIN);
    connect(m_pTimer, &QTimer::timeout, this, &MyNote::onSecond);
    connect(this, &ClickableLabel::clicked, this, [this] { start({}, 0); });
}

void MyNote::start(std::wstring const& text, int seconds) {
    m_text = QString::fromStdWString(text);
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

void MyNote::refresh() {
    QString const left =
        m_secondsLeft < COUNTDOWN ? QString(" <small>%1</small>").arg(m_secondsLeft) : QString();
    setText(QString("<center><b>Nuvik</b>%1</center><center>%2</center>").arg(left, m_text));
    int const width = std::min(WIDEST, parentWidget()->width() - 2 * MARGIN);
    setFixedSize(width, heightForWidth(width));
    move((parentWidget()->width() - width) / 2, MARGIN);
}
