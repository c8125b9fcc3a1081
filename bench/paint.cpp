// What the pictures cost: of the boards at the start of every game, and of the largest menu.
#include "base/applbase.h"
#include "base/logger.h"
#include "core/play/xbase.h"
#include "games/registry.h"
#include "paint/helperboard.h"

#include <QApplication>
#include <QPainter>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

// The median of several rounds.
static double milliseconds(HelperBoard& painter, QImage& picture, int size) {
    std::vector<double> rounds(11);
    for (double& time : rounds) {
        auto const start = std::chrono::steady_clock::now();
        QPainter p(&picture);
        p.setRenderHint(QPainter::Antialiasing);
        painter.paint(&p, size, size);
        time = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }
    std::ranges::sort(rounds);
    return rounds[rounds.size() / 2];
}

int main(int argc, char** argv) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    mylb::Logger log;
    mylb::MyApplBase program;
    mylb::loadMessages();
    loadStylesFromResource();
    BaseBoard board;
    XBase base;
    base.setBoard(&board);
    auto const games = makeGames();
    base.start();
    HelperBoard painter;

    for (auto [pixels, ratio] : {std::pair{800, 1}, {1600, 2}}) {
        int const size = pixels / ratio;
        QImage picture(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
        picture.setDevicePixelRatio(ratio);
        std::vector<std::pair<double, BaseGame*>> times;
        for (auto const& game : games) {
            base.setGame(game.get());
            base.m_engine.startNewGame();
            board.setSizes(size, size);
            times.emplace_back(milliseconds(painter, picture, size), game.get());
        }
        std::ranges::sort(times);
        auto const [slowest, game] = times.back();
        std::printf("%4d x %-4d  median %5.2f ms, slowest %5.2f ms (%ls)\n", pixels, pixels,
                    times[times.size() / 2].first, slowest, game->m_displayName.c_str());

        base.selectMenu(menu_MAIN);
        MyMenuP::s_me = &base.m_groups[group_CHECKERS].m_menu;
        std::printf("%4d x %-4d  menu %5.2f ms\n", pixels, pixels, milliseconds(painter, picture, size));
    }
}
