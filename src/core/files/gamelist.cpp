#include "core/files/gamelist.h"

#include "base/date.h"
#include "base/numbers.h"
#include "core/files/replay.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <tuple>

namespace nuvik {

namespace {

enum Content { NAME, RATING, RESULT, DATE, OTHER };

struct Column {
    Content content;
    wchar_t const *title, *toolTip;
    std::wstring GameInfo::*text;
    int GameInfo::*number = nullptr;
    STONE side = STONE_FREE; // whose name or rating it is, and who gives it its title
};

constexpr Column COLUMNS[] = {
    {NAME, L"", L"", &GameInfo::m_nameX, nullptr, STONE_X},
    {NAME, L"", L"", &GameInfo::m_nameO, nullptr, STONE_O},
    {RESULT, L"Result", L"Result of the game", nullptr, &GameInfo::m_result},
    {OTHER, L"Round", L"Playing round ordinal of the game", &GameInfo::m_round},
    {OTHER, L"Event", L"Name of the tournament or match event", &GameInfo::m_event},
    {OTHER, L"Site", L"Location of the event", &GameInfo::m_site},
    {RATING, L"", L"FIDE Elo ratings", nullptr, &GameInfo::m_levelX, STONE_X},
    {RATING, L"", L"FIDE Elo ratings", nullptr, &GameInfo::m_levelO, STONE_O},
    {OTHER, L"Eco", L"Opening designation from the five volume Encyclopedia of Chess Openings",
     &GameInfo::m_eco},
    {DATE, L"Date", L"Starting date of the game", &GameInfo::m_date},
    {OTHER, L"PlayCnt", L"# of ply (moves) in the game", nullptr, &GameInfo::m_plyCount},
};

bool hasData(GameInfo const& game, Column const& column) {
    if (column.content == DATE) return game.m_year != 0;
    if (column.content == RESULT) return game.m_result != result_NONE;
    return column.text ? !(game.*column.text).empty() : game.*column.number != 0;
}

// As other programs' files write it, "1989.08.25", as far as it is known.
std::wstring dateOf(GameInfo const& game) {
    std::array const ownDate{game.m_year, game.m_month + 1, game.m_day}; // of the program's own files
    std::wstring text;
    for (int const number : game.m_date.empty() ? ownDate : mylb::yearMonthDay(game.m_date)) {
        if (!number) break;
        if (!text.empty()) text += number < 10 ? L".0" : L".";
        text += std::to_wstring(number);
    }
    return text;
}

std::wstring textOf(GameInfo const& game, Column const& column) {
    constexpr wchar_t const* RESULTS[] = {L"1-0", L"0-1", L"1/2-1/2", L""};
    if (column.content == RESULT) return RESULTS[std::clamp<int>(game.m_result, result_X_WON, result_NONE)];
    if (column.content == DATE) return dateOf(game);
    return column.text ? game.*column.text : mylb::intToText(game.*column.number);
}

bool isLess(GameInfo const& a, GameInfo const& b, Column const& column) {
    if (column.content == DATE)
        return std::tie(a.m_year, a.m_month, a.m_day) < std::tie(b.m_year, b.m_month, b.m_day);
    return column.text ? a.*column.text < b.*column.text : a.*column.number < b.*column.number;
}

std::wstring titleOf(Column const& column, BaseGame const& game) {
    if (column.content == NAME) return game.getStoneName(column.side);
    if (column.content != RATING) return column.title;
    if (game.m_gameCode == game_SHOGI) return column.side == STONE_X ? L"SenteRank" : L"GoteRank";
    return game.getStoneName(column.side) + L"Elo";
}

} // namespace

BaseGame* FileGames::game() const {
    std::wstring error; // told when a game is loaded
    for (GameInfo const& info : m_file.games)
        if (BaseGame* const game = gameFor(info, error)) return game;
    return nullptr;
}

std::vector<GameColumn> FileGames::columns() const {
    BaseGame const* const own = game();
    std::vector<GameColumn> columns;
    for (int field = 0; field < std::ssize(COLUMNS); ++field) {
        Column const& column = COLUMNS[field];
        if (std::ranges::none_of(m_file.games, [&](GameInfo const& game) { return hasData(game, column); }))
            continue;
        std::wstring const title = titleOf(column, own ? *own : *XBase::me()->m_pGame);
        bool const isNumber = column.number && column.content != RESULT;
        columns.push_back({field, title, isNumber ? property_NUMBER : property_TEXT,
                           column.content == NAME ? title : column.toolTip});
    }
    return columns;
}

std::vector<int> FileGames::select(std::vector<MyProperty> const& conditions, GameOrder order) {
    std::vector<int> ids;
    for (int id = 0; id < total(); ++id) {
        auto const isMet = [&](MyProperty const& condition) {
            return !condition.isSet() ||
                   condition.isMatch(textOf(m_file.games[id], COLUMNS[condition.m_column.field]));
        };
        if (std::ranges::all_of(conditions, isMet)) ids.push_back(id);
    }
    if (order.field == GameOrder::AS_STORED) return ids;
    std::ranges::stable_sort(ids, [&](int a, int b) {
        if (!order.ascending) std::swap(a, b);
        return isLess(m_file.games[a], m_file.games[b], COLUMNS[order.field]);
    });
    return ids;
}

std::wstring FileGames::cell(std::span<int const> ids, int field) {
    return textOf(m_file.games[ids.front()], COLUMNS[field]);
}

std::wstring FileGames::moves(int id) {
    GameInfo const& game = m_file.games[id];
    std::wstring const moves = movesToRead(game.m_moves);
    if (game.m_fen.empty()) return moves;
    return moves.empty() ? game.m_fen : L"Position:\n" + game.m_fen + L"\nMoves:\n" + moves;
}

} // namespace nuvik
