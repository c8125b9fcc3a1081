#include "app/window/controls.h"

#include "app/testwindow.h"
#include "app/window/movegrid.h"

#include <doctest/doctest.h>

namespace {

// A running game after 4 of 6 moves.
WindowState playing() {
    WindowState state;
    state.moveNumber = 4;
    state.historyLength = 6;
    return state;
}

WindowState with(void (*change)(WindowState&)) {
    WindowState state = playing();
    change(state);
    return state;
}

} // namespace

TEST_CASE("what the window offers follows the state of the game") {
    struct {
        char const* when;
        WindowState state;
        std::vector<Control> hidden, disabled;
    } const cases[] = {
        {"playing", playing(), {control_CANCEL_BAR, control_SETUP_BAR, control_TEXT_BAR, control_PASS}, {}},
        {"at the start",
         with([](auto& s) { s.moveNumber = 0; }),
         {},
         {control_FIRST, control_PREV, control_UNDO}},
        {"at the last move", with([](auto& s) { s.moveNumber = 6; }), {}, {control_NEXT, control_LAST}},
        {"thinking",
         with([](auto& s) { s.busy = true; }),
         {},
         {control_MENU, control_OPEN, control_SAVE, control_FIRST, control_PREV, control_NEXT, control_LAST,
          control_EXPLAIN, control_ADVISE, control_PASS, control_PROPERTIES, control_GIVE_UP,
          control_RECENT_FILES, control_PLAYER_NAMES, control_LEVEL, control_PLAYERS, control_MOVE_TIME,
          control_GAME_TIME, control_CLEAR_SUMMARY}},
        {"the result is shown",
         with([](auto& s) { s.mode = mode_GAME_OVER; }),
         {control_FILE_BAR, control_CANCEL_BAR},
         {}},
        {"setting up", with([](auto& s) { s.setup = true; }), {control_FILE_BAR, control_CANCEL_BAR}, {}},
        {"a puzzle",
         with([](auto& s) { s.puzzle = true; }),
         {control_PANEL, control_ADVISE, control_EXPLAIN},
         {control_PLAYER_NAMES}},
        {"no list of moves",
         with([](auto& s) { s.hasMoveList = false; }),
         {control_MOVE_LIST, control_FIRST, control_PREV, control_NEXT, control_LAST},
         {control_SHOW_MOVES}},
    };
    for (auto const& c : cases) {
        CAPTURE(c.when);
        ControlStates const states = controlStates(c.state);
        for (Control const control : c.hidden) CHECK_MESSAGE(!states[control].visible, control);
        for (Control const control : c.disabled) CHECK_MESSAGE(!states[control].enabled, control);
        for (Control const always : {control_NEW_GAME_MENU, control_RESTART, control_EXIT})
            CHECK((states[always].visible && states[always].enabled));
    }
}

TEST_CASE_FIXTURE(TestWindow, "each move has its cell in the list, also out of turn") {
    struct {
        std::vector<int> sides;
        std::vector<std::pair<int, int>> cells;
    } const cases[] = {{{0, 1, 0}, {{0, 0}, {0, 1}, {1, 0}}},
                       {{1, 0, 1}, {{0, 1}, {1, 0}, {1, 1}}},
                       {{0, 0, 1, 1}, {{0, 0}, {1, 0}, {1, 1}, {2, 1}}}};
    MoveModel model;
    XEngine& engine = base.m_engine;
    for (auto const& c : cases) {
        engine.m_historyLength = engine.m_moveNumber = 0;
        // Move by move, and taken back by one, since the list keeps what hasn't changed.
        for (size_t i = 0; i < c.sides.size(); ++i) {
            engine.m_history[i] = {};
            engine.m_history[i].side = STONE(c.sides[i]);
            engine.m_history[i].to = int(i);
            engine.m_historyLength = engine.m_moveNumber = int(i) + 1;
            CHECK(model.refresh(base));
            CHECK_FALSE(model.refresh(base)); // the list stays where it is being read
            CHECK(model.current() == model.index(c.cells[i].first, c.cells[i].second));
            CHECK(model.getMoveNo(model.current()) == int(i));
        }
        CHECK(model.rowCount() == c.cells.back().first + 1);
        int moves = 0;
        for (int row = 0; row < model.rowCount(); ++row)
            for (int col : {0, 1}) moves += model.getMoveNo(model.index(row, col)) >= 0;
        CHECK(moves == int(c.sides.size()));
    }
}

TEST_CASE_FIXTURE(TestWindow,
                  "a puzzle's moves stand in one column, and can be walked through without the list") {
    MoveModel model;
    model.refresh(base);
    base.setGameForName(L"sudoku");
    CHECK(model.refresh(base));
    CHECK(model.columnCount() == 1);
    XEngine& engine = base.m_engine;
    engine.m_history[1].side = STONE_O;
    engine.m_historyLength = engine.m_moveNumber = 2;
    model.refresh(base);
    CHECK(model.current() == model.index(1, 0));

    base.setGameForName(L"sokoban");
    ControlStates const states = controlStates(lookAt(base, {}));
    CHECK((states[control_PREV].visible && !states[control_MOVE_LIST].visible));
}
