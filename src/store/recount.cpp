// The tree of first moves follows the archive.
#include <algorithm>
#include <array>
#include <map>
#include <unordered_map>

#include "core/files/replay.h"
#include "core/game/basegame.h"
#include "store/lifecycle.h"
#include "store/movetree.h"

namespace nuvik {

using mylb::SqlValue;
using mylb::SqlValues;

namespace {

struct Node {
    int parent, moveNumber; // by id; 0: a first move
    std::wstring path, move;
    std::array<int, 3> games{}; // by result: X won, O won, drawn
};

// Of some archived games, in one size.
class Tree {
public:
    std::vector<Node> const& nodes() const { return m_nodes; } // by id, from 1; parents come first

    void add(std::vector<std::wstring> const& moves, int result) {
        std::wstring line;
        int id = 0;
        for (int i = 0; i < std::ssize(moves); ++i) {
            std::wstring const path = line;
            line += (i ? L"," : L"") + moves[i];
            auto const [known, isNew] = m_ids.try_emplace(line, int(m_nodes.size()) + 1);
            if (isNew) m_nodes.push_back({id, i + 1, path, moves[i]});
            id = known->second;
            ++m_nodes[id - 1].games[result];
        }
    }

private:
    std::vector<Node> m_nodes;
    std::unordered_map<std::wstring, int> m_ids;
};

using Trees = std::map<std::pair<int, int>, Tree>; // by rows and columns

// Those that count: from the usual start, with a result.
bool addGames(Trees& trees, std::string const& which, SqlValue const& value,
              std::function<void()> const& meanwhile) {
    auto const games = g_XDB.execute(R"(select rows, cols, result, moves
        from tblGameArchive inner join tblDFGameVar using (game_var_id)
        where board_setup is null and result in (?, ?, ?) and )" +
                                         which,
                                     {result_X_WON, result_O_WON, result_DRAW, value});
    for (; games && !games->eof(); games->moveNext()) {
        trees[{games->getIntValue(0), games->getIntValue(1)}].add(
            movesAlone(games->getStrWValue(3), TREE_DEPTH), games->getIntValue(2));
        meanwhile();
    }
    return games != nullptr;
}

// Many at once: a statement takes longer to read than a node to write.
bool insert(std::vector<Node> const& nodes, SqlValues const& gameAndSize,
            std::function<void()> const& meanwhile) {
    constexpr int NODES_AT_ONCE = 8;
    std::string marks;
    SqlValues values;
    for (int id = 1; id <= std::ssize(nodes); ++id) {
        Node const& node = nodes[id - 1];
        marks += marks.empty() ? "(?,?,?,?,?,?,?,?,?,?,?)" : ",(?,?,?,?,?,?,?,?,?,?,?)";
        values.insert(values.end(), gameAndSize.begin(), gameAndSize.end());
        values.insert(values.end(), {id, node.parent ? SqlValue(node.parent) : SqlValue(), node.moveNumber,
                                     mylb::textOrNull(node.path), node.move, node.games[result_X_WON],
                                     node.games[result_O_WON], node.games[result_DRAW]});
        if (id % NODES_AT_ONCE && id < std::ssize(nodes)) continue;
        if (!g_XDB.action(R"(insert into tblMoveEvaluation(game_code, rows, cols, move_id, parent_id, moveno,
                path, move, xWin, oWin, nullGames) values )" +
                              marks,
                          values))
            return false;
        marks.clear();
        values.clear();
        meanwhile();
    }
    return true;
}

} // namespace

bool recountMoves(BaseGame const& game, std::function<void()> const& meanwhile) {
    OpenDB const database;
    if (!database) return false;
    mylb::Transaction transaction(g_XDB);
    Trees trees;
    if (!g_XDB.action("delete from tblMoveEvaluation where game_code = ?", {game.m_gameCode}) ||
        !addGames(trees, "game_code = ?", game.m_gameCode, meanwhile))
        return false;
    for (auto const& [size, tree] : trees)
        if (!insert(tree.nodes(), {game.m_gameCode, size.first, size.second}, meanwhile)) return false;
    return transaction.commit();
}

bool forgetMoves(BaseGame const& game, std::vector<int> const& ids) {
    Trees trees;
    for (int const id : ids)
        if (!addGames(trees, "game_id = ?", id, [] {})) return false;
    for (auto const& [size, tree] : trees)
        for (Node const& node : tree.nodes())
            if (!g_XDB.action(
                    R"(update tblMoveEvaluation set xWin = xWin - ?, oWin = oWin - ?, nullGames = nullGames - ?
                       where game_code = ? and rows = ? and cols = ? and path is ? and move = ?)",
                    {node.games[result_X_WON], node.games[result_O_WON], node.games[result_DRAW],
                     game.m_gameCode, size.first, size.second, mylb::textOrNull(node.path), node.move}))
                return false;
    return g_XDB.action("delete from tblMoveEvaluation where game_code = ? and xWin + oWin + nullGames <= 0",
                        {game.m_gameCode});
}

} // namespace nuvik
