// How long the window takes: to appear, to follow a move of a long game, and at most to answer while the
// computer thinks. Then the same for the preferences and a match of two computers.
#include "app/dialogs/players.h"
#include "app/dialogs/preferences.h"
#include "app/evaluation/chartwindow.h"
#include "app/evaluation/weightseditor.h"
#include "base/messages.h"
#include "programwithwindow.h"

#include <QAbstractButton>

#include <algorithm>
#include <cstdio>

static void measureEvaluation(Windows& windows) {
    measureShown("open the chart", [&] { windows.get<EvaluationChart>().start(); });
    measure("paint it", [&] { windows.get<EvaluationChart>().repaint(); });
    windows.get<EvaluationChart>().close();
    XBase::me()->setGameForName(L"Russian Towers");
    QApplication::processEvents();
    measureShown("open 70 weights", [&] { windows.get<MyEVGridDialog>().start(); });
    windows.get<MyEVGridDialog>().close();
    XBase::me()->setGameForCode(game_CHESS);
}

static void measureDialogs(MainWindow& window, XEngine& engine) {
    measureShown("open the preferences", [&] { window.preferences(); });
    Preferences& preferences = window.windows().get<Preferences>();
    measureShown("apply them", [&] { preferences.findChild<QAbstractButton*>("cmdApply")->click(); });
    preferences.close();
    measureShown("open the players", [&] { window.windows().get<players>().start(); });
    window.windows().get<players>().accept();
    constexpr int MOVES = 60;
    auto const goesOn = [&] { return engine.isMatch() && engine.m_moveNumber < MOVES; };
    measurePauses("a pause in a match", [&] { waitWhile(goesOn); });
    engine.interrupt();
}

int main(int argc, char** argv) {
    QElapsedTimer start;
    start.start();
    QApplication const application = offscreenApplication(argc, argv);
    ProgramWithWindow program;
    std::printf("%-40s %8lld ms\n", "start to window", start.elapsed());

    MainWindow& window = *program.window;
    XBase& base = program.base;
    XEngine& engine = base.m_engine;
    BaseBoard& board = *base.m_pBoard;
    base.setGameForCode(game_CHESS);
    base.m_pGame->setSubCode(1); // without the fifty-move rule
    base.onCommand(msg_YOU_PARTNER);
    engine.startNewGame();
    constexpr wchar_t const* KNIGHTS[] = {L"g1-f3", L"g8-f6", L"f3-g1", L"f6-g8"};
    std::vector<double> refreshes;
    for (int i = 0; i < MAX_HISTORY - 5; ++i) {
        base.doMoveFromString(KNIGHTS[i % 4], notation_AN);
        double const seconds = secondsOf([&] { window.refresh(); });
        if (i > MAX_HISTORY - 105) refreshes.push_back(seconds * 1e3);
    }
    std::printf("refresh at move %d  %6.2f ms, slowest %.2f ms\n", engine.m_moveNumber, median(refreshes),
                std::ranges::max(refreshes));
    measureEvaluation(window.windows());

    engine.startNewGame();
    engine.m_bookAllowed = false;
    engine.m_moveTimeLimit = 3;
    base.m_pGame->setLevel(base.m_pGame->m_levelCount - 1);
    board.m_players[0].kind = player_COMPUTER;
    engine.runComputer(mtype_PERMANENT);
    measurePauses("a pause while the computer thinks", [&] { waitWhile([&] { return engine.m_busy; }); });

    base.m_pGame->setLevel(1);
    measureDialogs(window, engine);
}
