// How long the window takes: to appear, to follow a move of a long game, and at most to answer while the
// computer thinks. Then the same for the preferences and a match of two computers.
#include "app/dialogs/players.h"
#include "app/dialogs/preferences.h"
#include "app/evaluation/chartwindow.h"
#include "app/evaluation/weightseditor.h"
#include "app/start/qnuvik.h"
#include "app/start/startup.h"
#include "app/window/mainwindow.h"
#include "app/window/qtenv.h"
#include "base/style.h"
#include "measure.h"

#include <QAbstractButton>
#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>

#include <algorithm>
#include <cstdio>

static double milliseconds(QElapsedTimer const& timer) { return timer.nsecsElapsed() / 1e6; }

template<class Condition>
static double longestPauseWhile(Condition goesOn) {
    double longest = 0;
    QElapsedTimer timer;
    for (timer.start(); goesOn(); timer.start()) {
        QApplication::processEvents(QEventLoop::AllEvents, 1);
        longest = std::max(longest, milliseconds(timer));
    }
    return longest;
}

static void shown(char const* name, auto work) {
    measure(name, [&] {
        work();
        QApplication::processEvents();
    });
}

static void measureEvaluation(Windows& windows) {
    shown("open the chart", [&] { windows.get<EvaluationChart>().start(); });
    measure("paint it", [&] { windows.get<EvaluationChart>().repaint(); });
    windows.get<EvaluationChart>().close();
    XBase::me()->setGameForName(L"Russian Towers");
    QApplication::processEvents();
    shown("open 70 weights", [&] { windows.get<MyEVGridDialog>().start(); });
    windows.get<MyEVGridDialog>().close();
    XBase::me()->setGameForCode(game_CHESS);
}

static void measureDialogs(MainWindow& window, XEngine& engine) {
    shown("open the preferences", [&] { window.preferences(); });
    Preferences& preferences = window.windows().get<Preferences>();
    shown("apply them", [&] { preferences.findChild<QAbstractButton*>("cmdApply")->click(); });
    preferences.close();
    shown("open the players", [&] { window.windows().get<players>().start(); });
    window.windows().get<players>().accept();
    constexpr int MOVES = 60;
    std::printf("pause in a match     %6.1f ms at most\n",
                longestPauseWhile([&] { return engine.isMatch() && engine.m_moveNumber < MOVES; }));
    engine.interrupt();
}

int main(int argc, char** argv) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QTemporaryDir const home;
    qputenv("HOME", home.path().toUtf8());
    QElapsedTimer timer;
    timer.start();
    QApplication application(argc, argv);
    mylb::MyQTAppl program;
    nuvik::startFolders(program, L"nuvik");
    nuvik::startTexts(program);
    loadStylesFromResource();
    QTXEnv env;
    MyQNuvik base;
    base.m_pEnv = &env;
    base.start();
    MainWindow window(base);
    env.m_pWindow = &window;
    window.show();
    QApplication::processEvents();
    std::printf("start to window      %6.1f ms\n", milliseconds(timer));

    XEngine& engine = base.m_engine;
    BaseBoard& board = *base.m_pBoard;
    base.setGameForCode(game_CHESS);
    base.m_pGame->setSubCode(1); // without the fifty-move rule
    engine.m_animate = false;
    base.onCommand(msg_YOU_PARTNER);
    engine.startNewGame();
    constexpr wchar_t const* KNIGHTS[] = {L"g1-f3", L"g8-f6", L"f3-g1", L"f6-g8"};
    std::vector<double> refreshes;
    for (int i = 0; i < MAX_HISTORY - 5; ++i) {
        base.doMoveFromString(KNIGHTS[i % 4], notation_AN);
        timer.start();
        window.refresh();
        if (i > MAX_HISTORY - 105) refreshes.push_back(milliseconds(timer));
    }
    std::ranges::sort(refreshes);
    std::printf("refresh at move %d  %6.2f ms, slowest %.2f ms\n", engine.m_moveNumber,
                refreshes[refreshes.size() / 2], refreshes.back());
    measureEvaluation(window.windows());

    engine.startNewGame();
    engine.m_bookAllowed = false;
    engine.m_moveTimeLimit = 3;
    base.m_pGame->setLevel(base.m_pGame->m_levelCount - 1);
    board.m_players[0].kind = player_COMPUTER;
    engine.runComputer(mtype_PERMANENT);
    std::printf("pause while thinking %6.1f ms at most\n", longestPauseWhile([&] { return engine.m_busy; }));

    base.m_pGame->setLevel(1);
    measureDialogs(window, engine);
    env.m_pWindow = nullptr;
}
