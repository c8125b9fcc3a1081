// Small texts about the game on the board: macros of pages, names of levels and times.
#include "base/applbase.h"
#include "base/aswritten.h"
#include "base/messages.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/game/sidenames.h"
#include "core/play/endreason.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <array>

namespace {

std::wstring minutesAndSeconds(int seconds) {
    std::wstring const rest = std::to_wstring(seconds % 60);
    return std::to_wstring(seconds / 60) + (rest.size() < 2 ? L":0" : L":") + rest;
}

// Of both sides, so also from before the game was put aside.
int secondsOnClocks(BaseGame const& game) {
    return int(game.m_usedTime[STONE_X]) + int(game.m_usedTime[STONE_O]);
}

std::wstring timeLabel(int seconds) { return seconds ? minutesAndSeconds(seconds) : L"Unlimited"; }

std::vector<nuvik::TimeChoice> choices(std::initializer_list<int> seconds) {
    std::vector<nuvik::TimeChoice> out;
    for (int const s : seconds) out.push_back({s, timeLabel(s)});
    return out;
}

int indexOf(std::vector<nuvik::TimeChoice> const& times, int64_t seconds) {
    auto const found = std::find_if(times.begin(), times.end(), [&](auto const& time) {
        return time.seconds == std::max<int64_t>(seconds, 0);
    });
    return found == times.end() ? -1 : int(found - times.begin());
}

constexpr int NAMED_LEVELS = 12; // more levels are numbered

// Which of the twelve names the levels of a game with so many levels get.
std::array<std::vector<int>, NAMED_LEVELS + 1> const LEVEL_NAMES{{
    {0},
    {0},
    {0, 5},
    {0, 3, 6},
    {0, 3, 5, 6},
    {0, 3, 5, 6, 9},
    {0, 3, 5, 6, 9, 11},
    {0, 2, 3, 5, 6, 9, 11},
    {0, 2, 3, 5, 6, 8, 9, 11},
    {0, 1, 2, 3, 5, 6, 8, 9, 11},
    {0, 1, 2, 3, 4, 5, 6, 8, 9, 11},
    {0, 1, 2, 3, 4, 5, 6, 8, 9, 10, 11},
    {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11},
}};

} // namespace

std::vector<nuvik::TimeChoice> const& nuvik::timesPerMove() {
    static auto const times =
        choices({1, 2, 3, 5, 10, 15, 20, 25, 30, 45, 60, 90, 120, 150, 180, 210, 240, 270, 300, 330, 600, 0});
    return times;
}

std::vector<nuvik::TimeChoice> const& nuvik::timesPerGame() {
    static auto const times = choices({60, 120, 180, 240, 300, 600, 900, 1200, 1800, 2400, 3000, 3600, 0});
    return times;
}

int nuvik::getIndexForMoveTime() { return indexOf(timesPerMove(), XEngine::pMe->m_moveTimeLimit); }
int nuvik::getIndexForGameTime() { return indexOf(timesPerGame(), XEngine::pMe->m_pGame->m_gameTimeLimit); }

bool nuvik::useLevelName(int levels) { return levels <= NAMED_LEVELS; }

std::wstring nuvik::getLevelTitle(BaseGame const& game, int index) {
    std::wstring const number = std::to_wstring(index + 1);
    return useLevelName(game.levelCount()) ? number + L'-' + getLevelName(game, index) : number;
}

std::wstring nuvik::getLevelName(int level) { return mylb::getMessage(MSGCode(msg_LEVEL_0 + level)); }

std::wstring nuvik::getLevelName(BaseGame const& game, int index) {
    int const levels = game.levelCount();
    if (!useLevelName(levels) || index >= levels)
        return index < 16 ? getLevelName(index) : std::to_wstring(index + 1);
    return getLevelName(LEVEL_NAMES[std::max(levels, 0)][index]);
}

std::wstring XBase::decode(std::wstring text) const {
    if (text.find(L'[') == text.npos) return text;
    mylb::MyApplBase const& appl = *mylb::MyApplBase::_current;
    std::pair<wchar_t const*, std::wstring> const values[] = {
        {L"[status]", mylb::asWritten(m_engine.m_endText)},
        {L"[end_message]", m_pGame ? nuvik::inSeenColours(*m_pGame, nuvik::whyEnded(m_engine)) : L""},
        {L"[title]", appl.m_name},
        {L"[author]", appl.m_author},
        {L"[company]", appl.m_company},
        {L"[webcompany]", appl.m_webSite},
        {L"[install_date]", appl.getInstallDate()},
        {L"[release_date]", appl.m_releaseDate},
        {L"[version]", std::to_wstring(appl.m_major)},
        {L"[subversion]", std::to_wstring(appl.m_minor)},
        {L"[revision]", std::to_wstring(appl.m_build)},
        {L"[total_games]", std::to_wstring(BaseGame::m_totalGames)},
        {L"[game]", m_pGame ? m_pGame->m_displayName : L""},
        // The pieces on the board, whatever the game counts under it.
        {L"[x_stones]", std::to_wstring(m_pGame ? m_pGame->BaseGame::getStoneInfo(STONE_X) : 0)},
        {L"[o_stones]", std::to_wstring(m_pGame ? m_pGame->BaseGame::getStoneInfo(STONE_O) : 0)},
        {L"[game_duration]", m_pGame ? mylb::intToText(int(m_pGame->getGameTime())) : L""},
        {L"[game_minutes]", m_pGame ? minutesAndSeconds(secondsOnClocks(*m_pGame)) : L""},
        {L"[time_x]", m_pGame ? mylb::intToText(int(m_pGame->m_usedTime[0])) : L""},
        {L"[time_o]", m_pGame ? mylb::intToText(int(m_pGame->m_usedTime[1])) : L""},
    };
    for (auto const& [macro, value] : values) text = mylb::searchAndReplace(text, macro, value);
    return text;
}

std::wstring XBase::iconByName(std::wstring const& name) const {
    static std::map<std::wstring, std::wstring> const icons{{L"APPL", L"nuvik_logo.png"},
                                                            {L"right", L"right.png"},
                                                            {L"face_win", L"face_win.png"},
                                                            {L"face_lose", L"face_lose.png"}};
    static std::map<int, std::wstring> const players{{0, L"robot.png"}, {1, L"man.png"}, {4, L"robot1.png"}};
    auto const find = [](auto const& map, auto const& key) {
        auto const found = map.find(key);
        return found == map.end() ? std::wstring() : found->second;
    };
    if (name == L"game") return m_pGame ? mylb::getIcon(m_pGame->m_nameCode) : L"";
    if (name == L"winner") return find(players, m_engine.m_winnerKind);
    if (name == L"loser") return find(players, m_engine.m_loserKind);
    return find(icons, name);
}

std::wstring nuvik::urlForAppl() { return mylb::MyApplBase::_current->m_webHome; }

std::wstring nuvik::urlForGameInfo() {
    std::wstring const& site = mylb::MyApplBase::_current->m_webSite;
    return site.empty() || !XBase::me()->m_pGame
               ? L""
               : site + L"/nuvik/" + XBase::me()->m_pGame->m_keyName + L".php";
}
