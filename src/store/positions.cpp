#include "store/positions.h"

#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/openings.h"

namespace nuvik {

using mylb::SqlValues;
using mylb::textOrNull;
using mylb::Transaction;

bool saveGamePositions(Variant const& variant, std::vector<std::wstring> const& positions, STONE winner) {
    int const id = getGameVarID(variant);
    char const* const count = R"(insert into tblPositions(game_var_id, board_setup, xWin, oWin, nullGames)
        values (?, ?, ?, ?, ?) on conflict do update set xWin = xWin + excluded.xWin,
        oWin = oWin + excluded.oWin, nullGames = nullGames + excluded.nullGames)";
    for (std::wstring const& position : positions)
        if (!g_XDB.action(count, {id, position, winner == STONE_X, winner == STONE_O, !isSide(winner)}))
            return false;
    return true;
}

std::unordered_map<std::wstring, int> loadPositionScores(BaseGame const& game) {
    std::unordered_map<std::wstring, int> scores;
    OpenDB const database;
    if (!database) return scores;
    auto const rows = g_XDB.execute("select board_setup, xWin - oWin from tblPositions where game_var_id = ?",
                                    {getGameVarID(game)});
    for (; rows && !rows->eof(); rows->moveNext()) scores[rows->getStrWValue(0)] = rows->getIntValue(1);
    return scores;
}

bool getGamePositions(BaseGame const& game, std::wstring const& board, MoveEval& node) {
    node = {};
    OpenDB const database;
    if (!database) return false;
    auto const row = g_XDB.execute(
        "select xWin, oWin, nullGames from tblPositions where game_var_id = ? and board_setup = ?",
        {getGameVarID(game), board});
    if (!row || row->eof()) return false;
    node.xWin = row->getIntValue(0);
    node.oWin = row->getIntValue(1);
    node.nullGames = row->getIntValue(2);
    return true;
}

int evaluatePosition(STONE side) {
    MoveEval node;
    getGamePositions(*XEngine::pMe->m_pGame, XBase::me()->m_pBoard->saveToString(side), node);
    return side == STONE_X ? node.xWin - node.oWin : node.oWin - node.xWin;
}

bool saveProblem(BaseGame const& game, std::wstring const& comments, int difficulty) {
    XEngine::pMe->takeBackAll(false);
    OpenDB const database;
    int const variant = database ? needGameVarID(game) : 0;
    char const* const insert =
        R"(insert into tblPuzzle(game_var_id, stone_to_move, moves, board_setup, comments,
        difficulty, movesToSolve, create_date) values (?, ?, ?, ?, ?, ?, ?, datetime('now', 'localtime')))";
    return variant != 0 &&
           g_XDB.action(insert, {variant, XEngine::pMe->m_sideToMove, textOrNull(game.m_movesText),
                                 textOrNull(game.m_boardSetup), textOrNull(comments), difficulty,
                                 XEngine::pMe->m_historyLength});
}

std::optional<int> loadGameEA(BaseGame& game) {
    OpenDB const database;
    if (!database) return {};
    auto const rows = g_XDB.execute("select * from tblGameEA where game_var_id = ?", {getGameVarID(game)});
    if (!rows) return {};
    int count = 0;
    for (; !rows->eof(); rows->moveNext()) {
        size_t const index = rows->getIntValue(L"ea_index");
        if (index >= game.m_vecEAttributes.size()) continue;
        int const first = rows->getFieldIndex(L"value_0");
        for (int set = 0; set < TOTAL_EV_SETS; set++)
            game.m_vecEAttributes[index].values[set] = rows->getDoubleValue(first + set);
        ++count;
    }
    return count;
}

bool saveGameEA(BaseGame const& game) {
    OpenDB const database;
    if (!database) return false;
    std::string columns, marks, updates;
    for (int set = 0; set < TOTAL_EV_SETS; set++) {
        std::string const column = "value_" + std::to_string(set);
        columns += ", " + column;
        marks += ", ?";
        updates += (set ? ", " : "") + column + " = excluded." + column;
    }
    Transaction transaction(g_XDB);
    int const variant = needGameVarID(game);
    if (variant == 0) return false;
    int index = 0;
    for (EAttribute const& weight : game.m_vecEAttributes) {
        SqlValues values{variant, index++, weight.name};
        values.insert(values.end(), std::begin(weight.values), std::end(weight.values));
        if (!g_XDB.action("insert into tblGameEA(game_var_id, ea_index, name" + columns +
                              ") values (?, ?, ?" + marks + ") on conflict do update set " + updates,
                          values))
            return false;
    }
    return transaction.commit();
}

} // namespace nuvik
