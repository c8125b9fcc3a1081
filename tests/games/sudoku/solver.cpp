// Grid, solver and generator of sudoku, without the game.
#include "games/sudoku/solver.h"
#include "base/random.h"
#include "games/sudoku/library.h"
#include "wide.h"

#include <map>
#include <set>
#include <sstream>

using namespace sudoku;

namespace {

// "a1" is the top left cell, "b1" the one to its right.
int cellOf(std::string_view name) { return (name[1] - '1') * SIDE + name[0] - 'a'; }

Digits digitsOf(std::string_view text) {
    Digits digits = 0;
    for (char digit : text) digits |= only(digit - '0');
    return digits;
}

// An empty grid with the candidates of some cells narrowed: "a1=12" only these, "b1-3" not this one.
PencilGrid pencil(std::string const& notes) {
    PencilGrid state{Grid{}};
    std::istringstream words(notes);
    for (std::string word; words >> word;) {
        Digits const digits = digitsOf(word.substr(3));
        state.candidates[cellOf(word)] &= word[2] == '=' ? digits : ~digits;
    }
    return state;
}

// The candidates with this mark, in the same form.
std::string marked(Solver const& solver, Mark mark) {
    std::string text;
    for (int cell = 0; cell < CELLS; ++cell) {
        std::string digits;
        for (int digit = 1; digit <= SIDE; ++digit)
            if (solver.markOf(cell, digit) == mark) digits += char('0' + digit);
        if (digits.empty()) continue;
        if (!text.empty()) text += ' ';
        text += std::string{char('a' + columnOf(cell)), char('1' + rowOf(cell)), '='} + digits;
    }
    return text;
}

int scoreOf(Grid const& givens) {
    Solver solver(givens);
    return solver.findSolutionStep() == SOLVABLE ? solver.m_score : -1;
}

} // namespace

TEST_CASE("each technique marks its pattern in a hint, and else acts on it") {
    struct Case {
        Technique technique;
        std::string notes, noted, pattern, struck;
    };
    std::string const twoRows = "b1-5 c1-5 e1-5 f1-5 g1-5 h1-5 i1-5 b4-5 c4-5 e4-5 f4-5 g4-5 h4-5 i4-5 ";
    Case const cases[] = {
        {NAKED_SINGLE, "e5=7", "e5=7", "", ""},
        {SAME_CANDIDATES, "a1=12 d1=12 b1=134 c1=345 e1=456 f1=567 g1=678 h1=789 i1=389",
         "b1=34 c1=345 e1=456 f1=567 g1=678 h1=789 i1=389", "a1=12 d1=12", "b1=1"},
        {NAKED_TRIPLE, "a1=17 d1=79 g1=19 b1-179 c1-179 e1-179 f1-179 h1-1", "", "a1=17 d1=79 g1=19",
         "h1=79 i1=179"},
        {NAKED_QUAD, "a1=12 b1=23 d1=34 g1=14 c1-1234 e1-1234 f1-1234", "", "a1=12 b1=23 d1=34 g1=14",
         "h1=1234 i1=1234"},
        {HIDDEN_SINGLE, "a1-45 a2-4 a3-4 a4-4 a6-4 a7-4 a8-4 a9-4", "a5=4", "", ""},
        {HIDDEN_PAIR, "a1=1234 d1=125 b1-123 c1-12 e1-12 f1-12 g1-12 h1-12 i1-12", "a1=34 d1=5",
         "a1=12 d1=12", ""},
        {POINTING_DIGIT, "a1=12 c1-1 a2-1 b2-1 c2-1 a3-1 b3-1 c3-1", "d1=1 e1=1 f1=1 g1=1 h1=1 i1=1",
         "a1=1 b1=1", ""},
        {X_WING, twoRows + "a2-5 a3-5 a5-5 a6-5 a7-5 d2-5 d3-5 d5-5 d6-5 d9-5", "", "a1=5 d1=5 a4=5 d4=5",
         "d7=5 a8=5 d8=5 a9=5"},
    };
    for (Case const& c : cases) {
        CAPTURE(c.notes);
        PencilGrid const start = pencil(c.notes);
        Solver solver(start);
        REQUIRE(solver.solve(true) == SOLVABLE);
        CHECK(solver.m_stepLevel == c.technique);
        CHECK(marked(solver, NOTED) == c.noted);
        CHECK(marked(solver, PATTERN) == c.pattern);
        CHECK(marked(solver, STRUCK) == c.struck);
        CHECK(solver.m_state.candidates == start.candidates);

        REQUIRE(solver.solve(false) == SOLVABLE);
        CHECK(solver.m_stepLevel == c.technique);
        CHECK(solver.m_state.candidates != start.candidates);
    }
}

TEST_CASE("what only looks like a technique is none") {
    for (char const* notes : {"a1=124 d1=23 g1=13",                    // three cells with four digits
                              "b1-5 c1-5 e1-5 f1-5 g1-5 h1-5 i1-5"}) { // a rectangle with one confined row
        CAPTURE(notes);
        CHECK(Solver(pencil(notes)).solve(false) == MANY_SOLUTIONS);
    }
}

TEST_CASE("the search for solutions ends at once, even where it has little to go by") {
    for (wchar_t const* none :
         {L".....5.8....6.1.43..........1.5........1.6...3.......553.....61........4.........",
          L"..9.287..8.6..4..5..3.....46.........2.71345.........23.....5..9..4..8.7..125.3.."})
        CHECK(findSolutions(Grid::fromText(none)).count == 0);
}

TEST_CASE("the solver tells puzzles without a solution and with many") {
    std::pair<wchar_t const*, Verdict> const cases[] = {
        {L"", MANY_SOLUTIONS},
        {L"11", NO_SOLUTION},
        {L"12345678.........9", NO_SOLUTION},
    };
    for (auto const& [text, verdict] : cases)
        CHECK(Solver(Grid::fromText(text)).findSolutionStep() == verdict);
}

TEST_CASE("over the whole library no step goes against the solution") {
    std::map<int, int> byFreeCells;
    std::set<std::wstring> solutions;
    std::set<Technique> used;
    for (auto const& [givens, solution] : embeddedPuzzles()) {
        CAPTURE(givens.text());
        ++byFreeCells[givens.freeCells()];
        solutions.insert(solution.text());
        REQUIRE(findSolutions(givens).count == 1);

        Solver solver(givens);
        PencilGrid const& state = solver.m_state;
        while (state.grid.freeCells() > 0) {
            auto const before = state.candidates;
            REQUIRE(solver.solve(true) == SOLVABLE);
            Technique const hinted = solver.m_stepLevel;
            if (hinted == GUESS) {
                size_t const cell = state.grid.text().find(L'0');
                CHECK(solver.markOf(cell, solution.digits[cell]) == NOTED);
            }
            REQUIRE(solver.solve(false) == SOLVABLE);
            REQUIRE(solver.m_stepLevel == hinted);
            REQUIRE(state.candidates != before);
            used.insert(hinted);
            bool isPossible = true;
            for (int cell = 0; cell < CELLS; ++cell)
                isPossible &= bool((state.candidates[cell] | only(state.grid.digits[cell])) &
                                   only(solution.digits[cell]));
            REQUIRE(isPossible);
        }
        CHECK(state.grid == solution);
    }
    CHECK(byFreeCells ==
          std::map<int, int>{{28, 100}, {36, 100}, {43, 100}, {48, 100}, {53, 100}, {56, 100}});
    CHECK(solutions.size() == 600);
    CHECK(used.size() == GUESS + 1);
}

TEST_CASE("a generated puzzle has one solution, and its last removal is the hardest") {
    for (int removals : g_SUDOKU_LEVELS) {
        CAPTURE(removals);
        Grid const solution = randomSolvedGrid();
        mylb::seedRandom(removals);
        Grid const earlier = generateProblem(solution, removals - 1).givens;
        mylb::seedRandom(removals);
        Grid const givens = generateProblem(solution, removals).givens;
        CHECK(solution.solves(givens));
        CHECK(findSolutions(givens).count == 1);
        CHECK(givens.freeCells() <= removals);
        CHECK(givens.freeCells() >= std::min(removals, 50));
        for (int cell = 0; cell < CELLS; ++cell) {
            Grid other = earlier;
            if (std::exchange(other.digits[cell], 0)) CHECK(scoreOf(other) <= scoreOf(givens));
        }
    }
}

TEST_CASE("the top level is harder than the one before, though it leaves no more cells free") {
    mylb::seedRandom(1);
    int scores[2]{};
    for (int puzzle = 0; puzzle < 3; ++puzzle)
        for (int top : {0, 1})
            scores[top] += scoreOf(generatePuzzle(g_SUDOKU_LEVELS[OFFERED_LEVELS - 2 + top]).givens);
    CHECK(scores[1] > scores[0] * 3 / 2);
}
