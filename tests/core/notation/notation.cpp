#include "core/testgame.h"

#include "core/notation/fen.h"
#include "core/sets/cellset.h"
#include "games/chess/chess.h"

#include "wide.h"

#include <random>

TEST_CASE("Every cell's name is read back") {
    struct {
        GameSettings settings;
        std::vector<MoveNotation> notations;
    } const boards[] = {
        {square(8, 8),
         {notation_AN, notation_U2R2, notation_AN_TYPE, notation_AN_TYPE_EQ, notation_AN_NO_I, notation_AN0,
          notation_HEX, notation_DEFAULT, notation_SHOGI_MY}},
        {square(9, 9), {notation_SHOGI, notation_SHOGI1, notation_SHOGI_FULL, notation_SHOGI_FULL1}},
        {square(16, 12), {notation_AN, notation_U2R2}},
        {square(19, 19), {notation_AN_NO_I, notation_AN, notation_AN0, notation_U2R2}},
        {hexagon(6, 11), {notation_AN, notation_HEX, notation_AN_NO_I, notation_U2R2}},
    };
    for (auto const& [settings, notations] : boards) {
        Table table(settings);
        for (MoveNotation const notation : notations)
            for (CELL const& cell : table.board.cells()) {
                std::wstring const name = cell.toString(notation);
                CAPTURE(name);
                CHECK(table.board.fromString(name, notation, nullptr) == cell.m_index);
            }
    }
}

TEST_CASE("Dark squares have numbers on every board of draughts") {
    for (int const size : {8, 10, 12}) {
        Table table(square(size, size));
        for (MoveNotation const notation : {notation_CHECKERS, notation_CHECKERS1, notation_CHECKERS2}) {
            int const odd = notation == notation_CHECKERS;
            for (CELL const& cell : table.board.cells())
                if ((cell.m_row + cell.m_col) % 2 == odd)
                    CHECK(table.board.fromString(cell.toString(notation), notation, nullptr) == cell.m_index);
        }
    }
}

TEST_CASE("Cell names follow their notation") {
    struct {
        int rows, cols;
        MoveNotation notation;
        wchar_t const* name;
        int cell;
    } const names[] = {
        {8, 8, notation_AN, L"e4", 28},         {8, 8, notation_AN0, L"e3", 28},
        {8, 8, notation_SHOGI1, L"45", 28},     {8, 8, notation_CHECKERS, L"1", 1},
        {8, 8, notation_CHECKERS, L"4", 7},     {8, 8, notation_CHECKERS, L"5", 8},
        {10, 10, notation_CHECKERS1, L"1", 91}, {8, 8, notation_CHECKERS2, L"1", 6},
        {15, 15, notation_U2R2, L"0", 112},     {15, 15, notation_U2R2, L"U2R1", 83},
        {15, 15, notation_U2R2, L"D3", 157},    {15, 15, notation_BACKGAMMON, L"13", 1},
        {9, 9, notation_SHOGI, L"7g", 20},      {19, 19, notation_AN_NO_I, L"j1", 8},
    };
    for (auto const& [rows, cols, notation, name, cell] : names) {
        CAPTURE(name);
        Table table(square(rows, cols));
        CHECK(table.board.m_cells[cell].toString(notation) == name);
        CHECK(table.board.fromString(name, notation, nullptr) == cell);
    }
}

TEST_CASE("No text names a cell beside the board") {
    Table table(square(8, 8));
    for (int notation = 0; notation <= notation_NONE; ++notation)
        for (wchar_t const* text : {L"", L"?", L"j1", L"a0x", L"a9", L"99", L"99999999999999", L"-1", L"a-1",
                                    L"e4z", L"U9", L"[", L"=", L"[]", L"é1", L"0x"}) {
            CAPTURE(notation);
            CAPTURE(text);
            STONE_TYPE type;
            int const cell = table.board.fromString(text, MoveNotation(notation), &type);
            CHECK(cell < 64);
            if (text[0] != L'a') CHECK(cell == -1);
            XMove move;
            CHECK_FALSE(table.board.fromString(text, MoveNotation(notation), move));
            CHECK(move == XMove{});
        }
}

TEST_CASE("Moves between cells are read back, with pieces and dice") {
    std::mt19937 random(1);
    GameSettings settings = square(9, 9);
    settings.minType = type_SHOGI_KING;
    settings.maxType = type_PROMOTED_KNIGHT;
    Table table(settings);
    for (int i = 0; i < 200; ++i) {
        int const from = int(random() % 81), to = int(random() % 81);
        if (from == to) continue;
        for (MoveNotation const notation : {notation_AN, notation_AN_TYPE, notation_AN_NO_I, notation_U2R2,
                                            notation_HEX, notation_DEFAULT, notation_AN0, notation_SHOGI}) {
            bool const namesPiece = notation == notation_AN_TYPE || notation == notation_SHOGI;
            XMoveH played;
            played.from = from;
            played.to = to;
            played.typeTo = played.typeFrom = namesPiece ? STONE_TYPE(12 + random() % 14) : type_STONE;
            std::wstring text;
            table.board.toString(text, notation, played, false, L'-');
            CAPTURE(text);
            XMove move;
            CHECK(table.board.fromString(text, notation, move));
            CHECK(move == XMove{from, to, played.typeTo});
        }
    }

    Table dice(square(15, 15, notation_BACKGAMMON));
    XMove move;
    CHECK(dice.board.fromString(L"13-4[3:5]", notation_BACKGAMMON, move));
    CHECK(move.type == nuvik::valueToDice(3, 5));
    XMoveH played;
    played.from = move.from;
    played.to = move.to;
    played.typeTo = move.type;
    played.duration = 2.5;
    std::wstring text;
    dice.board.toString(text, notation_BACKGAMMON, played, true, L'-');
    CHECK(text == L"13-4[3:5]@2.5");
    text.clear();
    dice.board.toString(text, notation_AN, XMoveH(), true, L'-');
    CHECK(text == L"-");
}

TEST_CASE("Notations have names, dice have numbers") {
    CHECK(nuvik::notationByName(L"sgf") == notation_SGF);
    CHECK(nuvik::notationByName(L"chess960") == notation_NONE);
    CHECK(nuvik::checkNotation(L"e3", notation_CHECKERS) == notation_AN);
    CHECK(nuvik::checkNotation(L"12-16", notation_CHECKERS) == notation_CHECKERS);
    CHECK(nuvik::valueToDice(6, 6) == 71);
    CHECK(nuvik::valueToDice(0, 3) == type_NO_DICE);
}

// ----- chess

namespace {

struct ChessTable : Table {
    ChessBoard position;

    ChessTable()
        : Table([] {
            GameSettings settings = square(8, 8, notation_CHESS);
            settings.minType = type_PAWN;
            settings.maxType = type_CHESS_KING;
            return settings;
        }()) {}

    void show(ChessBoard const& shown) {
        position = shown;
        for (CELL& cell : board.cells()) {
            int const piece = position.squares[cell.m_index];
            cell.m_stone = !piece ? STONE_FREE : piece & chess_BLACK ? STONE_O : STONE_X;
            cell.m_type = nuvik::intToStoneType(piece);
        }
        engine.m_sideToMove = STONE(position.sideToMove);
        ChessMove list[MAX_CHESS_MOVES];
        game.m_legal.clear();
        for (ChessMove const *move = list, *end = position.legalMoves(list); move < end; ++move)
            game.m_legal.push_back({move->from(), move->to(), nuvik::intToStoneType(move->promotion())});
    }
};

} // namespace

TEST_CASE("Chess moves are written as players write them, and read back") {
    ChessTable table;
    std::mt19937 random(7);
    for (int round = 0; round < 6; ++round) {
        table.show(ChessBoard::start());
        for (int ply = 0; ply < 120 && !table.game.m_legal.empty(); ++ply) {
            XMove const move = table.game.m_legal[random() % table.game.m_legal.size()];
            XMoveH played;
            played.from = move.from;
            played.to = move.to;
            played.side = table.engine.m_sideToMove;
            played.typeFrom = table.board.m_cells[move.from].m_type;
            played.typeTo = move.type ? move.type : played.typeFrom;
            for (MoveNotation const notation : {notation_CHESS, notation_AN_TYPE_EQ}) {
                std::wstring text;
                table.board.toString(text, notation, played, false, L'-');
                CAPTURE(text);
                XMove read;
                CHECK(table.board.fromString(text, notation, read));
                CHECK(read == move);
            }
            ChessBoard next = table.position;
            next.makeMove(next.findMove(move.from, move.to, chess_QUEEN));
            table.show(next);
        }
    }
}

TEST_CASE("All spellings of algebraic notation are understood") {
    struct {
        char const* fen;
        wchar_t const *text, *move; // empty: refused
    } const texts[] = {
        {"r3k2r/8/8/8/8/8/8/R3K2R w KQkq - 0 1", L"O-O", L"e1-g1"},
        {"r3k2r/8/8/8/8/8/8/R3K2R b KQkq - 0 1", L"0-0-0+", L"e8-c8"},
        {"r3k2r/8/8/8/8/8/8/R3K2R w kq - 0 1", L"O-O", L""},
        {"4k3/P7/8/8/8/8/8/4K3 w - - 0 1", L"a8=Q+", L"a7-a8=q"},
        {"4k3/P7/8/8/8/8/8/4K3 w - - 0 1", L"a8N", L"a7-a8=n"},
        {"4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1", L"exd6", L"e5-d6"},
        {"4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 1", L"ed6", L"e5-d6"},
        {"4k3/8/8/3p4/2P1P3/8/8/4K3 w - - 0 1", L"cxd5!?", L"c4-d5"},
        {"4k3/8/8/8/1b6/2N5/8/4K1N1 w - - 0 1", L"Ne2", L"g1-e2"}, // the other knight is pinned
        {"4k3/8/8/8/8/2N5/8/4K1N1 w - - 0 1", L"Nge2", L"g1-e2"},
        {"4k3/8/8/8/8/2N5/8/4K1N1 w - - 0 1", L"c3Ne2", L"c3-e2"},
        {"4k3/8/8/8/8/2N5/8/4K1N1 w - - 0 1", L"N3e2", L"c3-e2"},
        {"4k3/8/8/8/8/2N5/8/4K1N1 w - - 0 1", L"Ne7", L""},
        {"4k3/8/8/8/8/2N5/8/4K1N1 w - - 0 1", L"Qe2", L""},
        {"4k3/8/8/8/8/2N5/8/4K1N1 w - - 0 1", L"Nz9", L""},
    };
    ChessTable table;
    for (auto const& [fen, text, expected] : texts) {
        CAPTURE(fen);
        CAPTURE(text);
        ChessBoard position;
        REQUIRE(position.fromFEN(fen));
        table.show(position);
        XMove move;
        CHECK(table.board.fromString(text, notation_CHESS, move) == (*expected != 0));
        if (!*expected) continue;
        std::wstring read;
        table.board.toString(read, notation_AN_TYPE_EQ, GAMEMOVE{move.to, move.from, 0, move.type}, L'-');
        CHECK(read == expected);
    }
}

TEST_CASE("Xiangqi moves name piece, file and way") {
    GameSettings settings = square(10, 9, notation_XIANGQI);
    settings.minType = type_XQ_PAWN;
    settings.maxType = type_XQ_KING;
    Table table(settings);
    table.put(0, 8, STONE_X, type_XQ_ROOK);
    table.put(0, 7, STONE_X, type_XQ_HORSE);
    table.put(0, 6, STONE_X, type_XQ_ELEPHANT);
    table.put(5, 4, STONE_X, type_XQ_PAWN);
    table.put(7, 4, STONE_X, type_XQ_PAWN);
    table.put(6, 0, STONE_X, type_XQ_PAWN);
    struct {
        int row, col, toRow, toCol;
        wchar_t const* text;
    } const moves[] = {{0, 8, 3, 8, L"R1+3"}, {0, 7, 2, 6, L"H2+3"}, {0, 6, 2, 4, L"E3+5"},
                       {5, 4, 6, 4, L"-P+1"}, {7, 4, 7, 5, L"+P=4"}, {7, 4, 8, 4, L"+P+1"},
                       {6, 0, 7, 0, L"P9+1"}};
    for (auto const& m : moves)
        table.game.m_legal.push_back({table.at(m.row, m.col).m_index, table.at(m.toRow, m.toCol).m_index});
    for (size_t i = 0; i < std::size(moves); ++i) {
        XMove const& legal = table.game.m_legal[i];
        XMoveH played;
        played.from = legal.from;
        played.to = legal.to;
        played.typeFrom = played.typeTo = table.board.m_cells[legal.from].m_type;
        std::wstring text;
        table.board.toString(text, notation_XIANGQI, played, false, L'-');
        CHECK(text == moves[i].text);
        XMove read;
        CHECK(table.board.fromString(text, notation_XIANGQI, read));
        CHECK(read.from == legal.from);
        CHECK(read.to == legal.to);
    }
    XMove read;
    for (wchar_t const* text : {L"R2+3", L"R1", L"X1+1", L"R1+99", L"+"})
        CHECK_FALSE(table.board.fromString(text, notation_XIANGQI, read));
}

TEST_CASE("Xiangqi moves are read back from crowded boards") {
    GameSettings settings = square(10, 9, notation_XIANGQI);
    settings.minType = type_XQ_PAWN;
    settings.maxType = type_XQ_KING;
    Table table(settings);
    auto const& sets = nuvik::Board128::of(10, 9);
    std::mt19937 random(5);
    for (int round = 0; round < 300; ++round) {
        nuvik::u128Integer occupied;
        for (CELL& cell : table.board.cells()) cell.clear();
        constexpr STONE_TYPE PIECES[] = {type_XQ_ROOK,   type_XQ_ROOK,  type_XQ_CANNON,
                                         type_XQ_CANNON, type_XQ_HORSE, type_XQ_HORSE,
                                         type_XQ_PAWN,   type_XQ_PAWN,  type_XQ_PAWN};
        for (STONE const side : {STONE_X, STONE_O})
            for (STONE_TYPE const type : PIECES) {
                CELL& cell = table.board.m_cells[random() % 90];
                if (!cell.isFree()) continue;
                cell.m_stone = side;
                cell.m_type = type;
                occupied.add(cell.m_index);
            }
        STONE const side = table.engine.m_sideToMove = STONE(round % 2);
        table.game.m_legal.clear();
        for (CELL const& cell : table.board.cells()) {
            if (cell.m_stone != side) continue;
            int const from = cell.m_index;
            auto const targets = cell.m_type == type_XQ_ROOK     ? sets.rookMove(occupied, from)
                                 : cell.m_type == type_XQ_CANNON ? sets.cannonMove(occupied, from)
                                 : cell.m_type == type_XQ_HORSE  ? sets.m_knightBits[from]
                                                                 : sets.m_orthogonalBits[from];
            for (int const to : targets)
                if (table.board.m_cells[to].m_stone != side) table.game.m_legal.push_back({from, to});
        }
        for (XMove const& move : table.game.m_legal) {
            std::wstring text;
            table.board.toString(text, notation_XIANGQI, GAMEMOVE{move.to, move.from}, L'-');
            CAPTURE(text);
            XMove read;
            CHECK(table.board.fromString(text, notation_XIANGQI, read));
            CHECK(std::pair(read.from, read.to) == std::pair(move.from, move.to));
        }
    }
}

TEST_CASE("Shogi moves name the piece; drops and promotions have marks") {
    GameSettings settings = square(9, 9, notation_SHOGI);
    settings.minType = type_SHOGI_KING;
    settings.maxType = type_PROMOTED_KNIGHT;
    Table table(settings);
    auto const index = [&](wchar_t const* name) {
        return table.board.fromString(name, notation_SHOGI, nullptr);
    };
    auto const put = [&](wchar_t const* name, STONE stone, STONE_TYPE type) {
        CELL& cell = *table.board.cell(index(name));
        cell.m_stone = stone;
        cell.m_type = type;
    };
    put(L"7g", STONE_X, type_SHOGI_PAWN);
    put(L"8h", STONE_X, type_SHOGI_BISHOP);
    put(L"2b", STONE_O, type_SHOGI_BISHOP);
    put(L"4i", STONE_X, type_GOLD);
    put(L"6i", STONE_X, type_GOLD);
    table.game.m_legal = {{index(L"7g"), index(L"7f")},
                          {index(L"8h"), index(L"2b")},
                          {index(L"8h"), index(L"2b"), type_PROMOTED_BISHOP},
                          {index(L"4i"), index(L"5h")},
                          {index(L"6i"), index(L"5h")}};
    struct {
        wchar_t const *text, *from, *to;
        STONE_TYPE type;
    } const moves[] = {
        {L"P7g-7f", L"7g", L"7f", type_SHOGI_PAWN},  {L"7g7f", L"7g", L"7f", type_SHOGI_PAWN},
        {L"P7f", L"7g", L"7f", type_SHOGI_PAWN},     {L"Bx2b+", L"8h", L"2b", type_PROMOTED_BISHOP},
        {L"Bx2b=", L"8h", L"2b", type_SHOGI_BISHOP}, {L"+B8h-2b", L"8h", L"2b", type_PROMOTED_BISHOP},
        {L"G65h", L"6i", L"5h", type_GOLD},          {L"P*5e", L"", L"5e", type_SHOGI_PAWN},
    };
    for (auto const& [text, from, to, type] : moves) {
        CAPTURE(text);
        XMove move;
        CHECK(table.board.fromString(text, notation_SHOGI, move));
        CHECK(move == XMove{index(from), index(to), type});
    }
    XMove move;
    for (wchar_t const* text : {L"P*2b", L"Bx7f", L"+K5h", L"Z5e", L"P", L"*5e", L"xP", L"G35h", L"P7g-0z"}) {
        CAPTURE(text);
        CHECK_FALSE(table.board.fromString(text, notation_SHOGI, move));
    }
}

// ----- positions

TEST_CASE("A position comes back from its board text; a wrong one changes nothing") {
    ChessTable table;
    table.show(ChessBoard::start());
    std::wstring const text = table.board.saveToString(STONE_O);
    CHECK(text.substr(0, 9) == L"ornbqkbnr");
    table.board.reset();
    CHECK(table.board.loadFromString(text));
    CHECK(table.board.saveToString(table.engine.m_sideToMove) == text);
    CHECK_FALSE(table.board.loadFromString(L"x" + std::wstring(63, L'.') + L'%'));
    CHECK_FALSE(table.board.loadFromString(L"?..."));
    CHECK(table.board.saveToString(table.engine.m_sideToMove) == text);
}

TEST_CASE("FEN is read for any board, or refused as a whole") {
    ChessTable chess;
    FenProperties letters;
    letters.fen1stSt = L'w';
    for (int type = type_PAWN; type <= type_CHESS_KING; ++type) {
        letters.addToX(nuvik::toChar(STONE_O, STONE_TYPE(type)), STONE_TYPE(type));
        letters.addToO(nuvik::toChar(STONE_X, STONE_TYPE(type)), STONE_TYPE(type));
    }
    CHECK(chess.game.fromFEN(L"rnbqkbnr/pppp1ppp/8/4p3/4P3/8/PPPP1PPP/RNBQKBNR W KQkq e6 0 2", &letters));
    CHECK(chess.at(0, 4).m_type == type_CHESS_KING);
    CHECK(chess.at(4, 4).m_stone == STONE_O);
    CHECK(chess.engine.m_sideToMove == STONE_X);
    std::wstring const before = chess.board.saveToString(STONE_X);
    for (wchar_t const* text :
         {L"9/8/8/8/8/8/8/8 w", L"8/8/8/8/8/8/8/8/8 w", L"ppppppppp/8 w", L"8/zz6 w", L"8p/8 w", L"8/8 z"})
        CHECK_FALSE(chess.game.fromFEN(text, &letters));
    chess.game.m_acceptsSetup = false;
    CHECK_FALSE(chess.game.fromFEN(L"8/8/8/8/8/8/8/8 w", &letters));
    CHECK(chess.board.saveToString(STONE_X) == before);

    Table wide(square(12, 12));
    FenProperties men;
    men.addToX(L'X', type_STONE);
    CHECK(wide.game.fromFEN(L"12/11X/X10X w", &men));
    CHECK(wide.at(10, 11).m_stone == STONE_X);
    CHECK(wide.at(9, 11).m_stone == STONE_X);
    CHECK(wide.engine.m_sideToMove == STONE_O);
}

TEST_CASE("Draughts positions list their squares") {
    GameSettings settings = square(8, 8, notation_CHECKERS2);
    settings.maxType = type_KING;
    Table table(settings);
    FenProperties letters; // Black begins
    CHECK(table.game.fromFEN(L"W:WK31,32:B1,K2.", &letters));
    CHECK(table.engine.m_sideToMove == STONE_O);
    auto const piece = [&](wchar_t const* square) {
        CELL const& cell = *table.board.cell(table.board.fromString(square, notation_CHECKERS2, nullptr));
        return std::pair(cell.m_stone, cell.m_type);
    };
    CHECK(piece(L"31") == std::pair(STONE_O, type_KING));
    CHECK(piece(L"32") == std::pair(STONE_O, type_STONE));
    CHECK(piece(L"2") == std::pair(STONE_X, type_KING));
    std::wstring const before = table.board.saveToString(STONE_X);
    for (wchar_t const* text : {L"", L"W", L"W:W33", L"W:W1,?", L"W::B1", L"Z:W1:B2", L"W:W1:Z2"})
        CHECK_FALSE(letters.fromCheckersFen(table.board, text, notation_CHECKERS2));
    CHECK(table.board.saveToString(STONE_X) == before);

    letters.fen1stSt = L'W';
    CHECK(table.game.fromFEN(L"w:wa1,Kc3:bh8", &letters));
    CHECK(table.at(0, 0).m_stone == STONE_X);
    CHECK(table.at(2, 2).m_type == type_KING);
}
