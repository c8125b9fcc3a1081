// "P2c" is a pawn's move in the files of other programs, and a drop in the program's own.
#include "core/files/gamefile.h"
#include "core/testgame.h"
#include "games/settings.h"

#include "wide.h"

#include <QFile>
#include <QTemporaryDir>

namespace {

class OnePawn : public TestGame {
public:
    OnePawn()
        : TestGame(settings::Shogi) {
        m_oneCellMovesAccepted = true; // drops
    }

    void onBegin(bool) override {
        int const from = m_pBoard->fromString(L"2d", notation_SHOGI, nullptr);
        m_pBoard->m_cells[from].m_stone = STONE_X;
        m_pBoard->m_cells[from].m_type = type_SHOGI_PAWN;
        m_legal = {{from, m_pBoard->fromString(L"2c", notation_SHOGI, nullptr), type_SHOGI_PAWN}};
    }
};

} // namespace

TEST_CASE("shogi files") {
    BaseBoard board;
    XBase base;
    OnePawn game;
    base.setBoard(&board);
    base.m_pGame = &game;
    base.m_engine.setGame(&game);
    base.m_engine.m_animate = false;
    base.m_engine.startNewGame();

    QTemporaryDir const folder;
    auto const load = [&](char const* name, char const* text) {
        QFile file(folder.filePath(name));
        REQUIRE(file.open(QFile::WriteOnly));
        file.write(text);
        file.close();
        game.m_played.clear();
        CHECK(nuvik::loadFile(file.fileName().toStdWString()) == L"");
        CHECK(base.m_errorText == L"");
        REQUIRE(game.m_played.size() == 1);
        return game.m_played[0];
    };
    XMove const move = game.m_legal[0];
    CHECK(load("a.psn", "[WhiteGrade \"5\"]\n\n1.P2c 1-0\n") == XMove{move.from, move.to});
    CHECK(load("a.txt", "[GAME]\nTYPE=2\nNOTATION=7\n[MOVE]\np2c\n") == XMove{-1, move.to});
}
