// What a person does in the window, with real clicks.
#include "app/testwindow.h"
#include "wide.h"

#include "app/qtwarnings.h"
#include "app/widgets/prompt.h"
#include "app/window/movegrid.h"
#include "core/files/gamefile.h"

#include <QAction>
#include <QComboBox>
#include <QFile>
#include <QScreen>
#include <QTableView>
#include <QThread>
#include <QWheelEvent>

#include <doctest/doctest.h>

namespace {

struct Window : NoQtWarnings, TestWindow {
    QAction* action(QString const& text) {
        for (QAction* const action : window->findChildren<QAction*>())
            if (action->text() == text) return action;
        FAIL("no action " << text.toStdString());
        return nullptr;
    }
    void run(QString const& text) {
        REQUIRE(action(text)->isEnabled());
        action(text)->trigger();
        settle();
    }
    void play(XMove const& move) {
        int const before = base.m_engine.m_moveNumber;
        if (move.from >= 0) click(base.m_pBoard->cell(move.from));
        for (int i = 0; i < 2 && base.m_engine.m_moveNumber == before; ++i)
            click(base.m_pBoard->cell(move.to));
    }
    std::vector<XMove> legalMoves() {
        std::vector<XMove> moves(MAX_MOVES);
        moves.resize(std::max(0, base.m_pGame->legalMoves(moves.data(), base.m_engine.m_sideToMove)));
        return moves;
    }
    void reopen() {
        env.m_pWindow = nullptr;
        window.reset();
        window = std::make_unique<MainWindow>(base);
        env.m_pWindow = window.get();
        window->show();
        settle();
    }
    void choose(std::wstring const& game) { run(QString::fromStdWString(game)); }
    std::wstring position() { return base.m_pBoard->saveToString(base.m_engine.m_sideToMove); }
};

} // namespace

TEST_CASE_FIXTURE(Window, "every game is chosen from the menu, a move is played, taken back and repeated") {
    for (BaseGame** game = base.m_games; *game; ++game) {
        CAPTURE((*game)->m_displayName);
        choose((*game)->m_displayName);
        REQUIRE(base.m_pGame == *game);
        CHECK(window->windowTitle().contains(QString::fromStdWString((*game)->m_displayName)));
        std::vector<XMove> const moves = legalMoves();
        if (moves.empty() || (*game)->m_isPuzzle) continue;

        std::wstring const before = position();
        play(moves.front());
        REQUIRE(base.m_engine.m_moveNumber == 1);
        std::wstring const after = position();
        run("&Prev");
        CHECK(position() == before);
        run("&Next");
        CHECK(position() == after);
        run("&First");
        CHECK_FALSE(action("&Prev")->isEnabled());
    }
}

TEST_CASE_FIXTURE(Window,
                  "a click on a move goes there, a restart can be undone, a killed program's game is back") {
    choose(L"Breakthrough");
    for (int i = 0; i < 6; ++i) play(legalMoves().front());
    REQUIRE(base.m_engine.m_moveNumber == 6);
    std::wstring const last = position();

    auto* const table = window->findChild<QTableView*>();
    emit table->clicked(table->model()->index(0, 1));
    CHECK(base.m_engine.m_moveNumber == 2);
    emit table->clicked(table->model()->index(2, 1));
    CHECK(position() == last);
    for (auto const& [key, move] : {std::pair{Qt::Key_Up, 4},
                                    {Qt::Key_Left, 3},
                                    {Qt::Key_Left, 2},
                                    {Qt::Key_Right, 3},
                                    {Qt::Key_End, 4}}) {
        sendKey(*table, key);
        CHECK(base.m_engine.m_moveNumber == move);
    }
    QPointF const firstMove = table->visualRect(table->model()->index(0, 0)).center();
    sendDrag(*table->viewport(), firstMove, firstMove, Qt::RightButton);
    CHECK(table->currentIndex() == table->model()->index(1, 1));
    run("&Last");

    run("&Restart");
    CHECK(base.m_engine.m_historyLength == 0);
    settle();
    CHECK_FALSE(action("&Undo")->isVisible()); // it would take back a move
    run("Undo");
    CHECK(position() == last);
    settle();

    base.m_engine.startNewGame();
    CHECK(nuvik::loadFile(program.getLogFile(L"mv.txt")).empty());
    CHECK(position() == last);
}

TEST_CASE_FIXTURE(Window, "a click on a move within a turn shows where its piece may go on") {
    choose(L"Amazons");
    for (int i = 0; i < 4; ++i) play(legalMoves().front());
    auto* const table = window->findChild<QTableView*>();
    emit table->clicked(table->model()->index(0, 0));
    REQUIRE(base.m_engine.m_moveNumber == 1);
    CHECK(cell(L"b1")->m_available == available_YES);
}

TEST_CASE_FIXTURE(Window, "a person ends a long think by a new game, by undo and by closing the window") {
    base.m_engine.m_moveTimeLimit = 60;
    choose(L"Breakthrough");
    base.m_pGame->setLevel(base.m_pGame->m_levelCount - 1);
    auto const think = [&] {
        base.m_pBoard->m_players[1].kind = player_COMPUTER;
        play(legalMoves().front());
        for (int i = 0; i < 1000 && !base.m_engine.m_busy; ++i) window->findChild<WidgetBoard*>()->animate();
        REQUIRE(base.m_engine.m_busy);
        action("&Menu")->trigger(); // waits for the computer, though it greys only after a while
        CHECK(base.m_mode == mode_PLAY);
    };
    play(legalMoves().front());
    play(legalMoves().front());
    think();
    run("&Undo");
    CHECK_FALSE(base.m_engine.m_busy);
    CHECK(base.m_engine.m_moveNumber == 2); // the person's turn
    think();
    choose(L"Stack 4");
    CHECK_FALSE(base.m_engine.m_busy);
    choose(L"Breakthrough");
    base.m_engine.startNewGame();
    think();
    window->close();
    CHECK_FALSE(base.m_engine.m_busy);
}

TEST_CASE_FIXTURE(Window, "the window comes back as it was, and whole after nonsense was stored") {
    QString const path = QString::fromStdWString(program.getResourceFile(L"qnuvik.ini"));
    QSize const size(780, window->minimumSizeHint().height()); // the test's screen is low
    window->resize(size);
    run("&Show moves");
    window->close();
    reopen();
    CHECK(window->size() == size);
    CHECK_FALSE(action("&Show moves")->isChecked());
    CHECK_FALSE(window->findChild<QTableView*>()->isVisible());

    for (char const* const nonsense :
         {"[MainWindow]\nSize=@Size(0 0)\nProperties=abc\n[General]\nTextZoom=99\n",
          "\xff\x00[[[=", "[MainWindow]\nSize=@Size(900000 7)\n"}) {
        QFile file(path);
        REQUIRE(file.open(QFile::WriteOnly));
        file.write(nonsense);
        file.close();
        reopen();
        CHECK(window->width() >= 300);
        CHECK(window->height() >= 300);
        CHECK(window->width() <= window->screen()->availableSize().width());
        CHECK(window->findChild<QTableView*>()->isVisible());
    }
}

TEST_CASE_FIXTURE(Window, "a computer that plays first begins every new game") {
    choose(L"Breakthrough");
    base.m_pBoard->m_players[0].kind = player_COMPUTER;
    base.setMode(mode_NEW_GAME);
    click(base.m_pBoard->cell(20)); // starts it
    for (int i = 0; i < 5000 && base.m_engine.m_moveNumber == 0; ++i) {
        window->findChild<WidgetBoard*>()->animate();
        QThread::msleep(1);
        settle();
    }
    CHECK(base.m_engine.m_moveNumber == 1);
}

TEST_CASE_FIXTURE(Window, "a refused click is told the rule that forbids it") {
    struct Case {
        wchar_t const* game;
        std::vector<wchar_t const*> clicks;
        wchar_t const* reason;
    };
    for (Case const& refused :
         std::vector<Case>{{L"Gomoku", {L"a1"}, L"gomoku_first"},
                           {L"Othello", {L"a1"}, L"othello_enclose"},
                           {L"Sokoban", {L"d2"}, L"sokoban_no_way"},
                           {L"Nine Men Morris",
                            {L"a7", L"a7", L"b2", L"b2", L"d7", L"d7", L"b4", L"b4", L"g7", L"g7", L"a7"},
                            L"morris_remove"},
                           {L"Cats and Dogs", {L"a1", L"a1", L"a2"}, L"catsdogs_apart"},
                           {L"Chess",
                            {L"e2", L"e4", L"e4", L"f7", L"f5", L"f5", L"d1", L"h5", L"h5", L"a7"},
                            L"in_check"}}) {
        choose(refused.game);
        for (wchar_t const* const name : refused.clicks) click(name);
        CHECK(base.m_pBoard->m_promptText == mylb::getText(refused.reason));
    }
}

TEST_CASE_FIXTURE(Window, "in Stack 4 a click anywhere in a column is for its lowest free place") {
    choose(L"Stack 4");
    for (wchar_t const* const name : {L"c9", L"d5", L"d7"}) click(name);
    CHECK(base.m_engine.m_moveNumber == 1);
    CHECK(cell(L"d1")->m_stone == STONE_X);
}

TEST_CASE_FIXTURE(Window, "the prompt leads a newcomer to a move") {
    auto const prompt = [&](wchar_t const* key) { return base.m_pBoard->m_promptText == mylb::getText(key); };
    choose(L"Chess");
    click(L"a1");
    CHECK(prompt(L"piece_stuck"));
    click(L"e2");
    CHECK(base.m_pBoard->m_promptText.empty());
    click(L"e4");
    CHECK(prompt(L"click_again"));
    choose(L"Russian Checkers");
    CHECK(base.m_pBoard->m_promptText.empty());
    for (auto const& [from, to] : {std::pair(L"c3", L"d4"), {L"f6", L"e5"}}) move(from, to);
    click(L"a3");
    CHECK(prompt(L"must_take"));
    base.m_pBoard->setSetupMode(setup_EDITING);
    base.onCommand(msg_CLEAR);
    CHECK_FALSE(base.m_pBoard->setSetupMode(setup_PLAYED));
    CHECK(prompt(L"setup_no_piece"));
}

TEST_CASE_FIXTURE(Window, "the result tells how chess ended, and Backspace goes on from before it") {
    choose(L"Chess");
    for (auto const& [from, to] : {std::pair(L"f2", L"f3"), {L"e7", L"e5"}, {L"g2", L"g4"}, {L"d8", L"h4"}})
        move(from, to);
    CHECK(base.m_mode == mode_GAME_OVER);
    CHECK(base.m_engine.m_endReason == L"Checkmate");
    click(L"a4"); // back to the board
    reopen();
    CHECK(window->findChild<WidgetBoard*>()->prompt().text() == "Click to start new game");
    REQUIRE(action("&Undo")->shortcut() == QKeySequence(Qt::Key_Backspace));
    run("&Undo");
    CHECK(base.m_engine.m_moveNumber == 2);
    CHECK(base.m_mode == mode_PLAY);
}

TEST_CASE_FIXTURE(Window, "nobody has to follow an advice") {
    choose(L"Stack 4");
    base.m_engine.m_pRunner = nullptr;
    run("&Advise");
    CELL const& other = *cell(base.m_pBoard->m_highlightTo == cell(L"a1")->m_index ? L"b1" : L"a1");
    click(&other);
    click(&other);
    CHECK(base.m_engine.m_moveNumber == 1);
}

TEST_CASE_FIXTURE(Window, "advised cells are marked until the next click or move") {
    choose(L"Chess");
    BaseBoard const& board = *base.m_pBoard;
    base.m_engine.m_pRunner = nullptr;
    for (bool const playsOn : {false, true}) {
        run("&Advise");
        CHECK(board.m_highlightFrom >= 0);
        CHECK(board.m_highlightTo >= 0);
        playsOn ? base.m_engine.doMove(mtype_PERMANENT, cell(L"e4"), cell(L"e2")), void() : click(L"h5");
        CHECK(board.m_highlightFrom < 0);
    }
}

TEST_CASE_FIXTURE(Window, "the wheel changes no player, level or time on its way over the panel") {
    choose(L"Chess");
    for (QComboBox* const selector : window->findChildren<QComboBox*>()) {
        if (!selector->isVisible()) continue;
        int const before = selector->currentIndex();
        for (int const notch : {120, -120}) {
            QWheelEvent event({5, 5}, selector->mapToGlobal(QPoint(5, 5)), {}, {0, notch}, Qt::NoButton,
                              Qt::NoModifier, Qt::NoScrollPhase, false);
            QApplication::sendEvent(selector, &event);
            CHECK(selector->currentIndex() == before);
        }
    }
}
