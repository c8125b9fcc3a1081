// Sudoku as it is played.
#include "games/sudoku/sudoku.h"
#include "base/applbase.h"
#include "base/lines.h"
#include "games/sudoku/library.h"
#include "program.h"
#include "wide.h"

#include <QTemporaryDir>

#include <set>

using namespace sudoku;

namespace {

struct Player : Program {
    void enter(int index, int digit) {
        click(board.cell(index));
        board.m_footerRect = {0, 90, 0, 10};
        board.onCellDown(10 * digit - 5, 5, false);
        board.onCellUp(10 * digit - 5, 5);
    }

    Grid shown() const {
        Grid grid;
        for (CELL const& cell : board.cells()) grid.digits[cell.m_index] = cell.m_mark + cell.m_mark2;
        return grid;
    }

    Sudoku& game = begin<Sudoku>(settings::Sudoku);
};

// The first row holds the digits in order.
Grid solvedGrid() {
    return Grid::fromText(
        L"123456789456789123789123456234567891567891234891234567345678912678912345912345678");
}

// That grid without its first row, but for the 9.
Puzzle firstRowOpen() {
    Puzzle puzzle{solvedGrid(), solvedGrid()};
    std::fill_n(puzzle.givens.digits.begin(), SIDE - 1, 0);
    return puzzle;
}

} // namespace

TEST_CASE("A digit is entered from the row below, and cleared by a second click") {
    Player p;
    p.game.enterPuzzle({Grid::fromText(L"5"), {}});
    CHECK(p.board.cell(0)->m_y < p.board.cell(80)->m_y);
    p.click(p.board.cell(1));
    p.click(p.board.cell(1));
    CHECK(p.env.prompt == mylb::getText(L"sudoku_pick_digit"));
    p.enter(1, 5);
    CHECK(p.env.prompt == mylb::getText(L"sudoku_no_fit"));
    p.enter(0, 7);
    p.click(p.board.cell(0));
    p.click(p.board.cell(0));
    CHECK(p.shown() == Grid::fromText(L"5"));

    p.enter(1, 7);
    p.enter(2, 8);
    for (int cell : {1, 1, 2, 2}) p.click(p.board.cell(cell)); // of either side
    CHECK(p.shown() == Grid::fromText(L"5"));
    p.enter(2, 7);
    CHECK(p.shown() == Grid::fromText(L"5.7"));

    for (int i = 0; i < 3; ++i) p.engine.undo(true);
    p.base.setGameForCode(game_CHESS);
    CHECK(p.board.findFooterRowValue(5, 5) == -1);
    p.base.setGame(&p.game);
    CHECK(p.shown() == Grid::fromText(L"578"));
    CHECK(p.game.moveAsShown(p.engine.m_history[1]) == L"c1=8");
    CHECK(p.game.moveAsShown(p.engine.m_history[2]) == L"clear b1");
    p.enter(2, 9);
    CHECK(p.shown() == Grid::fromText(L"579"));
}

TEST_CASE("A full grid wins; giving up shows the solution if it is known") {
    Player p;
    Puzzle const puzzle = firstRowOpen();
    p.game.enterPuzzle(puzzle);
    p.game.giveUp();
    CHECK(p.shown() == puzzle.solution);
    CHECK(p.base.m_mode == mode_NEW_GAME);

    p.game.enterPuzzle({puzzle.givens, {}});
    p.game.giveUp();
    CHECK(p.env.messages.back().starts_with(L"This is not my puzzle"));
    CHECK(p.shown() == puzzle.givens);
    for (int cell = 0; cell < SIDE - 1; ++cell) p.enter(cell, cell + 1);
    CHECK(p.engine.m_lastResult == move_WIN);
    CHECK(p.base.decode(L"[end_message]") == L"The grid is full"); // after an even number of moves, too
}

TEST_CASE("Whatever is typed in starts, and spoils no later puzzle") {
    Player p;
    p.game.setGameLevel(0);
    for (Grid const& typed :
         {Grid{}, Grid::fromText(L"11"), Grid::fromText(std::wstring(CELLS, L'1')), solvedGrid()}) {
        p.base.setGameForCode(game_CHESS);
        p.type(L"e2-e4");
        p.game.enterPuzzle({typed, typed});
        CHECK(p.base.m_pGame == &p.game);
        CHECK(p.shown() == typed);
        p.engine.startNewGame();
        CHECK(p.shown().freeCells() == g_SUDOKU_LEVELS[0]);
        CHECK(findSolutions(p.shown()).count == 1);
    }
    p.base.setGameForCode(game_CHESS);
    CHECK(p.engine.m_moveNumber == 1);
}

TEST_CASE("No new puzzle follows a pattern by which it could be solved") {
    Player p;
    p.game.setGameLevel(0);
    p.engine.startNewGame();
    Grid const solution = Grid::fromText(p.game.m_gameSetup.substr(CELLS));
    std::set<Digits> rows, columns; // what stands together in a box
    for (int box = 0; box < SIDE; ++box)
        for (int line = 0; line < BOX; ++line) {
            Digits row = 0, column = 0;
            for (int i = 0; i < BOX; ++i) {
                row |= only(solution.digits[UNITS[FIRST_BOX + box][line * BOX + i]]);
                column |= only(solution.digits[UNITS[FIRST_BOX + box][i * BOX + line]]);
            }
            rows.insert(row);
            columns.insert(column);
        }
    CHECK(rows.size() > 9);
    CHECK(columns.size() > 9);
}

TEST_CASE("Sudoku refuses bad starts and moves") {
    Player p;
    Puzzle const puzzle = firstRowOpen();
    std::wstring const start = puzzle.givens.text() + puzzle.solution.text();
    for (std::wstring const& bad : {puzzle.givens.text(), L'?' + start.substr(1)}) {
        p.engine.startNewGame({}, bad + L',');
        CHECK(p.shown().freeCells() >= g_SUDOKU_LEVELS[0]);
    }
    std::pair<wchar_t const*, wchar_t const*> const files[] = {
        {L"a1,i1", L",1"}, {L"a1,b1", L",1 3"}, {L"a1,b1", L",1 99"}, {L"a1,b1", L",1"}};
    for (auto const& [moves, digits] : files) {
        CHECK_FALSE(p.base.movesFromString(moves, {}, start + digits, notation_AN, true));
        CHECK(p.base.m_errorText.starts_with(L"Invalid move"));
        CHECK(p.shown().freeCells() == SIDE - 2);
    }
}

TEST_CASE("Sparse puzzles are added to a file, if it can be opened") {
    mylb::MyApplBase& appl = *mylb::MyApplBase::_current;
    std::wstring const usualHome = appl.m_home;
    QTemporaryDir const home;
    appl.m_home = home.filePath("missing").toStdWString();
    CHECK_FALSE(saveToFile(5, 1));
    appl.m_home = home.path().toStdWString();
    REQUIRE(saveToFile(5, 3));
    mylb::TextLines lines;
    REQUIRE(lines.open(appl.m_home + L"/sudoku.txt"));
    int count = 0;
    for (std::wstring line; lines.next(line); ++count)
        CHECK(Puzzle::fromLine(line).value().givens.freeCells() >= 55);
    CHECK(count > 0);
    appl.m_home = usualHome;
}
