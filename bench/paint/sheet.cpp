// One picture of all games in mid-game, to be looked at: bench_sheet FILE.png [SCHEME [PARTS OF NAMES...]]
#include "base/style.h"
#include "base/text.h"
#include "offscreen.h"
#include "paint/board/helperboard.h"
#include "selfplay.h"

#include <QPainter>

#include <algorithm>
#include <cstdio>
#include <cstdlib>

constexpr int SIZE = 400, COLUMNS = 5, PLIES = 12;

// With a piece picked, where pieces move.
static QImage midGame(Program& p, HelperBoard& painter) {
    openAtRandom(p, 1, PLIES);
    std::vector<XMove> moves(MAX_MOVES);
    if (p.base.m_pGame->legalMoves(moves.data(), p.engine.m_sideToMove) > 0 && moves[0].from >= 0)
        p.board.pick(*p.board.cell(moves[0].from));
    p.base.setMode(mode_PLAY);
    p.board.setSizes(SIZE, SIZE);

    QImage picture(SIZE, SIZE, QImage::Format_RGB32);
    QPainter surface(&picture);
    surface.setRenderHint(QPainter::Antialiasing);
    painter.paint(&surface, SIZE, SIZE);
    surface.setPen(toQColor(g_curStyle->regCoordText));
    surface.drawText(picture.rect().adjusted(0, 0, -SIZE / 20, -2), Qt::AlignRight | Qt::AlignBottom,
                     QString::fromStdWString(p.base.m_pGame->m_displayName));
    return picture;
}

int main(int argc, char** argv) {
    if (argc < 2) return std::puts("bench_sheet FILE.png [SCHEME [PARTS OF NAMES...]]"), 2;
    QApplication const application = offscreenApplication(argc, argv);
    Program p;
    loadStylesFromResource();
    if (argc > 2) selectStyle(std::atoi(argv[2]));
    p.engine.m_handleEnd = false;
    p.board.m_players[STONE_O].kind = player_MAN;
    HelperBoard painter;

    std::vector<QImage> pictures;
    for (auto const& game : p.games) {
        auto const names = [&](char const* part) {
            return game->m_displayName.find(mylb::stdStringToUnicodeString(part)) != std::wstring::npos;
        };
        if (argc > 3 && std::none_of(argv + 3, argv + argc, names)) continue;
        p.base.setGame(game.get());
        pictures.push_back(midGame(p, painter));
    }

    int const count = int(pictures.size());
    QImage sheet(SIZE * COLUMNS, SIZE * ((count + COLUMNS - 1) / COLUMNS), QImage::Format_RGB32);
    sheet.fill(Qt::gray);
    QPainter surface(&sheet);
    for (int i = 0; i < count; ++i) surface.drawImage(i % COLUMNS * SIZE, i / COLUMNS * SIZE, pictures[i]);
    return sheet.save(argv[1]) ? 0 : 1;
}
