#include "games/go/go.h"
#include "core/files/gamefile.h"
#include "pieces.h"
#include "wide.h"

#include <QTemporaryDir>
#include <doctest/doctest.h>

namespace {

Go& begin(Program& p, int size) {
    Go& go = p.begin<Go>(settings::Go);
    go.setSizes(size, size);
    p.engine.startNewGame();
    return go;
}

void choose(Go& go, int page, std::wstring const& label) {
    MyMenuP& menu = *go.getGameMenu()->m_items[page]->m_pSubmenu;
    go.setGameMenu();
    auto const item = std::ranges::find(menu.m_items, label, &MenuItem::m_label);
    REQUIRE(item != menu.m_items.end());
    go.onCommand((*item)->m_code, item->get());
}
constexpr int HANDICAP = 1, KOMI = 2, INFORMATION = 3;

} // namespace

TEST_CASE("Go: captures, suicide, ko and passes") {
    struct {
        wchar_t const* moves;
        MoveCode code;
        int black, white;
    } const cases[] = {
        {L"a2 a1 b1", move_OK, 2, 0},
        {L"a2 g7 b1 a1", move_INVALID, 2, 1},           // suicide
        {L"a2 a1 b2 g7 c1 b1", move_INVALID, 3, 2},     // of two stones
        {L"a2 b2 b1 c1 g7 a1", move_OK, 2, 3},          // no suicide: it captures
        {L"a2 b2 b1 c1 g7 a1 b1", move_INVALID, 2, 3},  // ko
        {L"a2 b2 b1 c1 g7 a1 g6 g1 b1", move_OK, 4, 3}, // after a move elsewhere
        {L"a2 b2 b1 c1 g7 a1 - g1 b1", move_OK, 3, 3},
        {L"d4 - d5 -", move_OK, 2, 0},
        {L"d4 - -", move_WIN, 1, 0},
        {L"- -", move_NULL, 0, 0},
    };
    Program p;
    for (auto const& c : cases) {
        CAPTURE(std::wstring(c.moves));
        Go const& go = begin(p, 7);
        CHECK(typeMoves(p, c.moves) == c.code);
        CHECK(go.getStoneInfo(STONE_X) == c.black);
        CHECK(go.getStoneInfo(STONE_O) == c.white);
    }
    Go const& go = begin(p, 7);
    typeMoves(p, L"- -");
    CHECK(p.type(L"-") == move_INVALID); // a third pass
    CHECK(go.getStoneInfo(STONE_X) + go.getStoneInfo(STONE_O) == 0);
}

TEST_CASE("Go: the count is by area") {
    struct {
        wchar_t const *komi, *fen, *score;
        GAME_RESULT result;
    } const cases[] = {
        {L"0", L"2Xx3/2Xx3/2Xx3/2XXx2/3Xx2/3Xx2/3Xx2 b", L"Black 25, White 24", result_X_WON},
        {L"1.5", L"2Xx3/2Xx3/2Xx3/2XXx2/3Xx2/3Xx2/3Xx2 b", L"Black 25, White 25 with a komi of 1",
         result_DRAW},
        {L"0", L"2Xx3/2Xx3/2Xx3/2XXx2/1x1Xx2/3Xx2/3Xx2 b", L"Black 8, White 25", result_O_WON},
        {L"6.5", L"7/XXXXXXX/7/7/3x3/7/7 w", L"Black 14, White 7 with a komi of 6", result_X_WON},
    };
    Program p;
    for (auto const& c : cases) {
        Go& go = begin(p, 7);
        choose(go, KOMI, c.komi);
        REQUIRE(go.fromFEN(c.fen));
        CHECK(p.env.prompt.empty());
        CHECK(isEnd(typeMoves(p, L"- -")));
        CHECK(p.engine.m_endReason == c.score);
        CHECK(go.m_result == c.result);
    }
    CHECK_FALSE(begin(p, 7).fromFEN(L"xX5/X6/7/7/7/7/7 b"));

    REQUIRE(begin(p, 7).fromFEN(L"1XXXx1x/XXXXxxx/XXXXxxx/XXXXxxx/7/7/7 b"));
    p.type(L"a1");
    CHECK(p.env.prompt == mylb::getText(L"go_before_passing"));
}

TEST_CASE("Go: a side without a legal point is skipped, and no pass is recorded for it") {
    Program p;
    Go& go = begin(p, 7);
    REQUIRE(go.fromFEN(L"1X1XXXX/XXXXXXX/XXXXXXX/XXXXXXX/XXXXXXX/XXXXXXX/2XXXXX b"));
    CHECK(p.type(L"a1") == move_AGAIN);
    CHECK(p.env.prompt == L"Move again, please");
    CHECK(p.type(L"-") == move_WIN);
    CHECK(p.engine.m_historyLength == 2);
}

TEST_CASE("Go: a saved game keeps size, handicap, komi and passes, and the person's choices stay") {
    Program p;
    Go& go = begin(p, 9);
    choose(go, HANDICAP, L"5");
    choose(go, KOMI, L"5.5");
    CHECK(go.toFEN() == L"9/9/2X3X2/9/4X4/9/2X3X2/9/9 W");
    typeMoves(p, L"j9 - d4 e4 -");
    CHECK(p.env.prompt == L"White has passed. Another pass ends the game");
    std::wstring const fen = go.toFEN();
    QTemporaryDir const folder;
    std::wstring const path = folder.filePath("go.nuvik").toStdWString();
    REQUIRE(nuvik::saveFile(path) == L"");

    choose(go, HANDICAP, L"2");
    choose(go, KOMI, L"0");
    CHECK(begin(p, 13).getSubCode() == 0);
    REQUIRE(nuvik::loadFile(path) == L"");
    CHECK(go.toFEN() == fen);
    CHECK(go.getKomi() == 5.5);
    CHECK(go.getSubCode() == 5);
    std::string moves;
    for (int i = 0; i < p.engine.m_historyLength; ++i) go.moveToSetPos(moves += ' ', p.engine.m_history[i]);
    CHECK(moves == " J9 pass D4 E4 pass");
    CHECK(isEnd(p.type(L"-")));

    CHECK(begin(p, 13).getSubCode() == 0);
    CHECK(begin(p, 9).getSubCode() == 2);
    CHECK(go.getKomi() == 0);
}

TEST_CASE("Go: without an engine the computer says so, and doesn't pass") {
    Program p;
    Go& go = begin(p, 9);
    p.base.onCommand(msg_YOU_COMPUTER);
    REQUIRE(p.env.messages.size() == 1);
    CHECK(p.env.messages[0].find(L"Add external engine") != std::wstring::npos);
    p.type(L"e5");
    p.engine.startComputer();
    CHECK_FALSE(p.engine.startComputer());
    choose(go, INFORMATION, L"Estimate Score");
    CHECK(p.env.messages.size() == 3);
    CHECK(p.engine.m_moveNumber == 1);
}
