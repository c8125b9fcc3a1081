#include "core/files/nativefile.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/play/xbase.h"

namespace nuvik {

namespace {

struct NumberKey {
    wchar_t const* name;
    int GameInfo::*field;
    int omitted; // not written when it has this value
};
constexpr int ALWAYS = -1;
constexpr NumberKey NUMBERS[] = {
    {L"TYPE", &GameInfo::m_gameCode, ALWAYS}, {L"BOARDSHAPE", &GameInfo::m_shape, ALWAYS},
    {L"ROWS", &GameInfo::m_rows, 0},          {L"COLS", &GameInfo::m_cols, 0},
    {L"Result", &GameInfo::m_result, ALWAYS}, {L"LevelX", &GameInfo::m_levelX, 0},
    {L"LevelO", &GameInfo::m_levelO, 0},      {L"GameSubType", &GameInfo::m_subType, ALWAYS},
    {L"BLOCKS", &GameInfo::m_blocks, 0},      {L"BLOCK_VAR", &GameInfo::m_blockVar, 0},
};

struct TextKey {
    wchar_t const* name;
    std::wstring GameInfo::*field;
};
constexpr TextKey TEXTS[] = {
    {L"NAME_X", &GameInfo::m_nameX}, {L"NAME_O", &GameInfo::m_nameO},        {L"FEN", &GameInfo::m_fen},
    {L"BOARD", &GameInfo::m_board},  {L"GameSetup", &GameInfo::m_gameSetup},
};

bool is(std::wstring const& name, wchar_t const* other) { return mylb::cmpi(name, other) == 0; }

} // namespace

bool NativeReader::line(std::wstring const& text, int number) {
    std::wstring const line = mylb::trim(text);
    if (line.empty() || line.front() == L'#') return true;
    auto const fail = [&](wchar_t const* what) {
        m_file.error = L"Line : " + std::to_wstring(number) + what;
        if (!m_file.games.empty()) m_file.games.pop_back(); // only whole games can be played
        return false;
    };
    if (line.front() == L'[' && line.size() > 1) {
        if (line.back() != L']') return fail(L" Invalid format");
        m_section = mylb::trim(line.substr(1, line.size() - 2));
        if (is(m_section, L"GAME")) {
            GameInfo& game = m_file.games.emplace_back();
            game.m_startLine = number;
            game.m_gameCode = XBase::me()->m_pGame->m_gameCode; // unless the file names another
        }
        return true;
    }
    if (m_file.games.empty()) return fail(L" Invalid format");
    GameInfo& game = m_file.games.back();
    if (is(m_section, L"COMMENT")) {
        game.m_event += line;
    } else if (is(m_section, L"MOVE")) {
        game.m_moves += line;
    } else {
        size_t const equals = line.find(L'=');
        if (equals == line.npos) return fail(L" Invalid format");
        value(mylb::trim(line.substr(0, equals)), mylb::trim(line.substr(equals + 1)));
    }
    return true;
}

void NativeReader::value(std::wstring const& key, std::wstring const& value) {
    GameInfo& game = m_file.games.back();
    int const number = mylb::toInt(value);
    for (auto const& [name, field, omitted] : NUMBERS)
        if (is(key, name)) game.*field = number;
    if (is(key, L"current stone") && !value.empty()) {
        wchar_t const side = mylb::lowerCase(value.front());
        if (side == L'x' || side == L'o') game.m_side = side == L'x' ? STONE_X : STONE_O;
    }
    if (is(m_section, L"DATE")) {
        if (is(key, L"DAY")) game.m_day = number;
        if (is(key, L"MONTH")) game.m_month = number - 1;
        if (is(key, L"YEAR")) game.m_year = number;
        return;
    }
    for (auto const& [name, field] : TEXTS)
        if (is(key, name)) game.*field = value;
    if (is(key, L"NOTATION") && number >= 0 && number < notation_NONE)
        game.m_notation = storedNotation(MoveNotation(number));
}

std::wstring nativeText(GameInfo const& game) {
    std::wstring out = L"[GAME]\n";
    auto const line = [&](std::wstring const& key, std::wstring const& value) {
        out += key + L'=' + value + L'\n';
    };
    for (auto const& [name, field, omitted] : NUMBERS) {
        if (game.*field != omitted) line(name, mylb::intToText(game.*field));
        if (field != &GameInfo::m_gameCode) continue;
        if (BaseGame const* const known = XBase::me()->getGame(GAME_CODE(game.m_gameCode)))
            line(L"NAME", known->m_displayName);
    }
    line(L"NOTATION", mylb::intToText(game.m_notation));
    if (game.m_side == STONE_X || game.m_side == STONE_O)
        line(L"current stone", game.m_side == STONE_X ? L"x" : L"o");
    for (auto const& [name, field] : TEXTS)
        if (!(game.*field).empty()) line(name, game.*field);
    if (game.m_year) {
        out += L"[DATE]\n";
        line(L"DAY", mylb::intToText(game.m_day));
        line(L"MONTH", mylb::intToText(game.m_month + 1));
        line(L"YEAR", mylb::intToText(game.m_year));
    }
    if (!game.m_event.empty()) out += L"[COMMENT]\n" + game.m_event + L'\n';
    return out + L"[MOVE]\n" + game.m_moves + L'\n';
}

} // namespace nuvik
