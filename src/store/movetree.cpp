#include "store/movetree.h"

#include <algorithm>
#include <map>
#include <optional>
#include <string_view>

#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/openings.h"
#include "store/sqllite.h"

namespace nuvik {

using mylb::SqlValue;
using mylb::textOrNull;

namespace {

std::wstring moveText(BaseGame const& game, int index) {
    std::wstring text;
    XBase::me()->m_pBoard->toString(text, game.getMoveNotation(), XEngine::pMe->m_history[index], false,
                                    L'-');
    return text;
}

void append(std::wstring& path, std::wstring const& move) { path += (path.empty() ? L"" : L",") + move; }

int rate(int xWin, int oWin) { return XEngine::pMe->m_sideToMove == STONE_X ? xWin - oWin : oWin - xWin; }

} // namespace

std::vector<std::wstring> firstMoves(BaseGame const& game) {
    std::vector<std::wstring> moves;
    for (int i = 0; i < std::min(XEngine::pMe->m_moveNumber, TREE_DEPTH); i++)
        moves.push_back(moveText(game, i));
    return moves;
}

bool updateMoveID(Variant const& variant, std::vector<std::wstring> const& moves, STONE winner) {
    SqlValue const code = variant.gameCode, rows = variant.rows, cols = variant.cols;
    std::wstring path;
    SqlValue parent;
    for (int i = 0; i < std::ssize(moves); i++) {
        std::wstring const& move = moves[i];
        int id = g_XDB.getOneIntField(R"(select move_id from tblMoveEvaluation
            where game_code = ? and rows = ? and cols = ? and path is ? and move = ?)",
                                      {code, rows, cols, textOrNull(path), move});
        if (id == 0) {
            id = 1 + g_XDB.getOneIntFieldByCode("intGetNextMoveID",
                                                {{"game_code", code}, {"rows", rows}, {"cols", cols}});
            if (!g_XDB.action(
                    R"(insert into tblMoveEvaluation(game_code, rows, cols, move_id, parent_id, moveno,
                path, move) values (?, ?, ?, ?, ?, ?, ?, ?))",
                    {code, rows, cols, id, parent, i + 1, textOrNull(path), move}))
                return false;
        }
        if (!g_XDB.action(
                R"(update tblMoveEvaluation set xWin = xWin + ?, oWin = oWin + ?, nullGames = nullGames + ?
            where game_code = ? and rows = ? and cols = ? and move_id = ?)",
                {winner == STONE_X, winner == STONE_O, !isSide(winner), code, rows, cols, id}))
            return false;
        parent = id;
        append(path, move);
    }
    return true;
}

static bool findNode(mylb::MyDB& db, MoveEval& node) {
    BaseGame const& game = *XEngine::pMe->m_pGame;
    for (int i = 0; i < XEngine::pMe->m_moveNumber; i++) {
        if (i > 0) append(node.path, node.move);
        node.move = moveText(game, i);
    }
    auto const row = db.execute(
        R"(select move_id, xWin, oWin, nullGames from tblMoveEvaluation
           where game_code = ? and rows = ? and cols = ? and path is ? and (move = ? or ? = ''))",
        {game.m_gameCode, game.m_rows, game.m_cols, textOrNull(node.path), node.move, node.move});
    if (!row || row->eof()) return false;
    node.moveId = row->getIntValue(0);
    node.xWin = row->getIntValue(1);
    node.oWin = row->getIntValue(2);
    node.nullGames = row->getIntValue(3);
    node.rate = rate(node.xWin, node.oWin);
    return true;
}

static std::vector<MoveEval> children(mylb::MyDB& db, MoveEval const& node, size_t max) {
    std::vector<MoveEval> moves;
    BaseGame const& game = *XEngine::pMe->m_pGame;
    auto const rows = db.execute(
        R"(select xWin, oWin, nullGames, move, path, move_id from tblMoveEvaluation
            where game_code = ? and rows = ? and cols = ? and parent_id is ?)",
        {game.m_gameCode, game.m_rows, game.m_cols, node.moveId == 0 ? SqlValue() : SqlValue(node.moveId)});
    for (; rows && !rows->eof() && moves.size() < max; rows->moveNext()) {
        MoveEval& move = moves.emplace_back();
        move.xWin = rows->getIntValue(0);
        move.oWin = rows->getIntValue(1);
        move.nullGames = rows->getIntValue(2);
        move.rate = rate(move.xWin, move.oWin);
        move.move = rows->getStrWValue(3);
        move.path = rows->getStrWValue(4);
        move.moveId = rows->getIntValue(5);
    }
    return moves;
}

bool moveEval(MoveEval& node) {
    OpenDB const database;
    return database && findNode(g_XDB, node);
}

std::vector<MoveEval> nextMoveEval(MoveEval const& node, size_t max) {
    OpenDB const database;
    return database ? children(g_XDB, node, max) : std::vector<MoveEval>();
}

std::vector<MoveEval> StatisticsConnection::nextMoves() {
    mylb::SQLLite db;
    if (!db.connectToFile(m_path, mylb::role_READ)) return {};
    db.execute("pragma busy_timeout = 0"); // the window may be waiting for the search to stop
    MoveEval node;
    return findNode(db, node) ? children(db, node, MOST_NEXT_MOVES) : std::vector<MoveEval>();
}

// "0e2-e4,2d2-d4,": the result and the next move of every imported game that has come this way and goes on
// after that move. The caller counts them: the database would sort them first, which takes thrice as long.
static std::optional<std::wstring> resultsAndNextMoves() {
    constexpr int LONGEST_MOVE = 80;
    constexpr int SHARED_MOVES = 3; // by so many games that it is faster to read them all as they lie
    BaseGame const& game = *XEngine::pMe->m_pGame;
    int const played = XEngine::pMe->m_moveNumber;

    // The texts that begin with the moves so far are a range of the archive's index. "-" follows ",".
    std::wstring from;
    for (int i = 0; i < played; i++) from += moveText(game, i) + L",";
    std::wstring const to = from.empty() ? L"\x10FFFF" : from.substr(0, from.size() - 1) + L"-";
    int const next = int(from.size()) + 1;
    std::string const table = played <= SHARED_MOVES ? "tblGameArchive not indexed" : "tblGameArchive";
    return g_XDB.getOneStrField(
        "select group_concat(result || nullif(substr(moves, ?, instr(substr(moves, ?, ?), ',')), ''), '') "
        "from " +
            table + R"( where game_var_id = ? and moves >= ? and moves < ?
            and board_setup is ? and game_setup is ? and myGame = 0 and result in (?, ?, ?))",
        {next, next, LONGEST_MOVE, getGameVarID(game), from, to, textOrNull(game.m_boardSetup),
         textOrNull(game.m_gameSetup), result_X_WON, result_O_WON, result_DRAW});
}

std::wstring evaluate(std::vector<MoveTree>& moves) {
    moves.clear();
    OpenDB const database;
    std::optional<std::wstring> const games = database ? resultsAndNextMoves() : std::nullopt;
    if (!games) return g_XDB.cannotRead();

    GAME_RESULT const won = XEngine::pMe->m_sideToMove == STONE_X ? result_X_WON : result_O_WON;
    std::map<std::wstring_view, MoveTree> counts;
    int total = 0;
    for (std::wstring_view rest = *games; !rest.empty(); ++total) {
        size_t const comma = rest.find(L',');
        int const result = rest.front() - L'0';
        MoveTree& line = counts[rest.substr(1, comma - 1)];
        ++(result == result_DRAW ? line.draws : result == won ? line.wins : line.losses);
        rest.remove_prefix(comma + 1);
    }
    for (auto& [move, line] : counts) {
        line.move = move;
        line.percent = 100.f * line.games() / total;
        moves.push_back(std::move(line));
    }
    std::ranges::stable_sort(moves, std::greater(), &MoveTree::games);
    return {};
}

} // namespace nuvik
