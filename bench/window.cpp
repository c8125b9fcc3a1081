// How long the window takes: to appear, to follow a move of a long game, and at most to answer while the
// computer thinks.
#include "app/start/qnuvik.h"
#include "app/start/startup.h"
#include "app/window/mainwindow.h"
#include "app/window/qtenv.h"
#include "base/style.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QTemporaryDir>

#include <algorithm>
#include <cstdio>

static double milliseconds(QElapsedTimer const& timer) { return timer.nsecsElapsed() / 1e6; }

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

    engine.startNewGame();
    engine.m_bookAllowed = false;
    engine.m_moveTimeLimit = 3;
    base.m_pGame->setLevel(base.m_pGame->m_levelCount - 1);
    board.m_players[0].kind = player_COMPUTER;
    engine.runComputer(mtype_PERMANENT);
    double longest = 0;
    for (timer.start(); engine.m_busy; timer.start()) {
        QApplication::processEvents(QEventLoop::AllEvents, 1);
        longest = std::max(longest, milliseconds(timer));
    }
    std::printf("pause while thinking %6.1f ms at most\n", longest);
    env.m_pWindow = nullptr;
}
