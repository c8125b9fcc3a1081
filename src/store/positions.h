// Stored by variant: how the games ended that passed through a position, problems to solve, evaluation
// weights.
#pragma once
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/board/codes.h"
#include "core/play/moveeval.h"

class BaseGame;

namespace nuvik {

struct Variant;

// Counts the positions of a game, as board texts, for the winner, or as drawn (STONE_FREE).
bool saveGamePositions(Variant const&, std::vector<std::wstring> const& positions, STONE winner);
// Games won by X less games won by O, by position as board text. Read before a search, which has no database.
std::unordered_map<std::wstring, int> loadPositionScores(BaseGame const&);
bool getGamePositions(BaseGame const&, std::wstring const& board,
                      MoveEval&); // false: no game had this position
int evaluatePosition(STONE side); // the current one, moved to by the side

// The recorded game, to be solved from its start, where the board is left.
bool saveProblem(BaseGame const&, std::wstring const& comments, int difficulty);

std::optional<int> loadGameEA(BaseGame&); // how many weights were stored; nothing: they can't be read
bool saveGameEA(BaseGame const&);

} // namespace nuvik
