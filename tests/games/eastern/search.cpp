#include "games/eastern/beamsearch.h"
#include "games/eastern/shogicastle.h"
#include "games/eastern/xiangqipos.h"

#include <doctest/doctest.h>

namespace {

template<class Rules>
BeamResult think(wchar_t const* fen, nuvik::SearchTask const& task, BeamType type = BeamType::alphaBeta) {
    return BeamSearch<Rules>({}, task, type).think(Rules::fromFEN(fen).value());
}

template<class Rules>
void checkAllAgree(wchar_t const* fen, int depth) {
    MyTranspositionTable table;
    table.init(16);
    BeamResult const plain = think<Rules>(fen, {.depth = depth});
    for (BeamType const type : {BeamType::alphaBeta, BeamType::negaScout, BeamType::mtdf})
        for (MyTranspositionTable* const used : {&table, static_cast<MyTranspositionTable*>(nullptr)}) {
            CAPTURE(int(type));
            BeamResult const result = think<Rules>(fen, {.depth = depth, .table = used}, type);
            CHECK(result.value == plain.value);
            CHECK(result.line.at(0) == plain.line.at(0));
        }
}

} // namespace

TEST_CASE("the three searches find the same, with the table and without") {
    checkAllAgree<XiangqiPos>(L"r1bakabr1/9/1cn3nc1/p1p1p3p/6p2/2P6/P3P1P1P/1CN1C1N2/9/R1BAKABR1 b", 2);
    checkAllAgree<XiangqiPos>(L"2bak4/4a4/4b4/p7p/9/2P6/P3n3P/4B1N2/4A4/2BAK4 w", 4);
    checkAllAgree<ShogiPos>(L"ln1g3nl/1r1s1kg2/p1pppp1pp/6p2/1p7/2P4P1/PPSPPPP1P/2G4R1/LN2KGSNL b Bbs", 1);
    checkAllAgree<ShogiPos>(L"4k4/4g4/3ppp3/9/9/9/3PPP3/4S4/4K4 b -", 4);
}

TEST_CASE("mates") {
    auto const mateAt = [](int ply) { return WIN_VALUE + ROOT_LEVEL - ply; };
    CHECK(think<ShogiPos>(L"4k4/9/4P4/9/9/9/9/9/4K4 b G", {}).value == mateAt(0));
    CHECK(think<ShogiPos>(L"4k4/9/9/4P4/9/9/9/9/4K4 b 2G", {.depth = 4}).value > WIN_VALUE);
    CHECK(think<XiangqiPos>(L"4k4/9/9/9/9/9/9/9/R8/1R1K5 w", {.depth = 2}).value > WIN_VALUE);
    // Who has no move has lost, also without a check.
    CHECK(think<XiangqiPos>(L"3k5/R8/9/9/9/9/9/9/9/4K4 b", {.depth = 1}).value < -WIN_VALUE);
    CHECK(think<ShogiPos>(L"8k/6G2/8P/9/9/9/9/9/4K4 w -", {.depth = 1}).value < -WIN_VALUE);
}

TEST_CASE("a mate counts only if no move beyond the beam prevents it") {
    wchar_t const* const fen =
        L"6r2/l1G1G1k2/3+S1pnpB/2p2Kp1p/3p5/2P1P1PP1/p+p1PsP2P/3+r2G1L/6SN1 b GN2LPBn2ps";
    for (int const depth : {2, 3, 4}) CHECK_FALSE(isDecided(think<ShogiPos>(fen, {.depth = depth}).value));
}

TEST_CASE("who stands better doesn't go back to a position that the game has had") {
    XiangqiPos const board = *XiangqiPos::fromFEN(L"3k5/4a4/4b4/9/9/9/9/9/4K4/R8 w");
    BeamResult const best = BeamSearch<XiangqiPos>({}, {.depth = 1}).think(board);
    XiangqiPos after = board;
    after.make(best.line.at(0));
    PastPosition const past[] = {{after.key(), after.side}};
    BeamResult const other = BeamSearch<XiangqiPos>({}, {.depth = 1, .past = past}).think(board);
    CHECK(best.value > 0);
    CHECK(other.value > 0);
    CHECK(other.line.at(0) != best.line.at(0));
}

TEST_CASE("a search that is stopped values the moves at the horizon") {
    std::atomic<bool> const stop = true;
    wchar_t const* const fen = L"4k4/9/9/4r4/9/9/9/9/4R4/3K5 w";
    for (BeamType const type : {BeamType::alphaBeta, BeamType::mtdf})
        CHECK(think<XiangqiPos>(fen, {.depth = 20, .stop = &stop}, type).line ==
              think<XiangqiPos>(fen, {}).line);
}

TEST_CASE("what positions are worth") {
    CHECK(ShogiPos::start().eval(STONE_X, {}) == 0);
    // A rook in hand, and a pawn in the zone that is strong and takes a free cell from the other king.
    CHECK(ShogiPos::fromFEN(L"4k4/3P5/9/9/9/9/9/9/4K4 b r")->eval(STONE_X, {}) == 5 * (200 - 1270) + 2 + 2);
    // A chariot in its corner: its point, 9 + 2 moves and no line blocked; the generals' points.
    CHECK(XiangqiPos::fromFEN(L"4k4/9/9/9/9/9/9/9/9/R2K5 w")->eval(STONE_X, {}) ==
          600 * 50 + 14 + 11 * 5 - 5);

    ShogiCastle const &mino = *ShogiCastle::findByName(L"Mino"),
                      &crown = *ShogiCastle::findByName(L"Silver Crown");
    CHECK(mino.getScore(mino.position(), STONE_O) == 20);
    CHECK(int(crown.getScore(crown.position(), STONE_X)) == 40);
    CHECK(ShogiCastle::findByName(L"Wall")->getScore(mino.position(), STONE_X) == 0);
    // With Gote's rook at home, Sente's Mino is worth more as the beginning of a Silver Crown.
    CHECK(ShogiCastle::score(*ShogiPos::fromFEN(L"4k4/1r7/9/9/9/8P/4PPPP1/4G1SK1/5G1NL b"), STONE_X) == 30);
}
