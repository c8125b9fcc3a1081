#include "app/note.h"

#include "base/style.h"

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
    m_text = QString::fromStdWString(text).replace("<img ", "<img height=20 ");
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
