// Somebody who knows nothing clicks, types, chooses and resizes at random, the same way for the same seed.
// NUVIK_MONKEY="7 50000" plays seed 7 for so many steps and prints each.
#include "app/testwindow.h"

#include <QAction>
#include <QComboBox>
#include <QDesktopServices>
#include <QLineEdit>
#include <QTextBrowser>
#include <QTimer>

#include <doctest/doctest.h>

#include <cstdio>
#include <random>

namespace {

class Monkey : public QObject {
public:
    Monkey(TestWindow& program, unsigned seed, bool tells)
        : m_program(program)
        , m_random(seed)
        , m_tells(tells) {
        // A dialog or a menu runs its own event loop: it is answered from there. Queued, since an answer may
        // open the next dialog, and a timer doesn't fire while its slot runs.
        connect(
            &m_inDialogs, &QTimer::timeout, this,
            [this] {
                if (QWidget* const front = dialog()) answer(*front);
            },
            Qt::QueuedConnection);
        m_inDialogs.start(1);
    }

    void step() {
        QWidget& window = *m_program.window;
        switch (any(10)) {
        case 0: return choose(window.findChildren<QAction*>());
        case 1: return select(window.findChildren<QComboBox*>());
        case 2: return resize(window);
        case 3: return press(window.focusWidget() ? *window.focusWidget() : window);
        case 4: return playLegalMove();
        case 5:
            if (QWidget* const child = window.childAt(any(window.width()), any(window.height())))
                return click(*child);
            [[fallthrough]];
        default: return click(*window.findChild<WidgetBoard*>());
        }
    }

private:
    int any(int count) { return int(m_random() % unsigned(std::max(count, 1))); }
    template<class List>
    auto const& anyOf(List const& list) {
        return list[any(int(std::size(list)))];
    }
    template<class... Parts>
    void tell(Parts const&... parts) {
        if (!m_tells) return;
        QString line;
        ((line += QString("%1 ").arg(parts)), ...);
        std::puts(line.toUtf8());
        std::fflush(stdout);
    }

    static QWidget* dialog() {
        QWidget* const menu = QApplication::activePopupWidget();
        return menu ? menu : QApplication::activeModalWidget();
    }
    void answer(QWidget& front) {
        tell("in", front.metaObject()->className(), front.windowTitle());
        for (auto* const line : front.findChildren<QLineEdit*>()) line->setText(anyOf(TEXTS));
        auto const buttons = front.findChildren<QPushButton*>();
        if (front.inherits("QFileDialog") || buttons.isEmpty() || any(4) == 0)
            front.close();
        else
            anyOf(buttons)->click();
    }

    void choose(QList<QAction*> const& actions) {
        QAction* const action = anyOf(actions);
        if (!action->isEnabled() || !action->isVisible() || action->menu()) return;
        if (action->text() == "&Exit") return;
        tell("choose", action->text());
        action->trigger();
    }
    void select(QList<QComboBox*> const& boxes) {
        QComboBox* const box = anyOf(boxes);
        if (!box->isEnabled() || !box->isVisible() || !box->count()) return;
        int const index = any(box->count());
        tell("select", box->itemText(index));
        box->setCurrentIndex(index);
        emit box->activated(index);
    }
    void resize(QWidget& window) {
        QSize const size(any(1500), any(1200));
        tell("resize", size.width(), size.height());
        window.resize(size);
    }
    void press(QWidget& target) {
        Qt::Key const key = anyOf(KEYS);
        tell("press", key, "in", target.metaObject()->className());
        for (QEvent::Type const type : {QEvent::KeyPress, QEvent::KeyRelease})
            QApplication::postEvent(&target, new QKeyEvent(type, key, Qt::NoModifier));
    }
    void playLegalMove() {
        MyQNuvik& base = m_program.base;
        if (base.m_engine.m_busy || base.m_mode != mode_PLAY) return;
        std::vector<XMove> moves(MAX_MOVES);
        int const count = base.m_pGame->legalMoves(moves.data(), base.m_engine.m_sideToMove);
        if (count <= 0) return;
        XMove const& move = moves[any(count)];
        tell("move", move.from, move.to);
        if (move.from >= 0) m_program.click(base.m_pBoard->cell(move.from));
        for (int i = 0; i < 2; ++i) m_program.click(base.m_pBoard->cell(move.to));
    }
    void click(QWidget& target) {
        QPointF const place(any(target.width()), any(target.height()));
        Qt::MouseButton const button = any(8) ? Qt::LeftButton : Qt::RightButton;
        tell("click", place.x(), place.y(), "in", target.metaObject()->className());
        for (QEvent::Type const type : {QEvent::MouseButtonPress, QEvent::MouseButtonRelease})
            QApplication::postEvent(&target, new QMouseEvent(type, place, button, button, Qt::NoModifier));
    }

    static constexpr char const* TEXTS[] = {"", "Ann <3", "0", "-1", "99999999999", "8", "a b;c'd\"", "е2 ♞"};
    static constexpr Qt::Key KEYS[] = {Qt::Key_Return, Qt::Key_Escape, Qt::Key_Space, Qt::Key_Tab,
                                       Qt::Key_Up,     Qt::Key_Down,   Qt::Key_Left,  Qt::Key_Right,
                                       Qt::Key_Home,   Qt::Key_End,    Qt::Key_A,     Qt::Key_7};

    TestWindow& m_program;
    std::mt19937 m_random;
    bool const m_tells;
    QTimer m_inDialogs;
};

} // namespace

TEST_CASE_FIXTURE(TestWindow, "nothing that is clicked, typed or chosen breaks the program") {
    QTextBrowser browser; // takes the pages that would be opened
    QDesktopServices::setUrlHandler("https", &browser, "anchorClicked");
    unsigned seed = 1;
    int steps = 500;
    bool const isLong = std::sscanf(qgetenv("NUVIK_MONKEY"), "%u %d", &seed, &steps) == 2;
    base.m_engine.m_animate = true;
    Monkey monkey(*this, seed, isLong);
    for (int i = 0; i < steps; ++i) {
        base.m_engine.m_moveTimeLimit = 1;
        monkey.step();
        settle();
    }

    // A game can still be played.
    window->cancel();
    base.setGameForCode(game_CHESS);
    base.onCommand(msg_YOU_PARTNER);
    base.m_engine.startNewGame();
    settle();
    move(L"e2", L"e4");
    CHECK(base.m_engine.m_moveNumber == 1);
    QDesktopServices::unsetUrlHandler("https");
}
