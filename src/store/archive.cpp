#include "store/archive.h"

#include <QDateTime>
#include <algorithm>
#include <utility>
#include <vector>

#include "base/applbase.h"
#include "base/date.h"
#include "core/files/gamefile.h"
#include "core/files/replay.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/movetree.h"
#include "store/openings.h"
#include "store/positions.h"

namespace nuvik {

using mylb::SqlValues;
using mylb::textOrNull;
using mylb::Transaction;

namespace {

std::wstring const COMPUTER = L"Computer", YOU = L"You", HERE = L"My Computer", MY_PLAY = L"My Play";
std::wstring const NO_COMMENT = L"my";

std::wstring now(char const* format) { return QDateTime::currentDateTime().toString(format).toStdWString(); }

// Beside the computer a person is "You", unless the game brought its names along.
std::wstring playerName(BaseGame const& game, STONE side, GAME_PLAYER kind, GAME_PLAYER opponent) {
    if (kind != player_MAN) return COMPUTER;
    return opponent == player_MAN || game.hasPlayerNames() ? XBase::me()->m_pBoard->getPlayerName(side) : YOU;
}

int levelOf(STONE side, std::wstring const& name) {
    return name == COMPUTER ? XEngine::pMe->levelOf(side) : 0;
}

// As files write it, empty: it isn't known.
std::wstring dateText(GameInfo const& info) {
    if (!info.m_date.empty() || !info.m_year) return info.m_date;
    return std::to_wstring(info.m_year) + L'.' + std::to_wstring(info.m_month + 1) + L'.' +
           std::to_wstring(info.m_day);
}

// What a game of the person's has in place of a file's header; an opened one brought its own along.
GameInfo ownHeader(BaseGame const& game, std::wstring const& nameX, std::wstring const& nameO) {
    GameInfo info = storedGame(game);
    info.m_nameX = nameX;
    info.m_nameO = nameO;
    info.m_plyCount = XEngine::pMe->m_moveNumber;
    bool const isOpened = game.hasPlayerNames();
    if (!isOpened || game.m_isEnded) info.m_site = HERE; // which tells that it has ended there
    if (isOpened) return info;
    info.m_levelX = levelOf(STONE_X, nameX);
    info.m_levelO = levelOf(STONE_O, nameO);
    if (info.m_event.empty()) info.m_event = MY_PLAY;
    info.m_round = L"1";
    info.m_eventCountry = mylb::MyApplBase::_current->m_country;
    return info;
}

ArchiveRow archiveRow(BaseGame const& game, GAME_RESULT result, std::wstring const& comments,
                      GameInfo const& header, bool isOwn) {
    return {game,
            {{"myGame", isOwn},
             {"moves", textOrNull(game.m_movesText)},
             {"board_setup", textOrNull(game.m_boardSetup)},
             {"game_setup", textOrNull(game.m_gameSetup)},
             {"comments", textOrNull(comments)},
             {"create_date", now("yyyy-MM-dd hh:mm:ss")},
             {"result", result},
             {"first_player", textOrNull(header.m_nameX)},
             {"second_player", textOrNull(header.m_nameO)},
             {"first_pl_level", header.m_levelX},
             {"second_pl_level", header.m_levelO},
             {"site", textOrNull(header.m_site)},
             {"event", textOrNull(header.m_event)},
             {"round", textOrNull(header.m_round)},
             {"eco", textOrNull(header.m_eco)},
             {"eventCountry", textOrNull(header.m_eventCountry)},
             {"eventDate", textOrNull(dateText(header))},
             {"eventType", textOrNull(header.m_eventType)},
             {"eventRound", textOrNull(header.m_eventRounds)},
             {"plyCount", header.m_plyCount},
             {"source", textOrNull(header.m_source)},
             {"sourceDate", textOrNull(header.m_sourceDate)},
             {"blackTeam", textOrNull(header.m_blackTeam)},
             {"whiteTeam", textOrNull(header.m_whiteTeam)},
             {"blackTeamCountry", textOrNull(header.m_blackTeamCountry)},
             {"whiteTeamCountry", textOrNull(header.m_whiteTeamCountry)}}};
}

// An imported game is known by its moves alone. If it is commented on, they stand here once more.
std::wstring commentedMoves() {
    XEngine const& engine = *XEngine::pMe;
    bool const isCommented =
        std::any_of(engine.m_history.begin(), engine.m_history.begin() + engine.m_moveNumber,
                    [](XMoveH const& move) { return !move.comment.empty(); });
    return isCommented ? XBase::me()->movesToString(true) : NO_COMMENT;
}

bool isInArchive(ArchiveRow const& row) {
    char const* const find = R"(select 1 from tblGameArchive
        where game_var_id = ? and moves = coalesce(?, '') and board_setup is ? and game_setup is ?)";
    return g_XDB.isData(find, {getGameVarID(row.variant), row.columns.at("moves"),
                               row.columns.at("board_setup"), row.columns.at("game_setup")});
}

bool insert(ArchiveRow const& row) {
    int const variant = needGameVarID(row.variant);
    std::string names = "game_var_id", marks = "?";
    SqlValues values{variant};
    for (auto const& [name, value] : row.columns) {
        names += "," + name;
        marks += ",?";
        values.push_back(value);
    }
    return variant != 0 &&
           g_XDB.action("insert into tblGameArchive(" + names + ") values (" + marks + ")", values);
}

// To an imported game that has none.
bool addComments(ArchiveRow const& row) {
    mylb::SqlValue const &comments = row.columns.at("comments"), none = NO_COMMENT;
    char const* const add = R"(update tblGameArchive set comments = ? where myGame = 0 and comments = ?
        and game_var_id = ? and moves = ? and board_setup is ? and game_setup is ?)";
    return comments == none ||
           g_XDB.action(add, {comments, none, getGameVarID(row.variant), row.columns.at("moves"),
                              row.columns.at("board_setup"), row.columns.at("game_setup")});
}

bool updateGameSummary(EndedGame const& game) {
    bool const isX = game.side == STONE_X, isO = game.side == STONE_O;
    bool const isCounted = isSide(game.side) && game.winner != win_NOBODY;
    char const* const countVariant = R"(update tblDFGameVar set nGames = nGames + 1,
        xWin = xWin + ?, oWin = oWin + ?, cWin = cWin + ?, mWin = mWin + ? where game_var_id = ?)";
    char const* const countOpening = R"(update tblOpenings set nGames = nGames + 1,
        xWin = xWin + ?, oWin = oWin + ? where opening_id = ?)";
    return g_XDB.action(countVariant,
                        {isX, isO, isCounted && game.winner == win_COMPUTER,
                         isCounted && game.winner != win_COMPUTER, getGameVarID(game.row.variant)}) &&
           (game.opening == 0 || g_XDB.action(countOpening, {isX, isO, game.opening}));
}

} // namespace

EndedGame::EndedGame(BaseGame const& game, GAME_RESULT result, GAME_PLAYER x, GAME_PLAYER o, WIN_PLAYER kind,
                     GameInfo const* info)
    : row(info ? archiveRow(game, result, commentedMoves(), *info, false)
               : archiveRow(game, result, NO_COMMENT,
                            ownHeader(game, playerName(game, STONE_X, x, o), playerName(game, STONE_O, o, x)),
                            true))
    , isImported(info)
    , side(result == result_X_WON   ? STONE_X
           : result == result_O_WON ? STONE_O
                                    : STONE_FREE)
    , winner(x == player_MAN || o == player_MAN ? kind : win_NOBODY)
    , opening(game.m_pOpening ? game.m_pOpening->id : 0) {
    if (result == result_NONE) return;
    if (game.m_useMoveStatistics && game.m_boardSetup.empty()) moves = firstMoves(game);
    if (!game.m_usePositionBook) return;
    for (int i = 0; i < XEngine::pMe->m_moveNumber; i++)
        positions.push_back(XEngine::pMe->m_history[i].board);
}

std::wstring EndedGame::save(bool* wasArchived) const {
    OpenDB const database;
    if (!database) return g_XDB.reason();
    Transaction transaction(g_XDB);
    bool const isKnown = isInArchive(row);
    if (wasArchived) *wasArchived = isKnown;
    if (isKnown && isImported && !addComments(row)) return g_XDB.reason();
    bool const isWritten =
        isKnown ||
        (insert(row) && updateMoveID(row.variant, moves, side) && (isImported || updateGameSummary(*this)) &&
         (positions.empty() || saveGamePositions(row.variant, positions, side)));
    return isWritten && transaction.commit() ? L"" : g_XDB.reason();
}

bool isGameInArchive(BaseGame const& game) {
    OpenDB const database;
    return database && isInArchive(archiveRow(game, result_NONE, {}, {}, true));
}

int findCommentedGame(BaseGame const& game) {
    OpenDB const database;
    if (!database) return 0;
    ArchiveRow const row = archiveRow(game, result_NONE, {}, {}, true);
    // Other people may have played the same moves. But a name may not be known, or "Computer" since an opened
    // game was played on here.
    auto const& [nameX, nameO] = game.m_playerNames;
    auto const rows = g_XDB.execute(
        R"(select game_id, moves from tblGameArchive not indexed
           where myGame and game_var_id = ? and plyCount = ? and board_setup is ? and game_setup is ?
               and (? in ('', first_player) or coalesce(first_player, 'Man') in ('Computer', 'Man'))
               and (? in ('', second_player) or coalesce(second_player, 'Man') in ('Computer', 'Man')))",
        {getGameVarID(row.variant), XEngine::pMe->m_moveNumber, row.columns.at("board_setup"),
         row.columns.at("game_setup"), nameX, nameO});
    for (; rows && !rows->eof(); rows->moveNext())
        if (isCommentedFurther(game.m_movesText, rows->getStrWValue(1))) return rows->getIntValue(0);
    return 0;
}

bool saveGameInArchive(BaseGame const& game, GAME_RESULT result, std::wstring const& nameX,
                       std::wstring const& nameO, std::wstring const& comments) {
    OpenDB const database;
    return database && insert(archiveRow(game, result, comments, ownHeader(game, nameX, nameO), true));
}

bool updateGameInArchive(int id, BaseGame const& game, std::wstring const& nameX, std::wstring const& nameO,
                         std::wstring const& comments) {
    OpenDB const database;
    char const* const update = R"(update tblGameArchive set moves = ?, comments = coalesce(?, comments),
        first_player = coalesce(?, first_player), second_player = coalesce(?, second_player)
        where game_id = ?)";
    return database && g_XDB.action(update, {game.m_movesText, textOrNull(comments), textOrNull(nameX),
                                             textOrNull(nameO), id});
}

// The reason of a failure, empty: there was none.
static std::wstring readArchivedGame(int id, GameInfo& info) {
    OpenDB const database;
    char const* const read = R"(select * from tblGameArchive inner join tblDFGameVar using (game_var_id)
        where game_id = ?)";
    auto const row = database ? g_XDB.execute(read, {id}) : nullptr;
    if (!row) return g_XDB.cannotRead();
    if (row->eof()) return L"The game is no longer in the database";
    info.m_gameCode = row->getIntValue(L"game_code");
    info.m_rows = row->getIntValue(L"rows");
    info.m_cols = row->getIntValue(L"cols");
    info.m_subType = row->getIntValue(L"subcode");
    info.m_moves = row->getStrWValue(L"moves");
    std::wstring const comments = row->getStrWValue(L"comments"); // see commentedMoves
    if (movesAlone(comments) == movesAlone(info.m_moves)) info.m_moves = comments;
    info.m_board = row->getStrWValue(L"board_setup");
    info.m_gameSetup = row->getStrWValue(L"game_setup");
    info.m_nameX = row->getStrWValue(L"first_player");
    info.m_nameO = row->getStrWValue(L"second_player");
    info.m_levelX = row->getIntValue(L"first_pl_level");
    info.m_levelO = row->getIntValue(L"second_pl_level");
    if (row->getStrWValue(L"event") != MY_PLAY) info.m_event = row->getStrWValue(L"event");
    info.m_result = row->getIntValue(L"result");
    bool const hasEndedHere = row->getStrWValue(L"site") == HERE && info.m_result != result_NONE;
    if (hasEndedHere) info.m_reason = L"The database doesn't tell why"; // unless the position does
    auto const [year, month, day] = mylb::yearMonthDay(row->getStrWValue(L"eventDate"));
    info.m_year = year;
    info.setMonth(month);
    info.m_day = day;
    return {};
}

std::wstring loadGameFromArchive(int id) {
    if (refusedOnServer()) return serverRefusal();
    GameInfo info;
    if (std::wstring const error = readArchivedGame(id, info); !error.empty()) return error;
    bool const isEmpty = info.m_moves.empty() && info.m_board.empty() && info.m_gameSetup.empty();
    return isEmpty ? L"Invalid game" : loadGame(info, file_NATIVE);
}

bool deleteGamesFromArchive(BaseGame const& game, std::vector<int> const& ids) {
    OpenDB const database;
    if (!database) return false;
    Transaction transaction(g_XDB);
    if (game.m_useMoveStatistics && !forgetMoves(game, ids)) return false;
    for (int const id : ids)
        if (!g_XDB.action("delete from tblGameArchive where game_id = ?", {id})) return false;
    return transaction.commit();
}

int whenGameWasPlayed(BaseGame const& game) {
    OpenDB const database;
    char const* const days = R"(select julianday('now', 'localtime') - julianday(max(create_date))
        from vwGameArchive where game_code = ?)";
    return database ? g_XDB.getOneIntField(days, {game.m_gameCode}, -1) : 0;
}

bool getGameCounts(BaseGame const& game, int& own, int& imported) {
    OpenDB const database;
    char const* const count = R"(select sum(myGame != 0), sum(myGame = 0) from tblGameArchive not indexed
        where game_var_id in (select game_var_id from tblDFGameVar where game_code = ?))";
    auto const row = database ? g_XDB.execute(count, {game.m_gameCode}) : nullptr;
    if (!row) return false;
    own = row->getIntValue(0);
    imported = row->getIntValue(1);
    return true;
}

static GameSummary sumUp(BaseGame const& game, bool allVariants) {
    OpenDB const database;
    if (!database) return {};
    auto const row = g_XDB.execute(
        R"(select sum(nGames), sum(xWin), sum(oWin), sum(cWin), sum(mWin) from tblDFGameVar
           where game_code = ? and game_var_id = ifnull(?, game_var_id))",
        {game.m_gameCode, allVariants ? mylb::SqlValue() : mylb::SqlValue(getGameVarID(game))});
    if (!row || row->eof()) return {};
    return {row->getIntValue(0), row->getIntValue(1), row->getIntValue(2), row->getIntValue(3),
            row->getIntValue(4)};
}

GameSummary getGameSummary(BaseGame const& game) { return sumUp(game, false); }
GameSummary getSummaryOfAllVariants(BaseGame const& game) { return sumUp(game, true); }

void clearGameSummary(BaseGame const& game) {
    OpenDB const database;
    char const* const clear =
        "update tblDFGameVar set nGames = 0, xWin = 0, oWin = 0, mWin = 0, cWin = 0 where game_var_id = ?";
    if (database) g_XDB.action(clear, {getGameVarID(game)});
}

} // namespace nuvik
