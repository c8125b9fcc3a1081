// What the pictures cost: of the boards at the start of every game, and of the largest menu.
#include "bareprogram.h"
#include "measure.h"
#include "offscreen.h"
#include "paint/board/helperboard.h"

#include <QPainter>

#include <algorithm>
#include <cstdio>
#include <vector>

// The median of several rounds.
static double milliseconds(HelperBoard& painter, QImage& picture, int size) {
    std::vector<double> rounds(11);
    for (double& time : rounds)
        time = 1e3 * secondsOf([&] {
                   QPainter p(&picture);
                   p.setRenderHint(QPainter::Antialiasing);
                   painter.paint(&p, size, size);
               });
    return median(rounds);
}

int main(int argc, char** argv) {
    QApplication const application = offscreenApplication(argc, argv);
    Program program;
    auto& [log, appl, board, base, engine, games] = program;
    loadStylesFromResource();
    HelperBoard painter;

    for (auto [pixels, ratio] : {std::pair{800, 1}, {1600, 2}}) {
        int const size = pixels / ratio;
        QImage picture(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
        picture.setDevicePixelRatio(ratio);
        std::vector<std::pair<double, BaseGame*>> times;
        for (auto const& game : games) {
            base.setGame(game.get());
            engine.startNewGame();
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
