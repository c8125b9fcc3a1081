#include "engines/driver.h"

#include "base/messages.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/game/basegame.h"

#include <algorithm>
#include <cctype>

namespace engines {

namespace {

constexpr size_t LONGEST_ABOUT = 1 << 16, LONGEST_QUOTE = 100;

std::string spellAsGame(BaseGame const& game, XMoveH const& move) {
    std::string text;
    game.moveToSetPos(text, move);
    return text;
}

constexpr Protocol PROTOCOLS[] = {
    {L"uci", makeUciDriver, spellAsGame, "stop\n", "quit\n"},
    {L"nuvikgi", makeOwnDriver, spellAsGame, "stop\n", "quit\n"},
    {L"usi", makeUsiDriver, spellAsGame, "stop\n", "quit\n", true, true},
    {L"ucci", makeUcciDriver, spellAsGame, "stop\n", "quit\n"},
    {L"go", makeGoDriver, spellAsGame, "", "quit\n", true, true},
    {L"winBoard", makeWinBoardDriver, spellAsGame, "?\n", "quit\n"},
    {L"bonanza", makeBonanzaDriver, spellForBonanza, "s\n", "quit\n"},
    {L"gomokucap", makeGomokucapDriver, spellForGomokucap, "", "END\r\n", false, true},
    {L"yixin", makeGomokucapDriver, spellForGomokucap, "", "END\r\n", false, true}};

} // namespace

Protocol const& protocolOf(ExternalEngine const& engine) {
    auto const found = std::ranges::find(PROTOCOLS, engine.m_protocol, &Protocol::name);
    return found == std::end(PROTOCOLS) ? PROTOCOLS[0] : *found;
}

void Driver::addToAbout(std::string_view line) {
    if (m_about.size() < LONGEST_ABOUT) m_about.append(line) += '\n';
}

Driver::Step Driver::answer(std::string_view text) {
    m_answer.text = text;
    m_answer.resigns = isSameWord(text, "resign");
    return DONE;
}

Driver::Step Driver::fail(wchar_t const* textKey, std::string_view enginesWords) {
    m_answer.failure = mylb::fillParts(mylb::getText(textKey), {quoted(enginesWords)});
    return DONE;
}

std::string withHorses(std::string fen) {
    constexpr std::string_view MADE_FOR_IT = "nNbB", OF_MANY = "hHeE";
    for (size_t i = 0; i < std::min(fen.find(' '), fen.size()); ++i)
        if (size_t const letter = MADE_FOR_IT.find(fen[i]); letter != MADE_FOR_IT.npos)
            fen[i] = OF_MANY[letter];
    return fen;
}

std::string_view takeWord(std::string_view& text) {
    auto const skipBlanks = [&] { text.remove_prefix(std::min(text.find_first_not_of(" \t"), text.size())); };
    skipBlanks();
    std::string_view const word = text.substr(0, text.find_first_of(" \t"));
    text.remove_prefix(word.size());
    skipBlanks();
    return word;
}

int toNumber(std::string_view word) { return mylb::toInt(std::wstring(word.begin(), word.end())); }

bool isSameWord(std::string_view a, std::string_view b) {
    auto const lower = [](unsigned char c) { return std::tolower(c); };
    return std::ranges::equal(a, b, {}, lower, lower);
}

std::wstring quoted(std::string_view words) {
    std::wstring text = mylb::stdStringToUnicodeString(words.substr(0, LONGEST_QUOTE));
    std::ranges::replace_if(
        text, [](wchar_t c) { return c < L' '; }, L' ');
    return L'"' + text + (words.size() > LONGEST_QUOTE ? L"\u2026\"" : L"\"");
}

} // namespace engines
