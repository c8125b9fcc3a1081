#include "program.h"
#include "wide.h"

namespace {

struct Minefield : Program {
    Minefield() {
        for (wchar_t const* name : {L"c3", L"e1", L"a5", L"e4", L"c6", L"g7"})
            field[2 * cell(name)->m_index] = L'k';
        engine.startNewGame({}, field + L',');
    }

    void open(wchar_t const* name) { click(cell(name)); }
    void flag(wchar_t const* name) { press(name, true, 0); }
    void press(wchar_t const* name, bool rightButton, int seconds) {
        board.onCellDown(cell(name)->m_x, cell(name)->m_y, rightButton);
        board.m_pressTime -= std::chrono::seconds(seconds);
        board.onCellUp(cell(name)->m_x, cell(name)->m_y);
    }

    // The corner from a1 to c3, row by row: "#" closed, "F" a flag, "*" a mine, else the number.
    std::wstring corner() {
        std::wstring text;
        for (CELL const& cell : board.cells()) {
            if (cell.m_row > 2 || cell.m_col > 2) continue;
            if (!cell.isFree())
                text += cell.m_type == type_FLAG ? L'F' : L'*';
            else
                text += cell.m_available == available_NO ? L'0' + cell.m_mark : L'#';
        }
        return text;
    }

    BaseGame& game = begin(settings::Mine);
    std::wstring field = std::wstring(128, L'a');
};

} // namespace

TEST_CASE("Minesweeper: both buttons, and the same field after Undo, Next and a game switch") {
    Minefield p;
    p.flag(L"a2");
    p.press(L"b2", false, 2);
    CHECK(p.corner() == L"###FF####");
    p.open(L"a1"); // takes the flag inside the region, leaves that on its border
    CHECK(p.corner() == L"0000F101#");
    p.flag(L"a1");
    CHECK(p.engine.m_moveNumber == 3);
    p.open(L"b2");
    CHECK(p.corner() == L"0000#101#");
    p.flag(L"c3");
    p.flag(L"c3");
    CHECK(p.type(L"b2") == move_AGAIN); // typed, it opens
    CHECK(p.corner() == L"00001101#");
    std::wstring list;
    for (int i = 4; i < 7; ++i) list += p.game.moveAsShown(p.engine.m_history[i]) + L',';
    CHECK(list == L"flag c3,unflag c3,b2,");

    for (int i = 0; i < 4; ++i) p.engine.undo(true);
    CHECK(p.corner() == L"0000F101#");
    p.engine.forward(true, 2);
    CHECK(p.corner() == L"0000#101F");
    p.base.setGameForCode(game_CHESS);
    p.base.setGame(&p.game);
    CHECK(p.corner() == L"0000#101F");
}

TEST_CASE("Minesweeper is won by the flags and lost by a mine") {
    Minefield p;
    for (wchar_t const* name : {L"h8", L"c3", L"e1", L"a5", L"e4", L"c6", L"g7"}) p.flag(name);
    CHECK_FALSE(p.game.m_isEnded);
    p.open(L"h8");
    CHECK(p.engine.m_lastResult == move_WIN);

    p.engine.takeBackAll(true);
    p.open(L"c3");
    CHECK(p.engine.m_lastResult == move_LOSE);
    CHECK(p.base.decode(L"[end_message]") == L"You have opened a mine");
    CHECK(p.board.m_totals[STONE_X] == 6);
    CHECK(p.cell(L"c3")->m_available != p.cell(L"e1")->m_available);
}

TEST_CASE("Once every safe cell is open, Minesweeper asks for the flags") {
    Minefield p;
    auto const asks = [&] { return p.env.prompt == mylb::getText(L"mine_flags_left"); };
    for (CELL const& cell : p.board.cells()) {
        CHECK_FALSE(asks());
        if (!cell.m_tag && cell.m_available != available_NO) p.click(&cell);
        if (cell.m_index == 62) break;
    }
    p.open(L"h8");
    CHECK(asks());
    p.flag(L"c3");
    CHECK(asks());
    p.engine.undo(true);
    CHECK(asks());
    p.engine.takeBackAll(true);
    CHECK_FALSE(asks());
}

TEST_CASE("Minesweeper's boards and levels") {
    struct Case {
        int given, kept, cells, mines;
    };
    Minefield p;
    p.game.setSizes(11, 11);
    for (auto [given, kept, cells, mines] : {Case{0x200, 0x200, 121, 24},
                                             {0x208, 0x208, 127, 25},
                                             {0x110d, 0x104, 91, 15},
                                             {0x82, 0x82, 61, 7},
                                             {0, 0x80, 121, 15}}) {
        CAPTURE(given);
        p.game.setSubCode(given);
        p.engine.startNewGame();
        CHECK(p.game.getSubCode() == kept);
        CHECK(p.game.getGameMenu()->getItemByCode(msg_RECTANGLE)->m_checked == !(kept & 0xe));
        CHECK(p.board.m_cellCount == cells);
        CHECK(std::ranges::count_if(p.board.cells(), &CELL::m_tag) == mines);
        CHECK(p.game.getStoneInfoText() == L"of " + std::to_wstring(mines));
    }
}

TEST_CASE("Minesweeper refuses bad starts and moves") {
    Minefield p;
    for (std::wstring const& bad : {p.field + L"aa", L"ka" + p.field.substr(2), L"ak" + p.field.substr(2)}) {
        p.engine.startNewGame({}, bad + L',');
        CHECK(p.game.m_gameSetup != bad + L',');
        CHECK(std::ranges::count_if(p.board.cells(), &CELL::m_tag) == 6);
    }
    CHECK_FALSE(p.base.movesFromString(L"a1,b2", {}, p.field + L',', notation_AN, true));
    CHECK(p.base.m_errorText.starts_with(L"Invalid move"));
    CHECK(p.corner() == L"00001101#");
}
