// The table of a game file's games: its columns, what stands in them, and their order.
#include "base/numbers.h"
#include "core/files/gamefile.h"
#include "core/play/xbase.h"

#include <algorithm>

namespace nuvik {

namespace {

struct Column {
    wchar_t const *name, *toolTip;
    std::wstring GameInfo::*text;
    int GameInfo::*number;
    int none; // of the number: nothing to show
};

// The names of the first two, and of the ratings, follow the game.
constexpr Column COLUMNS[FILE_COLUMNS] = {
    {L"", L"", &GameInfo::m_nameX, nullptr, 0},
    {L"", L"", &GameInfo::m_nameO, nullptr, 0},
    {L"Result", L"Result of the game", nullptr, &GameInfo::m_result, result_NONE},
    {L"Round", L"Playing round ordinal of the game", &GameInfo::m_round, nullptr, 0},
    {L"Event", L"Name of the tournament or match event", &GameInfo::m_event, nullptr, 0},
    {L"Site", L"Location of the event", &GameInfo::m_site, nullptr, 0},
    {L"", L"FIDE Elo ratings", nullptr, &GameInfo::m_levelX, 0},
    {L"", L"FIDE Elo ratings", nullptr, &GameInfo::m_levelO, 0},
    {L"", L"", nullptr, nullptr, 0},
    {L"Eco", L"Opening designation from the five volume Encyclopedia of Chess Openings", &GameInfo::m_eco,
     nullptr, 0},
    {L"Date", L"Starting date of the game", &GameInfo::m_date, nullptr, 0},
    {L"PlayCnt", L"# of ply (moves) in the game", nullptr, &GameInfo::m_plyCount, 0},
};

bool hasData(GameInfo const& game, int column) {
    if (column == filecol_DATE) return game.m_year != 0;
    auto const& [name, toolTip, text, number, none] = COLUMNS[column];
    return text ? !(game.*text).empty() : number && game.*number != none;
}

} // namespace

int compare(GameInfo const& a, GameInfo const& b, FILE_GAME_COL column) {
    if (column < 0 || column >= FILE_COLUMNS) return 0;
    auto const& [name, toolTip, text, number, none] = COLUMNS[column];
    if (text) return (a.*text).compare(b.*text);
    return number ? (a.*number > b.*number) - (a.*number < b.*number) : 0;
}

void sortGameInfo(std::vector<GameInfo>& games, FILE_GAME_COL column, bool ascending) {
    std::stable_sort(games.begin(), games.end(), [&](GameInfo const& a, GameInfo const& b) {
        return ascending ? compare(a, b, column) < 0 : compare(b, a, column) < 0;
    });
}

int GameInfoActive::getFileExistingCols(std::vector<GameInfo> const& games) {
    m_columnCount = 0;
    for (int column = 0; column < FILE_COLUMNS; ++column) {
        m_hasColumn[column] = std::any_of(games.begin(), games.end(),
                                          [&](GameInfo const& game) { return hasData(game, column); });
        m_columnCount += m_hasColumn[column];
    }
    return m_columnCount;
}

FILE_GAME_COL GameInfoActive::getIndex(int visible) const {
    for (int column = 0; column < FILE_COLUMNS; ++column)
        if (m_hasColumn[column] && visible-- == 0) return FILE_GAME_COL(column);
    return filecol_NAME_X;
}

std::wstring GameInfoActive::getData(int visible, GameInfo const& game) const {
    FILE_GAME_COL const column = getIndex(visible);
    if (column == filecol_RESULT) {
        constexpr wchar_t const* results[] = {L"1-0", L"0-1", L"1/2-1/2", L""};
        return results[std::clamp(game.m_result, 0, 3)];
    }
    auto const& [name, toolTip, text, number, none] = COLUMNS[column];
    return text ? game.*text : number ? mylb::intToText(game.*number) : L"";
}

std::wstring GameInfoActive::getName(FILE_GAME_COL column) {
    BaseGame const* const game = XBase::me()->m_pGame;
    STONE const side = column == filecol_NAME_X || column == filecol_LEVEL_X ? STONE_X : STONE_O;
    if (game && column <= filecol_NAME_O) return game->getStoneName(side);
    if (game && (column == filecol_LEVEL_X || column == filecol_LEVEL_O)) {
        if (game->m_gameCode == game_SHOGI) return side == STONE_X ? L"SenteRank" : L"GoteRank";
        return game->getStoneName(side) == L"Black" ? L"BlackElo" : L"WhiteElo";
    }
    return column >= 0 && column < FILE_COLUMNS ? COLUMNS[column].name : L"";
}

std::wstring GameInfoActive::getToolTip(FILE_GAME_COL column) {
    if (column == filecol_NAME_X || column == filecol_NAME_O) return getName(column);
    return column >= 0 && column < FILE_COLUMNS ? COLUMNS[column].toolTip : L"";
}

} // namespace nuvik
