// The stored sudokus, on shelves by their number of free cells.
#pragma once

#include "games/sudoku/generator.h"

#include <vector>

namespace sudoku {

struct Shelf {
    int freeCells;
    std::wstring label; // "30-Apprentice Count:12": givens, level, puzzles
};

std::vector<Puzzle> embeddedPuzzles();
std::vector<Shelf> shelves();                    // an empty library first gets the embedded puzzles
std::optional<Puzzle> pickPuzzle(int freeCells); // at random; nothing: it is damaged

// Makes puzzles of a level, and adds the sparse ones to the library and to "sudoku.txt" in the person's
// folder. False: that file can't be written.
bool saveToFile(int level, int puzzles = 1000);

} // namespace sudoku
