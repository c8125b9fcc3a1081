// How the games ended that played a move: the tree of the first moves of all finished games, and the archive.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/board/codes.h"
#include "core/play/moveeval.h"

class BaseGame;

namespace nuvik {

struct Variant;

constexpr int TREE_DEPTH = 10;

std::vector<std::wstring> firstMoves(BaseGame const&); // of the game just played, as many as the tree holds
// Adds those of a game that was won by a side or drawn (STONE_FREE).
bool updateMoveID(Variant const&, std::vector<std::wstring> const& moves, STONE winner);
// Counts the archived games of a game anew, in all its sizes: for whoever begins to count. Tens of thousands
// take seconds.
bool recountMoves(BaseGame const&, std::function<void()> const& meanwhile);
// Before these go from the archive. The caller has opened the database.
bool forgetMoves(BaseGame const&, std::vector<int> const& archiveIds);

constexpr size_t MOST_NEXT_MOVES = 4000;

// The node of the current position: its counters, for the last move and the path to it. False: there is none.
bool moveEval(MoveEval&);
// The moves played from a node. One without an id: the first moves.
std::vector<MoveEval> nextMoveEval(MoveEval const&, size_t max = MOST_NEXT_MOVES);

// For XEngine::m_pStatistics.
class StatisticsConnection : public MoveStatistics {
public:
    explicit StatisticsConnection(std::wstring path)
        : m_path(std::move(path)) {}
    std::vector<MoveEval> nextMoves() override;

private:
    std::wstring const m_path;
};

struct MoveTree {
    std::wstring move;
    float percent = 0;                   // of the games that reached the position
    int wins = 0, losses = 0, draws = 0; // of the side to move

    int games() const { return wins + losses + draws; }
};
// The next moves of imported games from the current position, the most played first. The reason of a failure,
// empty: there was none.
std::wstring evaluate(std::vector<MoveTree>&);

} // namespace nuvik
