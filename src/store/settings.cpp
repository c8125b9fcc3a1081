#include "store/settings.h"

#include <algorithm>
#include <map>
#include <vector>

#include "base/numbers.h"
#include "base/style.h"
#include "base/text.h"
#include "core/game/gameengine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"

namespace nuvik {

using mylb::textOrNull;
using mylb::Transaction;

namespace {

std::wstring yesNo(bool isOn) { return isOn ? L"Yes" : L"No"; }
bool isYes(std::wstring const& text) { return text.starts_with(L'Y'); }

BoardPlayer& player(int side) { return XBase::me()->m_pBoard->m_players[side]; }

template<int side>
std::wstring kind() {
    return player(side).kind == player_MAN ? L"man" : L"computer";
}
template<int side>
void setKind(std::wstring const& text) {
    player(side).kind = text == L"man" ? player_MAN : player_COMPUTER;
}
template<int side>
std::wstring name() {
    return XBase::me()->m_pBoard->getPlayerName(STONE(side));
}
template<int side>
void setName(std::wstring const& text) {
    player(side).setName(text);
}

struct Setting {
    wchar_t const* name;
    std::wstring (*write)();
    void (*read)(std::wstring const&);
};

// In the order in which they are read: the name goes to a player of the kind before it.
Setting const g_players[] = {
    {L"who_0", kind<0>, setKind<0>},
    {L"who_1", kind<1>, setKind<1>},
    {L"who_name_0", name<0>, setName<0>},
    {L"who_name_1", name<1>, setName<1>},
};
Setting const g_settings[] = {
    {L"style", [] { return std::to_wstring(getStyleIndex()); },
     [](auto& text) { selectStyle(mylb::toInt(text)); }},
    {L"sound", [] { return yesNo(XBase::me()->m_soundOn); },
     [](auto& text) { XBase::me()->m_soundOn = isYes(text); }},
    {L"speach", [] { return yesNo(XBase::me()->m_speechOn); },
     [](auto& text) { XBase::me()->m_speechOn = isYes(text); }},
    {L"mvtime", [] { return yesNo(XBase::me()->m_showMoveTimes); },
     [](auto& text) { XBase::me()->m_showMoveTimes = isYes(text); }},
    {L"cmptime", [] { return std::to_wstring(XEngine::pMe->m_moveTimeLimit); },
     [](auto& text) {
         constexpr int LONGEST = 600; // 0: no limit
         int const seconds = mylb::toInt(text);
         bool const isNumber = !text.empty() && text[0] >= L'0' && text[0] <= L'9';
         if (isNumber && seconds <= LONGEST) XEngine::pMe->m_moveTimeLimit = seconds;
     }},
    {L"animation", [] { return yesNo(XEngine::pMe->m_animate); },
     [](auto& text) { XEngine::pMe->m_animate = isYes(text); }},
};

void saveAppAttributes() {
    // Two computers are a match to watch: the players before it are kept.
    if (XBase::me()->m_pBoard->isManPlaying())
        for (Setting const& setting : g_players) saveAppAttribute(setting.name, setting.write());
    for (Setting const& setting : g_settings) saveAppAttribute(setting.name, setting.write());
    for (auto const& [name, value] : XBase::me()->m_otherAttributes) saveAppAttribute(name, value);
}

void loadAppAttributes() {
    std::map<std::wstring, std::wstring> stored;
    auto const rows = g_XDB.execute("select attr_name, attr_value from tblApplAttr");
    for (; rows && !rows->eof(); rows->moveNext()) stored[rows->getStrWValue(0)] = rows->getStrWValue(1);

    auto const read = [&](Setting const& setting) {
        if (auto const value = stored.extract(setting.name)) setting.read(value.mapped());
    };
    std::ranges::for_each(g_players, read);
    std::ranges::for_each(g_settings, read);
    if (player(0).kind != player_MAN) player(0).kind = player(1).kind = player_MAN;
    for (auto const& [name, value] : stored) XBase::me()->m_otherAttributes[name] = value;
}

std::wstring engineName(BaseGame const& game) {
    if (game.m_pGameEngine) return game.m_pGameEngine->m_name;
    ExternalEngine const* const engine = game.externalEngine();
    return engine ? engine->m_name : L"";
}

void setEngine(BaseGame& game, std::wstring const& name) {
    if (game.m_offersEngines) {
        ExternalEngine* const engine = name.empty() ? nullptr : ExternalEngine::findByName(&game, name);
        if (engine || name.empty()) game.setExternalEngine(engine);
        if (engine) return;
    }
    if (GameEngine* const plugIn = game.findGameEngineByName(name)) game.m_pGameEngine = plugIn;
}

void loadGameAttribute(BaseGame& game, std::wstring const& name, std::wstring const& value) {
    if (name == L"engine") {
        setEngine(game, value);
    } else if (name == L"mxmvgm") {
        if (int const moves = mylb::toInt(value); moves > 0 && moves <= UNLIMITED_MOVES)
            game.m_maxMoves = moves;
    } else if (name == L"gmtime") {
        if (int const seconds = mylb::toInt(value); seconds >= 0)
            game.m_gameTimeLimit = game.m_isPuzzle ? 0 : seconds;
    } else {
        game.loadGameAttr(name, value);
    }
}

} // namespace

void saveAttributes() {
    if (isOnServer()) return; // game, players and board aren't the person's
    OpenDB const database;
    if (!database) return;
    Transaction transaction(g_XDB);
    saveAppAttributes();
    if (BaseGame* const game = XEngine::pMe->m_pGame) {
        game->saveGame(true);
        saveCurrentGame(game);
    }
    for (BaseGame** game = BaseGame::m_pGames; *game; game++) saveAttributes(*game);
    transaction.commit();
}

void loadAttributes() {
    std::vector<std::pair<BaseGame*, int>> levels;
    auto rows = g_XDB.executeByCode("load_df_game");
    if (!rows) return;
    for (; !rows->eof(); rows->moveNext()) {
        BaseGame* const game = XBase::me()->getGame(GAME_CODE(rows->getIntValue(L"game_code")));
        if (!game) continue;
        levels.emplace_back(game, rows->getIntValue(L"computer_level"));
        game->setSizes(rows->getIntValue(L"rows"), rows->getIntValue(L"cols"));
        game->setSubCode(rows->getIntValue(L"subcode"));
        game->m_movesText = rows->getStrWValue(L"moves");
        game->m_boardSetup = rows->getStrWValue(L"board_setup");
        game->m_gameSetup = rows->getStrWValue(L"game_setup");
        game->m_usedTime[0] = rows->getIntValue(L"second_x");
        game->m_usedTime[1] = rows->getIntValue(L"second_o");
    }
    loadAppAttributes();
    rows = g_XDB.execute("select game_code, attr_name, attr_value from tblGameAttr");
    for (; rows && !rows->eof(); rows->moveNext())
        if (BaseGame* const game = XBase::me()->getGame(GAME_CODE(rows->getIntValue(0))))
            loadGameAttribute(*game, rows->getStrWValue(1), rows->getStrWValue(2));
    // The last level when it is too high. The engine, which may offer more levels, is known by now.
    for (auto const& [game, level] : levels) game->setLevel(std::min(level, game->levelCount() - 1));
}

void saveAttributes(BaseGame const* game) {
    int64_t const code = game->m_gameCode;
    Transaction transaction(g_XDB);
    if (!g_XDB.isData("select 1 from tblDFGame where game_code = ?", {code})) {
        g_XDB.action("insert into tblDFGame(game_code, game_name) values (?, ?)",
                     {code, game->m_displayName});
        g_XDB.action("update tblAppl set total_games = total_games + 1");
    }
    g_XDB.actionByCode("update_df_game", {{"game_code", code},
                                          {"computer_level", game->m_computerLevel},
                                          {"rows", game->m_rows},
                                          {"cols", game->m_cols},
                                          {"subcode", game->getSubCode()},
                                          {"moves", textOrNull(game->m_movesText)},
                                          {"board_setup", textOrNull(game->m_boardSetup)},
                                          {"game_setup", textOrNull(game->m_gameSetup)},
                                          {"second_x", game->m_usedTime[0]},
                                          {"second_o", game->m_usedTime[1]},
                                          {"isEnd", game->m_isEnded}});

    if (game->m_pGameEngine || game->m_offersEngines) saveGameAttr(game, L"engine", engineName(*game));
    saveGameAttr(game, L"gmtime", std::to_wstring(game->m_gameTimeLimit));
    if (game->m_hasGameMenu) saveGameAttr(game, L"mxmvgm", std::to_wstring(game->m_maxMoves));
    for (std::wstring const& line : mylb::splitByWords(game->saveGameAttr(), L"\n"))
        if (size_t const equals = line.find(L'='); equals != std::wstring::npos)
            saveGameAttr(game, line.substr(0, equals), line.substr(equals + 1));
    transaction.commit();
}

void saveCurrentGame(BaseGame const* game) {
    g_XDB.action("update tblAppl set current_game = ?", {game->m_gameCode});
}

BaseGame* setCurrentGame() {
    return XBase::me()->getGame(
        GAME_CODE(g_XDB.getOneIntField("select current_game from tblAppl", {}, game_NONE)));
}

void saveAppAttribute(std::wstring const& name, std::wstring const& value) {
    g_XDB.doEdit("updateApplAttr", {{"attr_name", name}, {"attr_value", value}});
}

void saveGameAttr(BaseGame const* game, std::wstring const& name, std::wstring const& value) {
    g_XDB.doEdit("updateGameAttr",
                 {{"game_code", game->m_gameCode}, {"attr_name", name}, {"attr_value", value}});
}

} // namespace nuvik
