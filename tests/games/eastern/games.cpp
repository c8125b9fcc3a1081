// Xiangqi and shogi as they are played: ends, texts, set-up.
#include "core/files/gamefile.h"
#include "core/play/store.h"
#include "games/eastern/shogi.h"
#include "games/eastern/xiangqi.h"
#include "pieces.h"
#include "wide.h"

#include <QFile>
#include <QTemporaryDir>
#include <doctest/doctest.h>

namespace {

struct Case {
    wchar_t const *fen, *move;
    MoveCode answer;
};

void checkMoves(GameSettings const& settings, std::initializer_list<Case> cases) {
    Program p;
    BaseGame& game = p.begin(settings);
    for (Case const& c : cases) {
        CAPTURE(std::wstring(c.fen));
        REQUIRE(game.fromFEN(c.fen));
        std::wstring const before = game.toFEN();
        CHECK(typeMoves(p, c.move) == c.answer);
        if (c.answer == move_INVALID) CHECK(game.toFEN() == before);
    }
}

void checkRefused(GameSettings const& settings,
                  std::initializer_list<std::pair<std::wstring, std::wstring>> fensAndPrompts) {
    Program p;
    BaseGame& game = p.begin(settings);
    p.play(p.legalMoves().front());
    std::wstring const before = game.toFEN();
    for (auto const& fenAndPrompt : fensAndPrompts) {
        CAPTURE(fenAndPrompt.first);
        p.env.prompt.clear();
        CHECK_FALSE(game.fromFEN(fenAndPrompt.first));
        CHECK(p.env.prompt == fenAndPrompt.second);
        CHECK(game.toFEN() == before);
        CHECK(p.engine.m_moveNumber == 1);
    }
}

} // namespace

TEST_CASE("moves of xiangqi") {
    checkMoves(settings::Xiangqi, {{L"4k4/R8/9/9/9/9/9/9/9/1R1K5 w", L"b1-b10", move_WIN},
                                   {L"3k5/9/R8/9/9/9/9/9/9/4K4 w", L"a8-a9", move_WIN}, // no move is left
                                   {L"4k4/9/9/9/9/9/9/4N4/9/4K4 w", L"e3-f5", move_INVALID}});
}

TEST_CASE("moves of shogi") {
    checkMoves(settings::Shogi, {{L"4k4/9/4P4/9/9/9/9/9/4K4 b G", L"G*5b", move_WIN},
                                 {L"7nk/9/7G1/9/9/9/9/9/4K4 b P", L"P*1b", move_INVALID}, // a mate
                                 {L"8k/9/7G1/9/9/9/9/9/4K4 b P", L"P*1b", move_OK},
                                 {L"8k/9/6G1P/9/9/9/9/9/4K4 b -", L"G3c-3b", move_WIN}, // no move is left
                                 {L"4k4/9/9/9/9/9/P8/9/4K4 b P", L"P*9e", move_INVALID},
                                 {L"4k4/9/9/9/9/9/+P8/9/4K4 b P", L"P*9e", move_OK},
                                 {L"4k4/9/9/9/9/9/9/9/4K4 b N", L"N*9b", move_INVALID},
                                 {L"4k4/9/9/9/9/9/9/9/4K4 b Gs", L"S*9e", move_INVALID},
                                 {L"4k4/9/9/9/9/9/P8/9/4K4 b -", L"P9g-9f+", move_INVALID},
                                 {L"4k4/9/S8/9/9/9/9/9/4K4 b -", L"S9c-8d+", move_OK},
                                 {L"4k4/P8/9/9/9/9/9/9/4K4 b -", L"P9b-9a", move_OK}}); // and promotes
}

TEST_CASE("repetitions end the game, also after a take-back") {
    struct {
        GameSettings const& settings;
        wchar_t const *fen, *first, *cycle;
        int times;
        MoveCode end;
        wchar_t const* reason;
    } const cases[] = {{settings::Xiangqi, L"3k5/9/9/9/9/9/9/9/9/R3K4 w", L"a1-a2 d10-d9",
                        L"a2-a1 d9-d10 a1-a2 d10-d9", 4, move_NULL, L"Repetition"},
                       {settings::Xiangqi, L"3k5/9/R8/9/9/9/9/9/9/5K3 b", L"d10-d9 a8-a9",
                        L"d9-d10 a9-a10 d10-d9 a10-a9", 4, move_LOSE, L"Perpetual check"},
                       {settings::Shogi, L"4k4/9/9/9/9/9/9/9/4K4 b -", L"5i-5h 5a-5b",
                        L"5h-5i 5b-5a 5i-5h 5a-5b", 3, move_NULL, L"Repetition"},
                       {settings::Shogi, L"4k4/9/+R8/9/9/9/9/9/4K4 w -", L"5a-5b 9c-9b",
                        L"5b-5a 9b-9a 5a-5b 9a-9b", 3, move_LOSE, L"Perpetual check."},
                       // The position that comes back first is the one after the king's escape.
                       {settings::Xiangqi, L"3k5/9/R8/9/9/9/9/9/9/5K3 w", L"a8-a10 d10-d9 a10-a9",
                        L"d9-d10 a9-a10 d10-d9 a10-a9", 4, move_LOSE, L"Perpetual check"},
                       {settings::Shogi, L"4k4/9/+R8/9/9/9/9/9/4K4 b -", L"9c-9a 5a-5b 9a-9b",
                        L"5b-5a 9b-9a 5a-5b 9a-9b", 3, move_LOSE, L"Perpetual check."},
                       // A check with every second move only.
                       {settings::Xiangqi, L"3k5/9/R8/9/9/9/9/9/9/5K3 w", L"a8-a10 d10-d9 a10-a8",
                        L"d9-d10 a8-a10 d10-d9 a10-a8", 4, move_NULL, L"Repetition"}};
    Program p;
    for (auto const& c : cases) {
        REQUIRE(p.begin(c.settings).fromFEN(c.fen));
        typeMoves(p, c.first);
        typeMoves(p, c.cycle, c.times);
        REQUIRE(p.engine.back(false, 4));
        CHECK(typeMoves(p, c.cycle) == c.end);
        CHECK(p.engine.m_endReason == c.reason);
    }
}

TEST_CASE("the FEN of xiangqi has a tail after a repetition") {
    Program p;
    BaseGame& game = p.begin(settings::Xiangqi);
    CHECK(game.toFEN() == L"rnbakabnr/9/1c5c1/p1p1p1p1p/9/9/P1P1P1P1P/1C5C1/9/RNBAKABNR w - - 0  1");
    typeMoves(p, L"h3-e3 h8-e8 e3-h3 e8-h8", 3);
    std::wstring const fen = game.toFEN(), cells = p.board.saveToString(p.engine.m_sideToMove);
    CHECK(fen ==
          L"rnbakabnr/9/1c5c1/p1p1p1p1p/9/9/P1P1P1P1P/1C2C4/9/RNBAKABNR b - - 0  5 moves h7e7 e2h2 e7h7");
    CHECK(p.engine.m_history[0].text == L"C2=5");
    REQUIRE(game.fromFEN(fen));
    CHECK(p.engine.m_moveNumber == 3);
    CHECK(p.board.saveToString(p.engine.m_sideToMove) == cells);
}

TEST_CASE("positions that are refused") {
    checkRefused(settings::Xiangqi, {{L"4k3/8/8/8/8/8/8/3K4 w", L""},
                                     {L"3k5/9/9/9/9/9/9/9/9/4K4 w moves e0d0", L""},
                                     {L"3k5/9/9/9/9/9/9/9/9/9 w", L"General is missing"},
                                     {L"3k5/9/9/9/9/9/9/7K1/9/9 w", L"Invalid  position of general"},
                                     {L"3k5/4K4/9/9/9/9/9/9/9/9 w", L"Invalid position of general"},
                                     {L"3k5/9/9/9/2B6/9/9/9/9/4K4 w", L"Invalid position of elephants"},
                                     {L"3k5/9/9/9/PPPPPP3/9/9/9/9/4K4 w", L"Too many pawns"},
                                     {L"4k4/9/9/9/9/9/9/9/9/4K4 w", mylb::getText(L"setup_in_check")},
                                     {L"3k5/R8/9/9/9/9/9/9/9/4K4 b", mylb::getText(L"setup_over")}});
    checkRefused(settings::Shogi, {{L"", L""},
                                   {L"4k4/9/9/9/9/9/9/9/9/4K4 b -", L""},
                                   {L"4k4P/9/9/9/9/9/9/9/4K4 b -", L""},
                                   {L"4k4/9/9/9/9/9/9/9/4+K4 b -", L""},
                                   {L"4k4/9/9/9/9/9/9/9/4K4 b 99P", L""},
                                   {L"4k4/9/9/9/9/9/9/9/4K4 b K", L""},
                                   {L"4k4/9/9/9/9/9/9/9/9 b -", L"king is missing for Sente"},
                                   {L"4k4/9/9/9/9/9/9/9/3KK4 b -", L"Too many kings for Sente"},
                                   {L"4k4/9/9/9/9/9/9/n8/4K4 b -", L"Invalid knight location for Gote"},
                                   {L"4k4/9/9/9/+P8/+P+P+P+P+P+P+P+P+P/PPPPPPPPP/9/4K4 b -",
                                    L"Too many regular and promoted pawns for Sente"},
                                   {L"4k4/4G4/9/9/9/9/9/9/4K4 b -", mylb::getText(L"setup_in_check")}});
}

TEST_CASE("hands and promotions are kept") {
    Program p;
    Shogi& game = p.begin<Shogi>(settings::Shogi);
    std::wstring const fen = L"4k4/9/9/9/9/9/+p8/9/4K4 b 3p2PR 1";
    REQUIRE(game.fromFEN(fen));
    CHECK(game.m_gameSetup == L"ppPPPr");
    typeMoves(p, L"R*9e P*9f R9e-9a+");
    p.engine.takeBackAll(false);
    CHECK(game.toFEN() == fen);
    p.engine.startNewGame(false);
    CHECK(game.toFEN() == fen);

    p.board.setSetupMode(setup_EDITING);
    for (int i = 0; i < 3; ++i) game.addParatroup(STONE_O, type_PROMOTED_BISHOP);
    for (int i = 0; i < 3; ++i) game.useParatroup(STONE_X, type_SHOGI_ROOK);
    REQUIRE(p.board.setSetupMode(setup_PLAYED));
    p.engine.startNewGame(false);
    CHECK(game.toFEN() == L"4k4/9/9/9/9/9/+p8/9/4K4 b 3p2P2b 1");
}

TEST_CASE("a castle is laid out from the menu, with empty hands") {
    Program p;
    BaseGame& game = p.begin(settings::Shogi);
    REQUIRE(game.fromFEN(L"4k4/9/9/9/9/9/9/9/4K4 w Gg"));
    MyMenuP& castles = *game.getGameMenu()->m_items[1]->m_pSubmenu->m_items[1]->m_pSubmenu;
    game.onCommand(0, castles.m_items[0].get());
    CHECK(game.toFEN() == L"kng6/lsg6/pppp5/9/9/9/5PPPP/6GSL/6GNK b - 1");
    CHECK(p.board.m_setupState == setup_PLAYED); // so the book is silent
}

TEST_CASE("a PSN file with drops and a declined promotion") {
    Program p;
    QTemporaryDir const folder;
    QFile file(folder.filePath("game.psn"));
    REQUIRE(file.open(QFile::WriteOnly));
    file.write(
        "[Sente \"A\"]\n[Gote \"B\"]\n\n1.P7f 2.P3d 3.Bx2b= 4.Sx2b 5.B'4e 6.B*8h 7.Bx6c+ 8.Bx9i= 9.+Bx8a\n");
    file.close();
    CHECK(nuvik::loadFile(file.fileName().toStdWString()) == L"");
    CHECK(p.base.m_pGame->toFEN() == L"l+Bsgkg1nl/1r5s1/ppp1pp1pp/6p2/9/2P6/PP1PPPPPP/7R1/bNSGKGSNL w PNl 5");
}

TEST_CASE("an opening with a drop is read whole, whatever stands on the board, and followed") {
    Program p;
    BaseGame& game = p.begin(settings::Shogi);
    typeMoves(p, L"7g-7f 3c-3d 8h-2b+ 3a-2b B*5e");
    Opening line;
    line.fromGame(game);
    line.load(p.board, game);
    CHECK(line.parsedMoves.size() == 5);

    game.m_vecOpenings.assign(1, line);
    p.engine.startNewGame();
    typeMoves(p, L"7g-7f 3c-3d 8h-2b+ 3a-2b");
    p.engine.runComputer(mtype_PERMANENT);
    CHECK(game.m_pOpening);
    CHECK(p.cell(L"e5")->m_type == type_SHOGI_BISHOP);
}

TEST_CASE("a chosen drop ends with its turn") {
    Program p;
    Shogi& game = p.begin<Shogi>(settings::Shogi);
    std::function<void()> const ways[] = {
        [&] { p.engine.back(true, 2); }, [&] { p.engine.startNewGame(false); },
        [&] { p.click(p.cell(L"e2")); }, [&] { p.drag(p.cell(L"e2"), p.cell(L"e3")); },
        [&] { p.base.setGameForCode(game_CHESS), p.base.setGame(&game); }};
    for (auto const& way : ways) {
        REQUIRE(game.fromFEN(L"4k4/9/9/9/9/9/9/9/4K4 b Gg"));
        typeMoves(p, L"5i-5h 5a-5b");
        game.selectDrops(type_GOLD);
        way();
        CHECK(game.m_moveKind == kind_MOVE);
        for (int i = 0; i < 2; ++i) p.click(p.cell(L"a5"));
        CHECK(p.cell(L"a5")->isFree());
    }
}

TEST_CASE("sets of pieces") {
    Program p;
    BaseGame& game = p.begin(settings::Xiangqi);
    for (auto const& [value, kept] : {std::pair{L"2", L"2"}, {L"7", L"0"}, {L"1", L"1"}, {L"", L"0"}}) {
        game.loadGameAttr(L"stone_set", value);
        CHECK(game.saveGameAttr() == std::wstring(L"stone_set=") + kept);
    }
}

TEST_CASE("xiangqi prefers a position that has won before") {
    struct Scores : GameStore {
        std::unordered_map<std::wstring, int> loadPositionScores(BaseGame const&) override { return scores; }
        std::unordered_map<std::wstring, int> scores;
    } store;
    Program p;
    BaseGame& game = p.begin(settings::Xiangqi);
    game.m_usePositionBook = true;
    wchar_t const* const fen = L"9/5k3/9/9/9/9/8P/9/9/R3K4 w";
    REQUIRE(game.fromFEN(fen));
    typeMoves(p, L"i4-i5"); // the last in the list
    store.scores[p.engine.m_history[0].board] = 1;
    REQUIRE(game.fromFEN(fen));
    GameStore::use(&store);
    p.engine.computer(mtype_PERMANENT);
    GameStore::use(nullptr);
    CHECK(p.base.movesToString(false) == L"i4-i5");
}
