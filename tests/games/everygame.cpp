// What holds for every registered game, at each of its sizes: played at random from a seed, by the ordinary
// road.
#include "base/random.h"
#include "core/files/gamefile.h"
#include "program.h"
#include "wide.h"

#include <QTemporaryDir>
#include <doctest/doctest.h>

#include <set>

namespace {

using Cells = std::pair<int, int>;

// All that tells one position from another.
struct Snapshot {
    std::wstring cells;
    uint64_t key;
    STONE side;
    int moveNumber;
    std::set<Cells> moves;

    explicit Snapshot(Program& p)
        : cells(p.board.saveToString(p.engine.m_sideToMove))
        , key(p.base.m_pGame->getHashKey())
        , side(p.engine.m_sideToMove)
        , moveNumber(p.engine.m_moveNumber) {
        if (p.base.m_pGame->m_isEnded) return;
        for (XMove const& move : p.legalMoves()) moves.emplace(move.from, move.to);
    }
    bool operator==(Snapshot const&) const = default;
};

void checkTrying(Program& p, std::vector<XMove> const& legal) {
    Snapshot const before(p);
    for (XMove const& move : legal) {
        p.engine.m_chosenType = move.type;
        CHECK(p.engine.doMove(mtype_PRE_MOVE, p.board.cell(move.to), p.board.cell(move.from)) !=
              move_INVALID);
    }
    CHECK(Snapshot(p) == before);
}

// The targets marked for a picked piece, or for a stone to be placed, are those of the legal moves.
void checkMarks(Program& p, std::vector<XMove> const& legal) {
    std::set<Cells> expected, marked;
    std::set<int> sources;
    for (XMove const& move : legal) {
        expected.emplace(move.from, move.to);
        sources.insert(move.from);
    }
    for (int const source : sources) {
        p.base.m_pGame->onSelectCell(p.board.cell(source), p.engine.m_sideToMove);
        for (CELL const& cell : p.board.cells())
            if (cell.m_available == available_YES && cell.m_index != source)
                marked.emplace(source, cell.m_index);
    }
    p.base.m_pGame->onSelectCell(nullptr, p.engine.m_sideToMove);
    CHECK(marked == expected);
}

std::vector<MoveNotation> notationsOf(BaseGame const& game) {
    std::vector<MoveNotation> notations{game.getMoveNotation()};
    for (MoveNotation const notation : game.m_otherNotations) {
        if (notation == notation_NONE) break;
        notations.push_back(notation);
    }
    return notations;
}

void checkTexts(Program& p, std::vector<XMove> const& legal) {
    for (MoveNotation const notation : notationsOf(*p.base.m_pGame))
        for (XMove const& move : legal) {
            std::wstring text;
            p.board.toString(text, notation, GAMEMOVE{move.to, move.from, 0, move.type, 0}, L'-');
            XMove read;
            CAPTURE(text);
            CHECK(p.board.fromString(text, notation, read));
            CHECK(Cells(read.from, read.to) == Cells(move.from, move.to));
        }
}

// The position read from the cells allows no move that isn't legal. (It may know less: castling rights.)
void checkReading(Program& p) {
    BaseGame& game = *p.base.m_pGame;
    if (!game.m_offersSetup || p.engine.m_lastResult == move_AGAIN) return;
    Snapshot const before(p);
    game.savePosition(ROOT_LEVEL);
    CHECK(game.isSetupModeDone());
    Snapshot const read(p);
    CHECK(std::includes(before.moves.begin(), before.moves.end(), read.moves.begin(), read.moves.end()));
    CHECK(read.cells == before.cells);
    game.restPosition(ROOT_LEVEL);
    CHECK(Snapshot(p) == before);
}

void checkUndo(Program& p) {
    Snapshot const before(p);
    if (before.moveNumber == 0) return;
    CHECK(p.engine.back(false, 1));
    CHECK(p.engine.m_moveNumber == before.moveNumber - 1);
    CHECK(p.engine.forward(false, 1));
    CHECK(Snapshot(p) == before);
}

// The moves as text bring the same position back.
void checkMoveList(Program& p) {
    Snapshot const before(p);
    BaseGame& game = *p.base.m_pGame;
    MoveNotation const own = game.getMoveNotation();
    for (MoveNotation const notation : notationsOf(game)) {
        game.setMoveNotation(notation);
        std::wstring const moves = p.base.movesToString(true);
        CAPTURE(moves);
        CHECK(p.base.movesFromString(moves, game.m_boardSetup, game.m_gameSetup, notation, true));
        CHECK(p.base.m_errorText == L"");
        CHECK(Snapshot(p) == before);
    }
    game.setMoveNotation(own);
}

// Saved and opened again, with everything that belongs to the moves.
void checkFile(Program& p) {
    if (!p.engine.m_moveNumber) return;
    Snapshot const before(p);
    XMoveH& first = p.engine.m_history[0];
    first.comment = L"good (or\nnot)";
    first.duration = 12.5;
    QTemporaryDir const folder;
    std::wstring const path = folder.filePath("game.nuvik").toStdWString();
    CHECK(nuvik::saveFile(path) == L"");
    p.engine.startNewGame();
    CHECK(nuvik::loadFile(path) == L"");
    CHECK(Snapshot(p) == before);
    CHECK(first.comment == L"good (or not]");
    CHECK(first.duration == 12.5);
}

void checkFen(Program& p) {
    BaseGame& game = *p.base.m_pGame;
    if (!game.m_offersSetup || game.m_isEnded || p.engine.m_lastResult == move_AGAIN) return;
    Snapshot const before(p);
    std::wstring const fen = game.toFEN();
    CAPTURE(fen);
    CHECK(game.fromFEN(fen));
    CHECK(p.board.saveToString(p.engine.m_sideToMove) == before.cells);
    auto const withoutEnd = [](std::wstring const& text) { return text.substr(0, text.rfind(L' ')); };
    CHECK(withoutEnd(game.toFEN()) == withoutEnd(fen)); // the moves are counted anew
    std::wstring const cells = p.board.saveToString(STONE_X);
    CHECK_FALSE(game.fromFEN(L"?" + fen));
    CHECK(p.board.saveToString(STONE_X) == cells);
    p.play(p.legalMoves().front());
    checkFile(p); // of a game that began there
}

void playAtRandom(Program& p, int most) {
    p.engine.startNewGame();
    for (int i = 0; i < most && !p.base.m_pGame->m_isEnded; ++i) {
        std::vector<XMove> const legal = p.legalMoves();
        REQUIRE(!legal.empty());
        if (i % 5 == 0) {
            checkReading(p); // first: trying changes the last result
            checkTrying(p, legal);
            checkMarks(p, legal);
            checkTexts(p, legal);
            checkUndo(p);
        }
        REQUIRE(p.play(legal[mylb::getMyRandValue(int(legal.size()))]) != move_INVALID);
    }
    checkUndo(p);
    checkMoveList(p);
    checkFile(p);
    checkFen(p);
}

} // namespace

TEST_CASE("every game, played at random") {
    Program p;
    p.engine.m_handleEnd = false;
    for (auto const& game : p.games) {
        std::wstring const name = game->m_displayName;
        CAPTURE(name);
        p.base.setGame(game.get());
        if (game->legalMoves(std::vector<XMove>(MAX_MOVES).data(), STONE_X) < 0) continue; // a puzzle
        mylb::seedRandom(7);
        for (int size = 0; size < std::max(1, game->getTotalSizes()); ++size) {
            game->setSizes(size);
            CAPTURE(game->m_rows);
            CAPTURE(game->m_cols);
            for (int const most : {20, 150, 150}) playAtRandom(p, most);
        }
        int const standard = game->getSubCode();
        for (int const variant : {1, 2, 4, 8, 16, 32, 64}) {
            game->setSubCode(variant);
            CAPTURE(variant);
            if (game->getSubCode() == variant && variant != standard) playAtRandom(p, 60);
        }
        game->setSubCode(standard);
    }
}
