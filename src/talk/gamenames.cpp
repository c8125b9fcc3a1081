#include "talk/gamenames.h"

#include "core/play/xbase.h"
#include "talk/places.h"
#include "talk/spelling.h"

#include <QRegularExpression>

#include <algorithm>
#include <set>

namespace chat {

namespace {

// "Go" is the game in "the rules of go", but not in "where can I go" or "how to go back".
bool isVerb(Keys const& sentence, Keys::const_iterator word) {
    static std::set<std::wstring> const BEFORE_GAME{
        L"about", L"at",      L"does",    L"for", L"have", L"in",   L"is",  L"invented",
        L"know",  L"like",    L"explain", L"of",  L"play", L"win",  L"was", L"did",
        L"learn", L"similar", L"with",    L"try", L"as",   L"than", L"got", L"include"};
    if (*word != L"go") return false;
    static std::set<std::wstring> const BEHIND_GAME{L"board",  L"boards", L"stone",
                                                    L"stones", L"rules",  L"player"};
    if (word + 1 != sentence.end() && BEHIND_GAME.contains(word[1])) return false;
    if (sentence.size() == 1) return XBase::me()->m_pGame->m_isPuzzle; // somebody is waiting
    if (word == sentence.begin()) return true;
    if (sentence[0] == L"who" && word[-1] == L"is") return true; // "who's go"
    if (sentence[0] == L"is" && (word[-1] == L"this" || word[-1] == L"just")) return false;
    bool const comparesTwo =
        std::ranges::count(sentence, L"between") || std::ranges::count(sentence, L"same");
    bool const isInPair = word[-1] == L"and" || (word + 1 != sentence.end() && word[1] == L"and");
    if (isInPair && comparesTwo) return false;
    if (word - 1 != sentence.begin() && word[-1] == L"me" && word[-2] == L"give") return false;
    return !BEFORE_GAME.contains(word[-1]);
}

// "Sudokus" are Sudoku, but "Checkers" is no plural. What seems a slip in a short name is another word.
bool isWordOfName(std::wstring const& typed, std::wstring const& word) {
    constexpr size_t SHORTEST_WITH_SLIP = 6;
    return typed == word || singularOf(typed) == word ||
           (word.size() >= SHORTEST_WITH_SLIP && isSlipOf(typed, word));
}

struct Mention {
    BaseGame* game = nullptr;
    size_t begin = 0, words = 0;
};

// Of two names of one length, not that of the game `left`: "enough checkers, chess!"
Mention longestMention(MyWord const& words, Keys const& sentence, BaseGame const* left = nullptr) {
    Mention best;
    for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        std::vector<std::wstring> names = game->m_aliases;
        names.push_back(game->m_displayName);
        for (std::wstring const& name : names) {
            Keys const keys = keysOf(words.wordsOf(name));
            auto const found = std::ranges::search(sentence, keys, isWordOfName);
            bool const isNearer =
                found.size() > best.words || (found.size() == best.words && best.game && best.game == left);
            if (isNearer && !isVerb(sentence, found.begin()))
                best = {game, size_t(found.begin() - sentence.begin()), found.size()};
        }
    }
    return best;
}

} // namespace

BaseGame* gameCalled(MyWord const& words, std::wstring const& name) {
    bool const isWish = name == L"go" && XBase::me()->m_pGame->m_isPuzzle;
    if (BaseGame* const game = isWish ? nullptr : XBase::me()->getGameForName(name)) return game;
    if (name.ends_with(L'?')) return nullptr;
    Keys const keys = keysOf(words.wordsOf(name));
    Mention const mention = longestMention(words, keys);
    return mention.words == keys.size() ? mention.game : nullptr;
}

// "I'm bored with chess, give me a sudoku"
BaseGame* gameNamedIn(MyWord const& words, std::wstring const& sentence) {
    static QRegularExpression const left(
        R"(\b(bored (with|of)|tired of|enough|quit|forget|no more|instead of) \w+)",
        QRegularExpression::CaseInsensitiveOption);
    auto const mentioned = [&](QString const& text) {
        return longestMention(words, keysOf(words.wordsOf(text.toStdWString())), XBase::me()->m_pGame).game;
    };
    QString const typed = QString::fromStdWString(sentence);
    BaseGame* const other = mentioned(QString(typed).remove(left));
    return other ? other : mentioned(typed);
}

BaseGame* gameAlludedTo(std::wstring const& sentence) {
    static std::pair<QRegularExpression, std::wstring> const ALLUSIONS[]{
        {QRegularExpression(
             R"(\b(carlsen|kasparov|karpov|fischer|gukesh|grandmasters?|stockfish|deep blue|elo|)"
             R"(beth harmon|netflix|queen\W?s gambit|sicilian|l[eé]gal\W?s? trap|64 squares|russians)\b)"),
         L"Chess"},
        {QRegularExpression(R"(\b(alpha ?go|lee sedol|kata ?go|hikaru)\b)"), L"Go"}};
    QString const typed = QString::fromStdWString(sentence).toLower();
    for (auto const& [words, game] : ALLUSIONS)
        if (typed.contains(words)) return XBase::me()->getGameForName(game);
    return nullptr;
}

BaseGame* kindNamedIn(MyWord const& words, std::wstring const& sentence) {
    std::wstring const& name = XBase::me()->m_pGame->m_displayName;
    std::wstring const family = name.substr(name.rfind(L' ') + 1);
    for (std::wstring const& word : keysOf(words.wordsOf(sentence)))
        if (BaseGame* const game = XBase::me()->getGameForName(word + L' ' + family)) return game;
    return nullptr;
}

Saying sayingOf(MyWord const& words, std::wstring const& sentence, Texts places) {
    Saying saying{keysOf(words.wordsOf(sentence)), std::move(places)};
    Mention const mention = longestMention(words, saying.words);
    if (!mention.game) return saying;
    bool const isOnBoard = mention.game == XBase::me()->m_pGame;
    if (!isOnBoard) saying.places = placesOf(*mention.game); // it is about that one
    saying.places.push_back(isOnBoard ? L"this game" : L"another game");
    auto const name = saying.words.begin() + mention.begin;
    *name = L"game";
    saying.words.erase(name + 1, name + mention.words);
    return saying;
}

} // namespace chat
