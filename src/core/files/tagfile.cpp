#include "core/files/tagfile.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <string_view>

namespace nuvik {

namespace {

struct TextTag {
    wchar_t const* name;
    std::wstring GameInfo::*field;
};
constexpr TextTag TEXT_TAGS[] = {
    {L"event", &GameInfo::m_event},
    {L"site", &GameInfo::m_site},
    {L"round", &GameInfo::m_round},
    {L"eco", &GameInfo::m_eco},
    {L"eventcountry", &GameInfo::m_eventCountry},
    {L"eventdate", &GameInfo::m_date},
    {L"eventtype", &GameInfo::m_eventType},
    {L"eventrounds", &GameInfo::m_eventRounds},
    {L"source", &GameInfo::m_source},
    {L"sourcedate", &GameInfo::m_sourceDate},
    {L"blackteam", &GameInfo::m_blackTeam},
    {L"whiteteam", &GameInfo::m_whiteTeam},
    {L"blackteamcountry", &GameInfo::m_blackTeamCountry},
    {L"whiteteamcountry", &GameInfo::m_whiteTeamCountry},
    {L"fen", &GameInfo::m_fen},
};

// Those of draughts give two points for a won game.
struct Result {
    std::wstring_view text;
    int result;
};
constexpr Result RESULTS[] = {
    {L"1-0", result_X_WON}, {L"0-1", result_O_WON}, {L"1/2-1/2", result_DRAW}, {L"*", result_NONE},
    {L"2-0", result_X_WON}, {L"0-2", result_O_WON}, {L"1-1", result_DRAW},     {L"1/2", result_DRAW},
};

Result const* findResult(std::wstring_view text) {
    Result const* const found = std::ranges::find(RESULTS, text, &Result::text);
    return found == std::end(RESULTS) ? nullptr : found;
}

bool isDigit(wchar_t c) { return c >= L'0' && c <= L'9'; }

// "20,W,10,10,N2,0" or a game's name; the size is part of it.
BaseGame* gameOfType(std::wstring const& value, FILE_GAME_TYPE file, GameInfo& info) {
    constexpr int FRISIAN = 40; // isn't played here, and other files know another game by that number
    std::vector<std::wstring> const parts = mylb::splitByWords(value, L",");
    if (parts.size() > 3) {
        info.m_cols = mylb::toInt(parts[2]);
        info.m_rows = mylb::toInt(parts[3]);
    }
    XBase const& base = *XBase::me();
    int const type = mylb::toInt(parts[0]);
    if (!type) return base.getGameForName(mylb::trim(parts[0]));
    if (file != file_PDN) return base.getGame(GAME_CODE(type));
    BaseGame* const game = base.getGame(PDN_GAME_TYPE(type));
    return game || type == FRISIAN ? game : base.getGame(GAME_CODE(type));
}

} // namespace

// Only the first is told: the others may follow from it.
void TagReader::fail(int line, std::wstring const& what) {
    if (m_file.error.empty()) m_file.error = L"Line : " + std::to_wstring(line) + L' ' + what;
}

void TagReader::line(std::wstring const& text, int number) {
    m_line = number;
    std::wstring const line = mylb::trim(text);
    if (line.empty()) {
        m_blank = true;
    } else if (m_commentStart) {
        scan(line + L'\n');
    } else if (line.front() == L'[' && line.size() > 1) {
        if (!m_open || m_blank || m_moveCount) beginGame();
        m_blank = false;
        tag(line);
    } else if (line.front() == L'#' || line.front() == L'%') {
        m_blank = true;
    } else {
        m_blank = false;
        scan(line + L'\n');
    }
}

void TagReader::end() {
    endGame();
    if (m_commentStart) fail(m_commentStart, L"Invalid format");
}

void TagReader::tag(std::wstring const& line) {
    size_t const end = line.rfind(L']');
    std::wstring const text = mylb::trim(line.substr(1, end == line.npos ? line.npos : end - 1));
    size_t const space = text.find_first_of(L" \t");
    if (end == line.npos || space == text.npos) return fail(m_line, L"Invalid format");

    std::wstring value = mylb::trim(text.substr(space));
    if (value.front() == L'"') {
        value.erase(0, 1);
        if (size_t const quote = value.rfind(L'"'); quote != value.npos) value.erase(quote);
        value = mylb::searchAndReplace(value, L"\\\"", L"\"");
    }
    if (value != L"?") m_tags[mylb::lowerCase(text.substr(0, space))] = value; // else it isn't known
}

void TagReader::scan(std::wstring const& text) {
    for (size_t i = 0; i < text.size(); ++i) {
        wchar_t const c = text[i];
        if (m_commentStart) {
            if (c == L'}')
                endComment();
            else
                m_comment += c == L'\n' ? L' ' : c;
            continue;
        }
        if (mylb::isSpace(c) || std::wstring_view(L"{;()$").find(c) != std::wstring_view::npos) endToken();
        if (c == L'{') {
            m_commentStart = m_line;
        } else if (c == L';') { // up to the end of the line
            m_comment = text.substr(i + 1);
            return endComment();
        } else if (c == L'(') {
            ++m_depth;
        } else if (c == L')') {
            m_depth = std::max(m_depth - 1, 0);
        } else if (!mylb::isSpace(c) && !m_depth) {
            m_token += c;
        }
    }
}

void TagReader::endComment() {
    m_commentStart = 0;
    std::wstring const text = mylb::trim(std::exchange(m_comment, {}));
    if (!m_open || m_depth || text.empty()) return;
    std::wstring& comment = m_game.m_moveComments[std::max(m_moveCount - 1, 0)];
    comment += comment.empty() ? text : L' ' + text;
}

// A move with its number and its marks, or only one of these; a result; a glyph.
void TagReader::endToken() {
    std::wstring token = std::exchange(m_token, {});
    if (token.empty() || token.front() == L'$') return;
    if (!m_open) return fail(m_line, L"Invalid format");
    if (Result const* const result = findResult(token)) {
        if (result->result != result_NONE) m_game.m_result = result->result;
        return;
    }
    if (token == L"0-0" && m_file.type == file_PDN) return; // both lost; in chess it is castling
    size_t const digits = std::ranges::find_if_not(token, isDigit) - token.begin();
    if (digits == token.size()) return;
    if (token[digits] == L'.') token.erase(0, token.find_first_not_of(L'.', digits));
    mylb::trimRight(token, L"!?");
    if (token.ends_with(L"e.p.")) token.resize(token.size() - 4);
    // Every move but castling and a pass names a cell by a number; the rest are remarks such as "Resigns".
    bool const isNamed = token == L"--" || mylb::lowerCase(token).starts_with(L"o-o");
    if (!isNamed && std::ranges::none_of(token, isDigit)) return;
    if (m_moveCount++) m_game.m_moves += L',';
    m_game.m_moves += token;
}

void TagReader::beginGame() {
    endGame();
    m_open = true;
    m_game.m_startLine = m_line;
}

void TagReader::endGame() {
    endToken();
    if (BaseGame const* const game = m_open ? gameOfFile() : nullptr) {
        readTags(*game);
        m_file.games.push_back(std::move(m_game));
    }
    m_open = false;
    m_depth = m_moveCount = 0;
    m_game = {};
    m_tags.clear();
}

BaseGame* TagReader::gameOfFile() {
    XBase const& base = *XBase::me();
    if (std::wstring const type = value(L"gametype"); !type.empty()) {
        BaseGame* const game = gameOfType(type, m_file.type, m_game);
        if (!game) fail(int(m_game.m_startLine), L"Can find game " + type);
        return game;
    }
    return m_file.type == file_PGN   ? base.getGame(game_CHESS)
           : m_file.type == file_PSN ? base.getGame(game_SHOGI)
                                     : base.m_pGame;
}

std::wstring TagReader::value(wchar_t const* name) const {
    auto const found = m_tags.find(name);
    return found == m_tags.end() ? std::wstring() : found->second;
}

int TagReader::numberValue(wchar_t const* name) const { return mylb::toInt(value(name)); }

void TagReader::readTags(BaseGame const& game) {
    m_game.m_gameCode = game.m_gameCode;
    m_game.m_subType = game.getSubCode();
    for (auto const& [name, field] : TEXT_TAGS) m_game.*field = value(name);

    std::wstring const first = mylb::lowerCase(game.getStoneName(STONE_X)),
                       second = mylb::lowerCase(game.getStoneName(STONE_O));
    m_game.m_nameX = value(first.c_str());
    m_game.m_nameO = value(second.c_str());
    auto const rating = [&](std::wstring const& side) {
        return numberValue((side + L"elo").c_str()) + numberValue((side + L"grade").c_str());
    };
    m_game.m_levelX = rating(first);
    m_game.m_levelO = rating(second);

    if (std::wstring const date = value(L"date"); !date.empty()) {
        std::vector<std::wstring> parts = mylb::splitByWords(date, L".");
        parts.resize(3);
        int const month = mylb::toInt(parts[1]);
        m_game.m_year = mylb::toInt(parts[0]);
        m_game.m_month = std::clamp(month - 1, 0, 11);
        m_game.m_day = mylb::toInt(parts[2]);
        m_game.m_date = mylb::intToText(m_game.m_year) + L'.' + mylb::intToText(month) + L'.' +
                        mylb::intToText(m_game.m_day);
    }
    Result const* const result = findResult(value(L"result"));
    if (m_game.m_result == result_NONE && result) m_game.m_result = result->result;
    m_game.m_plyCount = numberValue(L"plycount");
    if (!m_game.m_plyCount) m_game.m_plyCount = m_moveCount;
}

} // namespace nuvik
