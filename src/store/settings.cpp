#include "store/settings.h"

#include <algorithm>
#include <map>
#include <span>
#include <vector>

#include "base/date.h"
#include "base/numbers.h"
#include "base/style.h"
#include "base/text.h"
#include "core/game/gameengine.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/programstate.h"

namespace nuvik {

using mylb::Transaction;

namespace {

// Settings of a game that belong to its kept moves.
constexpr wchar_t const *SHOWN_MOVE = L"shown_move", *CHOSEN_SUBCODE = L"chosen_subcode", *RESULT = L"result",
                        *REASON = L"end_reason", *DATE = L"date", *OPENING = L"opening_index",
                        *EVENT = L"event";
constexpr wchar_t const *PLAYER_NAMES[] = {L"name_x", L"name_o"}, *RATINGS[] = {L"rating_x", L"rating_o"};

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
    return player(side).name();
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
         bool const isNumber = !text.empty() && mylb::isDigit(text[0]);
         if (isNumber && seconds <= LONGEST) XEngine::pMe->m_moveTimeLimit = seconds;
     }},
    {L"animation", [] { return yesNo(XEngine::pMe->m_animate); },
     [](auto& text) { XEngine::pMe->m_animate = isYes(text); }},
};

void loadAppAttributes() {
    std::map<std::wstring, std::wstring> stored;
    auto const rows = g_XDB.execute("select attr_name, attr_value from tblApplAttr");
    for (; rows && !rows->eof(); rows->moveNext()) stored[rows->getStrWValue(0)] = rows->getStrWValue(1);

    auto const read = [&](Setting const& setting) {
        if (auto const value = stored.extract(setting.name)) setting.read(value.mapped());
    };
    std::ranges::for_each(g_players, read);
    std::ranges::for_each(g_settings, read);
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
    } else if (name == SHOWN_MOVE) {
        if (!value.empty()) game.m_shownMove = mylb::toInt(value);
    } else if (name == CHOSEN_SUBCODE) {
        if (!value.empty()) game.setChosenSubCode(mylb::toInt(value));
    } else if (name == PLAYER_NAMES[0] || name == PLAYER_NAMES[1]) {
        game.m_playerNames[name == PLAYER_NAMES[1]] = value;
    } else if (name == RATINGS[0] || name == RATINGS[1]) {
        game.m_ratings[name == RATINGS[1]] = mylb::toInt(value);
    } else if (name == EVENT) {
        game.m_event = value;
    } else if (name == RESULT) {
        if (!value.empty())
            game.m_result = GAME_RESULT(std::clamp<int>(mylb::toInt(value), result_X_WON, result_NONE));
    } else if (name == REASON) {
        if (!value.empty()) game.m_end.emplace().m_endReason = value;
    } else if (name == DATE) {
        auto const [year, month, day] = mylb::yearMonthDay(value);
        game.setGameDate(year, month, day);
    } else if (name == OPENING) {
        if (!value.empty()) game.m_openingIndex = mylb::toInt(value);
    } else {
        game.loadGameAttr(name, value);
    }
}

void loadAll() {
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

int storedCurrentGame() { return g_XDB.getOneIntField("select current_game from tblAppl", {}, game_NONE); }

// ----- what the program holds now

Attributes programSettings(std::span<Setting const> table) {
    Attributes values;
    for (Setting const& setting : table) values[setting.name] = setting.write();
    return values;
}

// Year, month from 0, day.
std::wstring dateText(BaseGame const& game) {
    std::wstring text;
    for (int const part : {game.m_gameYear, game.m_gameMonth, game.m_gameDay})
        text += (text.empty() ? L"" : L".") + std::to_wstring(part);
    return text;
}

GameState stateOf(BaseGame const& game) {
    GameState state{game.m_computerLevel};
    KeptGame& kept = state.kept;
    kept.rules = {game.m_rows, game.m_cols, game.getSubCode(), game.chosenSubCode()};
    kept.moves = game.m_movesText;
    kept.boardSetup = game.m_boardSetup;
    kept.gameSetup = game.m_gameSetup;
    auto const numberIf = [](bool isSet, int number) { return isSet ? std::to_wstring(number) : L""; };
    kept.beside = {
        {SHOWN_MOVE, numberIf(game.m_shownMove >= 0, game.m_shownMove)},
        {CHOSEN_SUBCODE, numberIf(game.chosenSubCode() != game.getSubCode(), game.chosenSubCode())},
        {PLAYER_NAMES[0], game.m_playerNames[0]},
        {PLAYER_NAMES[1], game.m_playerNames[1]},
        {RATINGS[0], numberIf(game.m_ratings[0], game.m_ratings[0])},
        {RATINGS[1], numberIf(game.m_ratings[1], game.m_ratings[1])},
        {EVENT, game.m_event},
        {RESULT, numberIf(game.m_result != result_NONE, game.m_result)},
        {REASON, game.m_end ? game.m_end->m_endReason : L""},
        {DATE, game.isPlayedGame() ? dateText(game) : L""},
        {OPENING, numberIf(game.m_openingIndex >= 0, game.m_openingIndex)}};

    if (game.m_pGameEngine || game.m_offersEngines) state.settings[L"engine"] = engineName(game);
    state.settings[L"gmtime"] = std::to_wstring(game.m_gameTimeLimit);
    if (game.m_hasGameMenu) state.settings[L"mxmvgm"] = std::to_wstring(game.m_maxMoves);
    for (std::wstring const& line : mylb::splitByWords(game.saveGameAttr(), L"\n"))
        if (size_t const equals = line.find(L'='); equals != std::wstring::npos)
            state.settings[line.substr(0, equals)] = line.substr(equals + 1);
    return state;
}

ProgramState g_known; // as this copy has read or written it last

ProgramState presentState() {
    XBase const& base = *XBase::me();
    ProgramState state;
    state.currentGame = base.m_pGame ? base.m_pGame->m_gameCode : g_known.currentGame;
    // Two computers are a match to watch: the players before it are kept.
    state.players = base.m_pBoard->isManPlaying() ? programSettings(g_players) : g_known.players;
    state.settings = programSettings(g_settings);
    state.settings.insert(base.m_otherAttributes.begin(), base.m_otherAttributes.end());
    for (BaseGame** game = base.m_games; *game; game++) state.games[*game] = stateOf(**game);
    return state;
}

std::wstring save(ProgramState state, Rows rows) {
    if (g_XDB.keepsNothing()) return {};
    OpenDB const database;
    if (!database) return g_XDB.reason();
    Transaction transaction(g_XDB);
    if (!writeDifferences(state, g_known, rows) || !transaction.commit()) return g_XDB.reason();
    g_known = std::move(state);
    return {};
}

} // namespace

bool loadAttributes() {
    loadAll();
    g_known = {storedCurrentGame()};
    g_known = presentState();
    if (player(0).kind == player_MAN) return false;
    player(0).kind = player(1).kind = player_MAN;
    BaseGame const* const game = setCurrentGame();
    return !game || !game->m_isPuzzle;
}

void forgetWhatIsSaved() { g_known = {}; }

BaseGame* setCurrentGame() { return XBase::me()->getGame(GAME_CODE(storedCurrentGame())); }

std::wstring saveAttributes() {
    if (isOnServer()) return {}; // game, players and board aren't the person's
    if (BaseGame* const game = XBase::me()->m_pGame) game->keepGame();
    return save(presentState(), Rows::changedAndMissing);
}

std::wstring saveChanges() {
    if (isOnServer()) return {};
    ProgramState state = presentState();
    if (BaseGame const* const game = XBase::me()->m_pGame) {
        // Its size and variant are settings too, and can't be written without the moves that go with them.
        GameState &now = state.games[game], &known = g_known.games[game];
        if (now.kept.rules == known.kept.rules) now.kept = known.kept;
        if (XEngine::pMe->isMatch()) now = known; // level and engine are the match's, not the person's
    }
    return state == g_known ? L"" : save(std::move(state), Rows::changed);
}

} // namespace nuvik
