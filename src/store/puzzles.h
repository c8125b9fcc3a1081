// Sokoban's level sets and the library of sudokus.
#pragma once
#include <string>
#include <utility>
#include <vector>

#include "core/play/sokobangroup.h"

namespace nuvik {

std::vector<SokobanGroup> loadSokobanGroup(); // with their levels
// A new set gets its id. Of a stored one only the header is written.
bool saveSokobanLevel(SokobanGroup&);
void setSokobanSolution(int set, int seq, std::wstring const& solution);
bool deleteSokobanSet(int set);

// A puzzle that is stored keeps its row.
void saveSudoku(std::wstring const& puzzle, std::wstring const& solution, int freeCells);
std::vector<std::pair<int, int>> loadSudokuLevel();                  // free cells, number of puzzles
std::pair<std::wstring, std::wstring> sudokuForLevel(int freeCells); // one at random, with its solution

} // namespace nuvik
