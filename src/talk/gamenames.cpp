#include "talk/gamenames.h"

#include "core/play/xbase.h"

#include <algorithm>
#include <set>

namespace chat {

// "Go" is the game in "the rules of go", but not in "where can I go" or "how to go back".
static bool isVerb(Keys const& sentence, Keys::const_iterator word) {
    static std::set<std::wstring> const BEFORE_GAME{L"about", L"does",  L"for", L"have", L"in",  L"is",
                                                    L"know",  L"learn", L"of",  L"play", L"try", L"win"};
    if (*word != L"go") return false;
    return word == sentence.begin() ? sentence.size() > 1 : !BEFORE_GAME.contains(word[-1]);
}

NamedGame gameNamedIn(MyWord const& words, std::wstring const& sentence) {
    Keys const typed = keysOf(words.wordsOf(sentence));
    NamedGame best{nullptr, typed};
    for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        std::vector<std::wstring> names = game->m_aliases;
        names.push_back(game->m_displayName);
        for (std::wstring const& name : names) {
            Keys const keys = keysOf(words.wordsOf(name));
            auto const found = std::ranges::search(typed, keys);
            if (typed.size() - found.size() >= best.rest.size() || isVerb(typed, found.begin())) continue;
            best = {game, Keys(typed.begin(), found.begin())};
            best.rest.insert(best.rest.end(), found.end(), typed.end());
        }
    }
    return best;
}

} // namespace chat
