#include "store/programstate.h"

#include <algorithm>

#include "core/game/basegame.h"
#include "store/xdatabase.h"

namespace nuvik {

using mylb::textOrNull;

namespace {

// Of a game; null: of the program.
bool writeAttributes(BaseGame const* game, Attributes const& now, Attributes const& before) {
    return std::ranges::all_of(now, [&](auto const& attribute) {
        auto const& [name, value] = attribute;
        mylb::SqlParams params{{"attr_name", name}, {"attr_value", value}};
        if (game) params["game_code"] = game->m_gameCode;
        auto const known = before.find(name);
        if (known != before.end() && known->second == value)
            return g_XDB.actionByCode(game ? "add_game_attr" : "add_appl_attr", params);
        return g_XDB.doEdit(game ? "updateGameAttr" : "updateApplAttr", params);
    });
}

bool addGame(BaseGame const& game) {
    return g_XDB.action("insert into tblDFGame(game_code, game_name) values (?, ?)",
                        {game.m_gameCode, game.m_displayName}) &&
           g_XDB.action("update tblAppl set total_games = total_games + 1");
}

bool writeLevel(BaseGame const& game, int level) {
    return g_XDB.action("update tblDFGame set computer_level = ? where game_code = ?",
                        {level, game.m_gameCode});
}

bool writeKeptGame(BaseGame const& game, KeptGame const& kept) {
    return g_XDB.actionByCode("update_df_game", {{"game_code", game.m_gameCode},
                                                 {"rows", kept.rules.rows},
                                                 {"cols", kept.rules.cols},
                                                 {"subcode", kept.rules.subCode},
                                                 {"moves", textOrNull(kept.moves)},
                                                 {"board_setup", textOrNull(kept.boardSetup)},
                                                 {"game_setup", textOrNull(kept.gameSetup)},
                                                 {"second_x", game.m_usedTime[0]},
                                                 {"second_o", game.m_usedTime[1]},
                                                 {"isEnd", game.m_isEnded}});
}

bool writeGame(BaseGame const& game, GameState const& now, GameState const& before) {
    bool const isNew = !g_XDB.isData("select 1 from tblDFGame where game_code = ?", {game.m_gameCode});
    if (isNew && !addGame(game)) return false;
    if ((isNew || now.level != before.level) && !writeLevel(game, now.level)) return false;
    if ((isNew || now.kept != before.kept) && !writeKeptGame(game, now.kept)) return false;
    if (now.kept != before.kept && !writeAttributes(&game, now.kept.beside, {})) return false;
    return writeAttributes(&game, now.settings, before.settings);
}

} // namespace

bool writeDifferences(ProgramState const& now, ProgramState const& before, Rows rows) {
    for (auto const& [game, state] : now.games) {
        auto const found = before.games.find(game);
        GameState const known = found == before.games.end() ? GameState() : found->second;
        if (rows == Rows::changed && state == known) continue;
        if (!writeGame(*game, state, known)) return false;
    }
    return writeAttributes(nullptr, now.players,
                           now.players == before.players ? before.players : Attributes()) &&
           writeAttributes(nullptr, now.settings, before.settings) &&
           (now.currentGame == before.currentGame ||
            g_XDB.action("update tblAppl set current_game = ?", {now.currentGame}));
}

} // namespace nuvik
