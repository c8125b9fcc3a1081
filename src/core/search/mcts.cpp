#include "core/search/mcts.h"

#include "base/numbers.h"
#include "base/random.h"
#include "core/game/gameengine.h"
#include "core/play/engine.h"

namespace nuvik {

namespace {

constexpr int DEEPEST = 999; // a descent that hasn't ended by then is a draw

// +1: the side to move at the node wins.
double descend(TreeNode& node, GameEngine& engine, BaseGame& game, int depth) {
    ++node.visits;
    double result = 0;
    int const count = node.wins               ? list_WON
                      : node.children.empty() ? node.expand(game)
                                              : int(node.children.size());
    if (count == list_WON || count == list_LOST) {
        result = count == list_WON ? 1 : -1;
        for (TreeNode& winning : node.children) winning.value = ++winning.visits;
    } else if (count > 0 && depth < DEEPEST) {
        TreeNode& child = node.children[mylb::getMyRandValue(count)];
        bool const side = node.side == STONE_O;
        engine.makeMove(child.from, child.to, side);
        result = -descend(child, engine, game, depth + 1);
        engine.unmakeMove(child.from, child.to, side);
    }
    ++engine.m_nodeCount;
    node.value -= result;
    return result;
}

} // namespace

int TreeNode::expand(BaseGame& game) {
    XEngine& controller = *XEngine::pMe;
    resetSearchAttr();
    int const count = game.getListMoves(controller.m_moveList.data(), side);
    int const listed = count == list_WON ? 1 : std::max(count, 0);
    children.reserve(listed);
    for (int i = 0; i < listed; ++i) {
        TreeNode& child = children.emplace_back();
        child.to = controller.m_pBoard->cell(controller.m_moveList[i].first);
        child.from = controller.m_pBoard->cell(controller.m_moveList[i].second);
        child.parent = this;
        child.side = otherSide(side);
    }
    wins = count == list_WON;
    return count;
}

void TreeNode::update(int result) {
    for (TreeNode* node = this; node; node = node->parent) node->value += result;
}

TreeNode const* TreeNode::best() const {
    TreeNode const* best = nullptr;
    for (TreeNode const& child : children)
        if (child.visits && (!best || child.average() >= best->average())) best = &child;
    return best;
}

std::wstring TreeNode::toString() const {
    std::wstring out = L">";
    for (TreeNode const& child : children) {
        if (&child != children.data()) out += L',';
        XEngine::pMe->m_pBoard->toString(out, notation_AN, child.from, child.to);
        out += L' ' + mylb::intToText(child.visits) + L'(' + mylb::doubleToStr(child.value, 2) + L" @ " +
               mylb::doubleToStr(child.average(), 2) + L')';
    }
    return out;
}

TreeNode const* mcts(GameEngine& engine, BaseGame& game) {
    static TreeNode root;
    root = {};
    root.side = XEngine::pMe->m_sideToMove;
    engine.prepare();
    auto const end = engine.m_startTime + std::chrono::duration<double>(engine.m_timeLimit);
    do {
        engine.resetIteration();
        descend(root, engine, game, 0);
        ++engine.m_iterations;
    } while (root.children.size() > 1 && !XEngine::pMe->m_stopRequest &&
             std::chrono::steady_clock::now() < end);
    return root.best();
}

} // namespace nuvik
