#include "core/files/nativefile.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/files/replay.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <climits>

namespace nuvik {

namespace {

constexpr int ALWAYS = INT_MIN;
constexpr int NOT_GIVEN = INT_MIN;

// A key of the section GAME; one without a field is read and written by code of its own.
struct Key {
    wchar_t const* name;
    int GameInfo::*number = nullptr;
    int omitted = 0; // not written when the number has this value
    std::wstring GameInfo::*text = nullptr;
};
constexpr Key textKey(wchar_t const* name, std::wstring GameInfo::*field) {
    return {name, nullptr, 0, field};
}

// In the order in which they are written.
constexpr Key KEYS[] = {
    {L"TYPE", &GameInfo::m_gameCode, ALWAYS},
    {L"NAME"},
    {L"BOARDSHAPE", &GameInfo::m_shape, ALWAYS},
    {L"ROWS", &GameInfo::m_rows},
    {L"COLS", &GameInfo::m_cols},
    {L"NOTATION"},
    textKey(L"NAME_X", &GameInfo::m_nameX),
    textKey(L"NAME_O", &GameInfo::m_nameO),
    {L"Result", &GameInfo::m_result, ALWAYS},
    textKey(L"Reason", &GameInfo::m_reason),
    {L"EndIsDue", &GameInfo::m_isEndDue},
    {L"LevelX", &GameInfo::m_levelX},
    {L"LevelO", &GameInfo::m_levelO},
    {L"GameSubType", &GameInfo::m_subType, ALWAYS},
    {L"BLOCKS", &GameInfo::m_blocks},
    {L"BLOCK_VAR", &GameInfo::m_blockVar},
    {L"current stone"},
    textKey(L"FEN", &GameInfo::m_fen),
    textKey(L"BOARD", &GameInfo::m_board),
    {L"ShownMove", &GameInfo::m_shownMove, -1},
    {L"Opening", &GameInfo::m_openingIndex, -1},
    textKey(L"GameSetup", &GameInfo::m_gameSetup),
};

bool is(std::wstring const& name, wchar_t const* other) { return mylb::cmpi(name, other) == 0; }

// Empty: the key isn't written.
std::wstring valueOf(Key const& key, GameInfo const& game) {
    if (key.text) return game.*key.text;
    if (key.number) return game.*key.number == key.omitted ? L"" : mylb::intToText(game.*key.number);
    if (is(key.name, L"NOTATION")) return mylb::intToText(game.m_notation);
    if (is(key.name, L"current stone"))
        return game.m_side == STONE_X ? L"x" : game.m_side == STONE_O ? L"o" : L"";
    BaseGame const* const known = XBase::me()->getGame(GAME_CODE(game.m_gameCode));
    return known ? known->m_displayName : L"";
}

} // namespace

void NativeReader::read(mylb::TextLines& lines) {
    for (std::wstring text; lines.next(text); m_place = {lines.position()}) {
        ++m_line;
        if (!readLine(text)) break;
    }
    for (GameInfo& record : m_file.games) {
        if (record.m_subType != NOT_GIVEN) continue;
        std::wstring error; // told when the game is opened
        BaseGame const* const game = gameFor(record, error);
        record.m_subType = game ? game->chosenSubCode() : 0;
    }
}

void NativeReader::beginGame() {
    GameInfo& game = m_file.games.emplace_back();
    game.m_startLine = m_line;
    game.m_begin = m_place;
    game.m_subType = NOT_GIVEN;
    game.m_gameCode = XBase::me()->m_pGame->m_gameCode; // unless the file names another
}

// At the header of the next one.
void NativeReader::endGame() {
    if (m_file.games.empty()) return;
    m_file.games.back().m_end = m_place;
    m_afterGame();
}

bool NativeReader::readLine(std::wstring const& text) {
    std::wstring const line = mylb::trim(text);
    if (line.empty() || line.front() == L'#') return true;
    bool const isHeader = line.front() == L'[' && line.size() > 1;
    auto const fail = [&] {
        m_file.error = L"Line : " + std::to_wstring(m_line) + L" Invalid format";
        // Only whole games can be played; a broken header behind one is that of the next.
        bool const isWhole = isHeader && (is(m_section, L"MOVE") || is(line.substr(1), L"GAME"));
        if (isWhole) endGame();
        if (!isWhole && !m_file.games.empty()) m_file.games.pop_back();
        return false;
    };
    if (isHeader) {
        if (line.back() != L']') return fail();
        m_section = mylb::trim(line.substr(1, line.size() - 2));
        if (!is(m_section, L"GAME")) return true;
        endGame();
        beginGame();
        return true;
    }
    if (m_file.games.empty()) return fail();
    GameInfo& game = m_file.games.back();
    if (is(m_section, L"COMMENT")) {
        game.m_event += line;
    } else if (is(m_section, L"MOVE")) {
        game.m_moves += line;
    } else {
        size_t const equals = line.find(L'=');
        if (equals == line.npos) return fail();
        readValue(mylb::trim(line.substr(0, equals)), mylb::trim(line.substr(equals + 1)));
    }
    return true;
}

void NativeReader::readValue(std::wstring const& key, std::wstring const& value) {
    GameInfo& game = m_file.games.back();
    int const number = mylb::toInt(value);
    Key const* const known = std::ranges::find_if(KEYS, [&](Key const& k) { return is(key, k.name); });
    if (known != std::end(KEYS) && known->number) game.*known->number = number;
    if (is(key, L"current stone") && !value.empty()) {
        wchar_t const side = mylb::lowerCase(value.front());
        if (side == L'x' || side == L'o') game.m_side = side == L'x' ? STONE_X : STONE_O;
    }
    if (is(m_section, L"DATE")) {
        if (is(key, L"DAY")) game.m_day = number;
        if (is(key, L"MONTH")) game.setMonth(number);
        if (is(key, L"YEAR")) game.m_year = number;
        return;
    }
    if (known != std::end(KEYS) && known->text) game.*known->text = value;
    if (is(key, L"NOTATION") && number >= 0 && number < notation_NONE)
        game.m_notation = storedNotation(MoveNotation(number));
}

bool isNative(mylb::TextLines& lines) {
    std::wstring line;
    while (lines.next(line) && mylb::trim(line).empty()) {
    }
    return is(mylb::trim(line), L"[GAME]");
}

std::wstring nativeText(GameInfo const& game) {
    std::wstring out = L"[GAME]\n";
    auto const line = [&](std::wstring const& key, std::wstring const& value) {
        out += key + L'=' + value + L'\n';
    };
    for (Key const& key : KEYS)
        if (std::wstring const value = valueOf(key, game); !value.empty()) line(key.name, value);
    if (game.m_year) {
        out += L"[DATE]\n";
        line(L"DAY", mylb::intToText(game.m_day));
        line(L"MONTH", mylb::intToText(game.m_month + 1));
        line(L"YEAR", mylb::intToText(game.m_year));
    }
    if (!game.m_event.empty()) {
        bool const isMistakable = game.m_event.front() == L'[' || game.m_event.front() == L'#';
        out += std::wstring(L"[COMMENT]\n") + (isMistakable ? L"\"" : L"") + game.m_event + L'\n';
    }
    return out + L"[MOVE]\n" + game.m_moves + L'\n';
}

} // namespace nuvik
