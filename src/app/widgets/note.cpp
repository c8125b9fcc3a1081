#include "app/widgets/note.h"

#include "app/widgets/boardwidget.h"
#include "base/color.h"
#include "base/style.h"
#include "paint/surface/qtgraphics.h"

#include <QEvent>
#include <QRegularExpression>
#include <QTimer>
#include <chrono>

using namespace std::chrono_literals;

namespace {

constexpr int MARGIN = 3, PADDING = 10;
constexpr int NARROWEST = 150;
constexpr int COUNTDOWN = 20; // longer notes don't count

// Names from files stand in notes, too: only line breaks and the program's own pictures count as markup.
QString markup(QString const& text) {
    static QRegularExpression const picture("&lt;img src=&quot;(?:qrc)?(:/images/[^&]+)&quot;/?&gt;");
    return text.toHtmlEscaped().replace(picture, "<img height=16 src=\"\\1\">").replace('\n', "<br>");
}

} // namespace

MyNote::MyNote(QWidget* window, WidgetBoard* board)
    : ClickableLabel(window)
    , m_pBoard(board)
    , m_pTimer(new QTimer(this)) {
    hide();
    setIndent(0);
    board->installEventFilter(this);
    connect(m_pTimer, &QTimer::timeout, this, &MyNote::onSecond);
    connect(this, &ClickableLabel::clicked, this, &MyNote::dismiss);
}

void MyNote::warn(std::wstring const& text) {
    constexpr int WARNING_SECONDS = 15;
    dismiss();
    start(text, WARNING_SECONDS);
    m_isWarning = true;
}

void MyNote::dismiss() {
    m_isWarning = false;
    start({}, 0);
}

void MyNote::start(std::wstring const& text, int seconds) {
    if (m_isWarning) return;
    m_text = markup(QString::fromStdWString(text));
    m_secondsLeft = seconds;
    setVisible(!text.empty());
    if (text.empty()) return m_pTimer->stop();
    mylb::BaseRGB const card = mylb::meanColor(g_curStyle->card); // the other way round, to be noticed
    setStyleSheet(
        QString("MyNote { border-radius: 8px; padding: %1px %2px; background: %3; color: %4; }")
            .arg(MARGIN)
            .arg(PADDING)
            .arg(toQColor(mylb::mix(g_curStyle->textColor, card, 0.22)).name(), toQColor(card).name()));
    refresh();
    raise();
    m_pTimer->start(1s);
}

void MyNote::onSecond() {
    if (m_secondsLeft-- <= 0) return dismiss();
    refresh();
}

bool MyNote::eventFilter(QObject*, QEvent* event) {
    if (event->type() == QEvent::Resize && !isHidden()) refresh();
    return false;
}

// At the foot of the window, under the counts; a long one beside the board.
void MyNote::refresh() {
    QString const left =
        m_secondsLeft < COUNTDOWN ? QString(" &nbsp;<small>(%1)</small>").arg(m_secondsLeft) : QString();
    setText(QString("<center><b>Nuvik</b> &nbsp;%1%2</center>").arg(m_text, left));
    QRect const window = parentWidget()->rect() - QMargins(MARGIN, MARGIN, MARGIN, 1);
    QRect const board(m_pBoard->mapTo(parentWidget(), QPoint()),
                      QSize(m_pBoard->width(), m_pBoard->boardHeight()));
    QRect const below(QPoint(window.left(), board.bottom() + 1), window.bottomRight());
    QRect const beside(QPoint(board.right() + MARGIN, window.top()), window.bottomRight());
    fitInto(below);
    if (height() > below.height() && beside.width() >= NARROWEST) return fitInto(beside);
    move(std::max(board.center().x() - width() / 2, window.left()), y());
}

// As small as its text allows, in the lower right corner.
void MyNote::fitInto(QRect const& area) {
    setWordWrap(false);
    int const width = std::min(sizeHint().width(), area.width());
    setWordWrap(true);
    int const height = heightForWidth(width);
    setGeometry(area.right() + 1 - width, area.bottom() + 1 - height, width, height);
}
