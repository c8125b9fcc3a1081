#include "games/sudoku/library.h"

#include "base/applbase.h"
#include "base/files.h"
#include "base/lines.h"
#include "core/play/store.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <cstdio>

namespace sudoku {

namespace {

constexpr int SPARSE = 55; // free cells

void store(std::vector<Puzzle> const& puzzles) {
    GameStore& store = GameStore::me();
    store.writeAsWhole([&] {
        for (auto const& [givens, solution] : puzzles)
            store.saveSudoku(givens.text(), solution.text(), givens.freeCells());
    });
}

// The first level that leaves more cells free.
int levelOf(int freeCells) {
    auto const first = g_SUDOKU_LEVELS.begin();
    return std::upper_bound(first, first + OFFERED_LEVELS, freeCells) - first;
}

} // namespace

std::vector<Puzzle> embeddedPuzzles() {
    std::vector<Puzzle> puzzles;
    mylb::TextLines lines;
    if (!lines.open(L":/resources/sudoku.txt")) return puzzles;
    for (std::wstring line; lines.next(line);)
        if (auto const puzzle = Puzzle::fromLine(line)) puzzles.push_back(*puzzle);
    return puzzles;
}

std::vector<Shelf> shelves() {
    if (GameStore::me().loadSudokuLevel().empty()) store(embeddedPuzzles());
    std::vector<Shelf> shelves;
    for (auto const& [freeCells, count] : GameStore::me().loadSudokuLevel())
        shelves.push_back({freeCells, std::to_wstring(CELLS - freeCells) + L'-' +
                                          nuvik::getLevelName(levelOf(freeCells)) + L" Count:" +
                                          std::to_wstring(count)});
    return shelves;
}

std::optional<Puzzle> pickPuzzle(int freeCells) {
    auto const [givens, solution] = GameStore::me().sudokuForLevel(freeCells);
    return Puzzle::fromLine(std::to_wstring(freeCells) + L',' + solution + L',' + givens);
}

bool saveToFile(int level, int puzzles) {
    FILE* const file =
        mylb::wfopen(mylb::getPathForFolderName(mylb::MyApplBase::_current->m_home, L"sudoku.txt"), "a");
    if (!file) return false;
    std::vector<Puzzle> sparse;
    for (int i = 0; i < puzzles; ++i) {
        Puzzle const puzzle = generatePuzzle(g_SUDOKU_LEVELS[level]);
        if (puzzle.givens.freeCells() >= SPARSE) sparse.push_back(puzzle);
    }
    store(sparse);
    bool written = true;
    for (Puzzle const& puzzle : sparse) written &= std::fprintf(file, "%ls\n", puzzle.line().c_str()) > 0;
    return std::fclose(file) == 0 && written;
}

} // namespace sudoku
