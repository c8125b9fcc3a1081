// Makes one picture of a game's three pages, for those who write them, and tells what they cost.
//
//   bench_pages GAME FILE.png [SCHEME]     GAME: its name in the menu, or its key; SCHEME: 0 to 6
#include "bareprogram.h"
#include "base/text.h"
#include "core/diagram/diagram.h"
#include "offscreen.h"
#include "paint/board/helperboard.h"

#include <QElapsedTimer>
#include <QPainter>

#include <cstdio>

constexpr int WIDTH = 660, TALLEST = 4000;

// On a ground that is just as high as it has to be.
static QImage paintPage(HelperBoard& painter, std::wstring const& key) {
    MyMenuP::s_textCode = key;
    QImage picture(WIDTH, TALLEST, QImage::Format_RGB32);
    QPainter p(&picture);
    p.setRenderHint(QPainter::Antialiasing);
    painter.paint(&p, WIDTH, TALLEST);
    mylb::IRect const card = painter.m_text.cardRect();
    return picture.copy(0, card.top - card.left, WIDTH, card.bottom - card.top + 2 * card.left);
}

int main(int argc, char** argv) {
    QApplication const application = offscreenApplication(argc, argv);
    Program program;
    loadStylesFromResource();
    HelperBoard painter;
    BaseGame* const game =
        nuvik::findGameByNameOrKey(argc > 1 ? mylb::stdStringToUnicodeString(argv[1]) : L"chess");
    if (!game) return std::puts("no such game"), 2;
    if (argc > 3) selectStyle(std::atoi(argv[3]));
    program.base.setGame(game);

    std::vector<QImage> pages;
    int height = 0;
    for (std::wstring const& key : {game->m_goalKey, game->m_rulesKey, game->m_historyKey}) {
        QElapsedTimer clock;
        clock.start();
        pages.push_back(paintPage(painter, key));
        std::printf("%-32ls %3lld ms\n", key.c_str(), clock.elapsed());
        height = std::max(height, pages.back().height());
    }
    QImage sheet(WIDTH * int(pages.size()), height, QImage::Format_RGB32);
    sheet.fill(pages[0].pixelColor(0, 0));
    for (size_t i = 0; i < pages.size(); ++i) QPainter(&sheet).drawImage(WIDTH * int(i), 0, pages[i]);

    for (std::wstring const& fault : painter.m_text.m_faults) std::printf("FAULT %ls\n", fault.c_str());
    if (argc > 2 && !sheet.save(argv[2])) return std::puts("the picture can't be saved"), 2;
    return painter.m_text.m_faults.empty() ? 0 : 1;
}
