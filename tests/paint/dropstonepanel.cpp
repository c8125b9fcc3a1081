#include "core/testgame.h"
#include "paint/board/gboard.h"
#include "recorder.h"

#include <algorithm>
#include <doctest/doctest.h>

namespace {

struct HandGame : TestGame {
    HandGame()
        : TestGame(square(9, 9)) {}
    STONE_TYPE getParatroup(STONE, int n) const override {
        return n >= count ? type_SHOGI_KING : n ? type_SHOGI_ROOK : type_SHOGI_PAWN;
    }
    void selectDrops(STONE_TYPE type) override { chosen = type; }

    int count = 0;
    STONE_TYPE chosen = type_SHOGI_KING;
};

} // namespace

TEST_CASE("pieces in hand all lie on their panel and are chosen by a click") {
    Table table(square(9, 9));
    HandGame game;
    table.engine.setGame(&game);
    table.m_pBase->m_pGame = &game;
    GBoard painter;
    Recorder surface;
    DropStonePanel& panel = painter.m_dropPanels[STONE_X];
    for (int const height : {200, 400})
        for (game.count = 0; game.count <= 38; ++game.count) {
            CAPTURE(height);
            CAPTURE(game.count);
            panel.draw(&surface, 60, height);
            std::vector<int> found;
            for (int y = 0; y < height; ++y)
                for (int x = 0; x < 60; ++x)
                    if (int const index = panel.findDrop(x, y);
                        index >= 0 && std::ranges::count(found, index) == 0)
                        found.push_back(index);
            CHECK(int(found.size()) == game.count);
        }

    panel.selectByType(type_SHOGI_ROOK);
    CHECK(game.chosen == type_SHOGI_ROOK);
    panel.selectByType(type_GOLD);
    CHECK(game.chosen == type_SHOGI_ROOK);
    panel.select(1);
    CHECK(game.chosen == type_SHOGI_KING);
}
