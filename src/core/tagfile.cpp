#include "core/tagfile.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/xbase.h"

#include <algorithm>

namespace nuvik {

namespace {

std::map<std::wstring, std::wstring GameInfo::*> const TEXT_TAGS{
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

std::map<std::wstring, int> const RESULTS{
    {L"1-0", result_X_WON}, {L"0-1", result_O_WON}, {L"1/2-1/2", result_DRAW}, {L"*", result_NONE},
    {L"2-0", result_X_WON}, {L"0-2", result_O_WON}, {L"1-1", result_DRAW},
};

bool isDigit(wchar_t c) { return c >= L'0' && c <= L'9'; }

// "20,W,10,10,N2,0" or a game's name; the size is part of it.
BaseGame* gameOfType(std::wstring const& value, GameInfo& info) {
    std::vector<std::wstring> const parts = mylb::splitByWords(value, L",");
    if (parts.empty()) return nullptr;
    if (parts.size() > 3) {
        info.m_cols = mylb::toInt(parts[2]);
        info.m_rows = mylb::toInt(parts[3]);
    }
    int const type = mylb::toInt(parts[0]);
    if (!type) return XBase::me()->getGameForName(mylb::trim(parts[0]));
    BaseGame* const game = XBase::me()->getGame(PDN_GAME_TYPE(type));
    return game ? game : XBase::me()->getGame(GAME_CODE(type));
}

} // namespace

void TagReader::line(std::wstring const& text, int number) {
    m_line = number;
    std::wstring const line = mylb::trim(text);
    bool const isTag = m_state == State::moves && m_token.empty() && line.size() > 1 && line.front() == L'[';
    if (line.empty()) {
        m_blank = true;
    } else if (isTag) {
        if (m_blank || !m_moves.empty()) endGame();
        m_open = true;
        m_blank = false;
        tag(line, number);
    } else if (m_state == State::moves && (line.front() == L'#' || line.front() == L'%')) {
        m_blank = true;
    } else {
        if (!m_open) m_game.m_startLine = number;
        m_open = true;
        m_blank = false;
        scan(line + L'\n');
    }
}

void TagReader::tag(std::wstring const& line, int number) {
    if (m_tags.empty()) m_game.m_startLine = number;
    size_t const end = line.rfind(L']');
    std::wstring const text = mylb::trim(line.substr(1, end == line.npos ? line.npos : end - 1));
    size_t const space = std::min(text.find_first_of(L" \t"), text.size());
    std::wstring value = mylb::trim(text.substr(space));
    if (!value.empty() && value.front() == L'"') {
        value.erase(0, 1);
        if (size_t const quote = value.rfind(L'"'); quote != value.npos) value.erase(quote);
        value = mylb::searchAndReplace(value, L"\\\"", L"\"");
    }
    if (end == line.npos || space == text.size()) {
        m_file.error = L"Line : " + std::to_wstring(number) + L" Invalid format";
        return;
    }
    m_tags[mylb::lowerCase(text.substr(0, space))] = value;
}

void TagReader::scan(std::wstring const& text) {
    for (size_t i = 0; i < text.size(); ++i) {
        wchar_t const c = text[i];
        if (m_state == State::comment) {
            if (c == L'}')
                endComment();
            else
                m_comment += c == L'\n' ? L' ' : c;
        } else if (c == L'{') {
            endToken();
            m_state = State::comment;
        } else if (c == L';') {
            endToken();
            m_comment = text.substr(i + 1, text.size() - i - 2);
            endComment();
            break;
        } else if (c == L'(') {
            endToken();
            ++m_depth;
        } else if (c == L')') {
            if (m_depth) --m_depth;
        } else if (m_depth) {
            continue;
        } else if (mylb::isSpace(c)) {
            endToken();
        } else {
            m_token += c;
        }
    }
}

void TagReader::endComment() {
    m_state = State::moves;
    std::wstring const text = mylb::trim(std::exchange(m_comment, {}));
    if (m_depth || text.empty()) return;
    std::wstring& comment = m_game.m_moveComments[std::max(int(m_moves.size()) - 1, 0)];
    comment += comment.empty() ? text : L' ' + text;
}

// A move without its number and its marks; a result; a glyph.
void TagReader::endToken() {
    std::wstring token = std::exchange(m_token, {});
    if (token.empty() || token.front() == L'$') return;
    if (auto const result = RESULTS.find(token); result != RESULTS.end()) {
        if (token != L"*") m_game.m_result = result->second;
        return;
    }
    size_t const number = std::find_if_not(token.begin(), token.end(), isDigit) - token.begin();
    if (number < token.size() && token[number] == L'.') token.erase(0, token.find_first_not_of(L'.', number));
    mylb::trimRight(token, L"!?");
    if (token.find_first_not_of(L"!?") != token.npos) m_moves.push_back(token);
}

void TagReader::endGame() {
    endToken();
    m_state = State::moves;
    m_depth = 0;
    if (m_open) {
        GameInfo& info = m_game;
        auto const value = [&](wchar_t const* name) {
            auto const found = m_tags.find(name);
            return found == m_tags.end() ? std::wstring() : found->second;
        };
        XBase const& base = *XBase::me();
        BaseGame* game = m_file.type == file_PGN   ? base.getGame(game_CHESS)
                         : m_file.type == file_PSN ? base.getGame(game_SHOGI)
                                                   : base.m_pGame;
        if (std::wstring const type = value(L"gametype"); !type.empty()) {
            game = gameOfType(type, info);
            if (!game && m_file.error.empty())
                m_file.error = L"Line : " + std::to_wstring(info.m_startLine) + L" Can find game " + type;
        }
        if (game) {
            info.m_gameCode = game->m_gameCode;
            info.m_subType = game->getSubCode();
            info.m_nameX = value(mylb::lowerCase(game->getStoneName(STONE_X)).c_str());
            info.m_nameO = value(mylb::lowerCase(game->getStoneName(STONE_O)).c_str());
        }
        for (auto const& [name, field] : TEXT_TAGS) info.*field = value(name.c_str());

        bool const whiteFirst = !game || game->getStoneName(STONE_X) != L"Black";
        int const white = mylb::toInt(value(L"whiteelo")), black = mylb::toInt(value(L"blackelo"));
        info.m_levelX = white || black ? (whiteFirst ? white : black) : mylb::toInt(value(L"sentegrade"));
        info.m_levelO = white || black ? (whiteFirst ? black : white) : mylb::toInt(value(L"gotegrade"));
        if (std::wstring const date = value(L"date"); !date.empty()) {
            std::vector<std::wstring> parts = mylb::splitByWords(date, L".");
            parts.resize(3);
            info.m_year = mylb::toInt(parts[0]);
            info.m_month = std::clamp(mylb::toInt(parts[1]) - 1, 0, 11);
            info.m_day = mylb::toInt(parts[2]);
            info.m_date = mylb::intToText(info.m_year) + L'.' + mylb::intToText(mylb::toInt(parts[1])) +
                          L'.' + mylb::intToText(info.m_day);
        }
        if (auto const result = RESULTS.find(value(L"result"));
            info.m_result == result_NONE && result != RESULTS.end())
            info.m_result = result->second;
        info.m_plyCount = mylb::toInt(value(L"plycount"));
        if (!info.m_plyCount) info.m_plyCount = int(m_moves.size());
        for (std::wstring const& move : m_moves) info.m_moves += (info.m_moves.empty() ? L"" : L",") + move;
        if (game) m_file.games.push_back(std::move(info));
    }
    m_game = {};
    m_tags.clear();
    m_moves.clear();
    m_comment.clear();
    m_open = false;
}

void TagReader::end() { endGame(); }

} // namespace nuvik
