// The puzzles that are in no menu.
#include "program.h"
#include "wide.h"

TEST_CASE("Same Game removes a group and closes the gaps") {
    struct Case {
        std::wstring before; // the lower left corner, three rows of three; all else is the 4 and goes first
        int click;
        std::wstring after;
        MoveCode code;
    };
    Case const cases[] = {
        {L"123123133", 0, L"230230330", move_AGAIN}, // an emptied column closes
        {L"121332121", 3, L"100122121", move_AGAIN}, // blocks fall, then slide left
        {L"111111111", 4, L"000000000", move_WIN},     {L"111111123", 0, L"000000230", move_LOSE},
        {L"121212122", 0, L"121212122", move_INVALID},
    };
    Program p(Program::ALL);
    p.begin(settings::SameGame);
    auto const corner = [&](int i) { return p.board.cellAt(6 + i / 3, i % 3); };
    for (auto const& [before, click, after, code] : cases) {
        CAPTURE(before);
        std::wstring start(81, L'4');
        for (int i = 0; i < 9; ++i) start[corner(i)->m_index] = before[i];
        p.engine.startNewGame({}, start + L',');
        p.play({-1, 0});
        CHECK(p.play({-1, corner(click)->m_index}) == code);
        std::wstring left;
        for (int i = 0; i < 9; ++i) left += wchar_t(L'0' + corner(i)->m_mark);
        CHECK(left == after);
    }
}

TEST_CASE("Same Game's colours come in pairs, but for one on an odd board") {
    Program p(Program::ALL);
    BaseGame& game = p.begin(settings::SameGame);
    for (int size = 0; size < game.getTotalSizes(); ++size) {
        game.setSizes(size);
        p.engine.startNewGame();
        int odd = 0;
        for (int colour = 1; colour <= 4; ++colour)
            odd += std::ranges::count(p.board.cells(), colour, &CELL::m_mark) % 2;
        CHECK(odd == p.board.m_cellCount % 2);
    }
}

TEST_CASE("Matching pairs and peg solitaire accept no selection") {
    Program p(Program::ALL);
    for (GameSettings const* row : {&settings::MatchingPairs, &settings::Peg}) {
        BaseGame& game = p.begin(*row);
        CHECK(game.m_gameCode == row->code);
        CHECK_FALSE(game.onSelectCell(p.board.cell(0), STONE_X));
    }
}
