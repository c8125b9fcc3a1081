#include "core/files/tagfile.h"

#include "base/date.h"
#include "base/logger.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/game/sidenames.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <string_view>

namespace nuvik {

namespace {

constexpr int UNKNOWN_GAME = -2; // -1 is pdn_NONE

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
    {L"1-0", result_X_WON}, {L"0-1", result_O_WON}, {L"1/2-1/2", result_DRAW},
    {L"*", result_NONE},    {L"2-0", result_X_WON}, {L"0-2", result_O_WON},
    {L"1-1", result_DRAW},  {L"1/2", result_DRAW},  {L"½-½", result_DRAW},
};

Result const* findResult(std::wstring_view text) {
    Result const* const found = std::ranges::find(RESULTS, text, &Result::text);
    return found == std::end(RESULTS) ? nullptr : found;
}

// As other programs call the chess that is played here.
bool isUsualChess(std::wstring const& variant) {
    constexpr std::wstring_view NAMES[] = {L"",      L"standard",      L"normal",
                                           L"chess", L"from position", L"chess960"};
    return std::ranges::count(NAMES, mylb::lowerCase(variant)) > 0;
}

bool logsMoves() { return mylb::Logger::me().m_level > 1; }

// Other programs know none of the variants of draughts.
int subCodeOf(BaseGame const& game) {
    bool const isDraughts = game.m_inPdnList || game.m_sideNaming == pieces_DRAUGHTS;
    return isDraughts ? 0 : game.chosenSubCode();
}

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

void TagReader::read(mylb::TextLines& lines) {
    scan(lines);
    endGame();
}

void TagReader::onTag(std::wstring const& name, std::wstring const& value, bool afterBlank) {
    if (!m_open || afterBlank || m_hasWords) {
        m_game.m_end = m_tagPlace;
        endGame();
        m_open = true;
        m_game.m_begin = m_tagPlace;
        m_game.m_startLine = m_line;
    }
    if (value != L"?") m_tags[name] = value; // else it isn't known
}

void TagReader::onWord(std::wstring_view word) {
    if (word.front() == L'$') return;
    if (!m_open) return onError(m_line);
    if (logsMoves()) (m_loggedWords += word) += L' ';
    Result const* const result = findResult(word);
    bool const bothLost = word == L"0-0" && m_file.type == file_PDN; // in chess it is castling
    if (result && result->result != result_NONE) m_game.m_result = result->result;
    if (!result && !bothLost) m_moves.add(word);
    m_hasWords = m_hasWords || result || !m_moves.empty();
}

void TagReader::onComment(std::wstring const& text) {
    if (m_open) m_moves.addComment(text);
}

void TagReader::endGame() {
    if (BaseGame const* const game = m_open ? gameOfFile() : nullptr) {
        readTags(*game);
        readMoves();
        m_file.games.push_back(std::move(m_game));
        m_afterGame();
    }
    m_open = m_hasWords = false;
    m_game = {};
    m_tags.clear();
    m_moves.clear();
    m_loggedWords.clear();
}

void TagReader::readMoves() {
    int const count = m_moves.writeTo(m_game);
    if (!m_game.m_plyCount) m_game.m_plyCount = count;
    if (!logsMoves()) return;
    mylb::Logger::me().println(L"Start>", m_loggedWords).println(L"End:", m_game.m_moves);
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
    bool const isPlayedHere = game.m_gameCode != game_CHESS || isUsualChess(value(L"variant"));
    m_game.m_gameCode = isPlayedHere ? game.m_gameCode : UNKNOWN_GAME;
    m_game.m_subType = subCodeOf(game);
    for (auto const& [name, field] : TEXT_TAGS) m_game.*field = value(name);

    std::wstring const first = mylb::lowerCase(nameInTexts(game, STONE_X)),
                       second = mylb::lowerCase(nameInTexts(game, STONE_O));
    m_game.m_nameX = value(first.c_str());
    m_game.m_nameO = value(second.c_str());
    auto const rating = [&](std::wstring const& side) {
        constexpr int HIGHEST = 9999; // any other number counts as not given
        int sum = 0;
        for (wchar_t const* const kind : {L"elo", L"grade"})
            if (int const number = numberValue((side + kind).c_str()); number > 0 && number <= HIGHEST)
                sum += number;
        return sum;
    };
    m_game.m_levelX = rating(first);
    m_game.m_levelO = rating(second);

    if (std::wstring const date = value(L"date"); !date.empty()) {
        auto const [year, month, day] = mylb::yearMonthDay(date);
        m_game.m_year = year;
        m_game.setMonth(month);
        m_game.m_day = day;
        bool const hasMonth = month == m_game.m_month + 1;
        m_game.m_date = mylb::intToText(year) + L'.' + mylb::intToText(hasMonth ? month : 0) + L'.' +
                        mylb::intToText(day);
    }
    Result const* const result = findResult(value(L"result"));
    if (m_game.m_result == result_NONE && result) m_game.m_result = result->result;
    m_game.m_plyCount = numberValue(L"plycount");
}

int findGameType(mylb::TextLines& lines) {
    struct Finder : TagScanner {
        void onTag(std::wstring const& name, std::wstring const& value, bool) override {
            if (!type && name == L"gametype") type = mylb::toInt(value);
        }
        int type = 0;
    } finder;
    finder.scan(lines);
    return finder.type;
}

} // namespace nuvik
