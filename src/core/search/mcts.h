// A search for plug-ins: random descents through the game's own move lists, then the move with the best
// average.
#pragma once

#include "core/board/codes.h"

#include <string>
#include <vector>

class BaseGame;
class CELL;
class GameEngine;

namespace nuvik {

struct TreeNode {
    CELL* to = nullptr; // null for the root and for a pass
    CELL* from = nullptr;
    TreeNode* parent = nullptr;
    STONE side = STONE_X; // to move here
    double value = 0;     // results of the descents, good for the side that moved here
    int visits = 0;
    bool wins = false; // at once, by its one child
    std::vector<TreeNode> children;

    double average() const { return visits ? value / visits : 0; }
    int expand(BaseGame&);        // how many moves, or -2 and -3 as the game's move list says
    void update(int result);      // adds it here and at every node above
    TreeNode const* best() const; // of equal ones the last; null without children
    std::wstring toString() const;
};

// Thinks until the plug-in's time is up, the program wants to stop, or there is only one move.
// The chosen child of the root, null without a move; valid until the next call.
TreeNode const* mcts(GameEngine&, BaseGame&);

} // namespace nuvik
