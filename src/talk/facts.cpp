#include "talk/facts.h"

#include "base/applbase.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "talk/aimlparser.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/gamenames.h"
#include "talk/levels.h"
#include "talk/namednumbers.h"
#include "talk/namedsides.h"
#include "talk/pages.h"
#include "talk/phrasing.h"
#include "talk/typedmove.h"

#include <QDateTime>
#include <QLocale>
#include <QRegularExpression>

#include <algorithm>
#include <array>
#include <map>

using mylb::intToText;
using std::wstring;

namespace chat {

namespace {

constexpr size_t GAMES_LISTED = 24, GAMES_OF_EACH_GROUP = 5;

wstring groupName(GameCategory const& group) { return mylb::getMessage(group.m_titleCode); }

wstring allGames(BaseGame const&) {
    wstring text = L"I know " + intToText(BaseGame::m_totalGames) + L" games and puzzles:";
    for (GameCategory const& group : XBase::me()->m_groups) {
        std::vector<wstring> names;
        for (BaseGame const* const game : group.m_games) names.push_back(game->m_displayName);
        if (!names.empty()) addLine(text, groupName(group) + L": " + listOf(names, GAMES_OF_EACH_GROUP));
    }
    return text;
}

wstring lastWord(wstring const& name) { return name.substr(name.rfind(L' ') + 1); }

// Those of its group, and those of the others that are named like it: "Checkers", "International Checkers".
wstring similarGames(BaseGame const& game) {
    wstring text;
    for (GameCategory const& group : XBase::me()->m_groups) {
        bool const isOwn = &group == &XBase::me()->m_groups[game.m_gameGroup];
        std::vector<wstring> names;
        for (BaseGame const* const other : group.m_games)
            if (other != &game && (isOwn || lastWord(other->m_displayName) == lastWord(game.m_displayName)))
                names.push_back(other->m_displayName);
        if (!names.empty()) addLine(text, inQuotes(groupName(group)) + L": " + listOf(names, GAMES_LISTED));
    }
    if (text.empty()) return game.m_displayName + L" is the only game of its kind here.";
    return L"Related to " + game.m_displayName + L" are, in the groups of the menu New Game:" + NEW_LINE +
           text;
}

wstring puzzles(BaseGame const&) {
    std::vector<wstring> names;
    for (BaseGame const* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames))
        if (game->m_isPuzzle) names.push_back(game->m_displayName);
    return L"My puzzles: " + listOf(names, GAMES_LISTED) + L".";
}

wstring firstSide(BaseGame const& game) {
    if (game.m_isPuzzle) return game.m_displayName + L" is for you alone.";
    return L"In " + game.m_displayName + L", " + game.getStoneName(STONE_X) + L" begins as a rule.";
}

wstring score(BaseGame const& game) {
    nuvik::GameSummary const sum = nuvik::getSummaryOfAllVariants(game);
    if (sum.nGames == 0) return L"My summary has no finished game of " + game.m_displayName + L" yet.";
    wstring const played = game.m_displayName + L", games finished: " + intToText(sum.nGames);
    if (game.m_isPuzzle) return played + L". Solved: " + intToText(sum.xWin) + L".";
    return played + L". Won by you or a partner: " + intToText(sum.mWin) + L". Won by me: " +
           intToText(sum.cWin) + L".";
}

wstring passage(BaseGame const& game, std::vector<wstring> const& words) {
    wstring const text = passageOn(game, words);
    return text.empty() ? L"I find nothing on that in the rules of " + game.m_displayName + L"." + NEW_LINE +
                              helpLink(game)
                        : text;
}

// A piece that the game on the board lacks is looked for in the games that are known for their pieces.
wstring piece(BaseGame const& game, std::vector<wstring> const& names) {
    XBase& base = *XBase::me();
    std::array<BaseGame const*, 4> const games{
        &game, base.getGameForName(L"Chess"), base.getGameForName(L"Shogi"), base.getGameForName(L"Xiangqi")};
    for (BaseGame const* const each : games) {
        for (wstring const& name : names) {
            wstring const text = passageOn(*each, {name});
            if (text.empty()) continue;
            return each == &game
                       ? text
                       : L"The rules of " + game.m_displayName + L" name no such piece." + NEW_LINE + text;
        }
    }
    return passage(game, names);
}

// Where the rules don't say what becomes of a side without a move.
wstring withoutMove(BaseGame const& game) {
    if (game.m_isPuzzle) return L"\"undo\" takes moves back, and \"restart\" begins again.";
    if (game.m_moveKind != kind_MOVE)
        return L"There is a move as long as a cell is free. A full board ends the game.";
    wstring const outcome = game.m_noMoveCode == move_LOSE  ? L" has lost."
                            : game.m_noMoveCode == move_WIN ? L" has won."
                                                            : L" draws.";
    return L"In " + game.m_displayName + L", a side that can't move" + outcome;
}

// Of the game on the board from the one that is named.
wstring difference(BaseGame const& named) {
    BaseGame const& game = *XBase::me()->m_pGame;
    wstring text = beginningOf(game, game.m_goalKey) + NEW_LINE + beginningOf(game, game.m_rulesKey);
    if (&named != &game) addLine(text, beginningOf(named, named.m_rulesKey));
    return text;
}

// "How do I play this? I only know chess", "do kings move like in chess". But two games are compared by how
// they are played.
bool isAboutBoard(wstring const& name, wstring const& question) {
    static QRegularExpression const here(R"(\b(this|here|(like|as) (in|at|with)|(same|unlike) (as|in))\b)",
                                         QRegularExpression::CaseInsensitiveOption);
    int const group = XBase::me()->m_pGame->m_gameGroup;
    bool const hasRows = group == group_FOUR_IN_ROW || group == group_FIVE_IN_ROW;
    QString const typed = QString::fromStdWString(question);
    bool const isAboutRow = hasRows && typed.contains("in a row", Qt::CaseInsensitive); // there it is no name
    return name != L"difference" && name != L"moving" && (isAboutRow || typed.contains(here));
}

using Fact = wstring (*)(BaseGame const&);

std::map<wstring, Fact> const OF_ANY_GAME{
    {L"name", [](BaseGame const&) { return wstring(BOT_NAME); }},
    {L"author", [](BaseGame const&) { return mylb::getText(L"author"); }},
    {L"now",
     [](BaseGame const&) {
         return QLocale(QLocale::English)
             .toString(QDateTime::currentDateTime(), "hh:mm, dddd, d MMMM yyyy")
             .toStdWString();
     }},
    {L"named", [](BaseGame const& game) { return game.m_displayName; }},
    {L"goal", [](BaseGame const& game) { return beginningOf(game, game.m_goalKey); }},
    {L"rules", rulesOf},
    {L"moving", [](BaseGame const& game) { return beginningOf(game, game.m_rulesKey); }},
    {L"history", [](BaseGame const& game) { return beginningOf(game, game.m_historyKey); }},
    {L"help", helpLink},
    {L"games", allGames},
    {L"puzzles", puzzles},
    {L"first", firstSide},
    {L"sides",
     [](BaseGame const& game) {
         return L"The sides here are " + game.getStoneName(STONE_X) + L" and " + game.getStoneName(STONE_O) +
                L".";
     }},
    {L"similar", similarGames},
    {L"difference", difference},
    {L"no move", withoutMove},
    {L"score", score},
    {L"folder", [](BaseGame const&) { return mylb::MyApplBase::_current->m_home; }},
    {L"level", levelOf},
    {L"levels", levelsOf}};

} // namespace

wstring fact(wstring const& name, BaseGame const* named, wstring const& question) {
    BaseGame const* const subject = named || name == L"level" ? named : gameAlludedTo(question);
    BaseGame const& game = subject && !isAboutBoard(name, question) ? *subject : *XBase::me()->m_pGame;
    if (name == L"named game") return named ? named->m_displayName : wstring();
    if (name == L"other game")
        return named && named != XBase::me()->m_pGame ? named->m_displayName : wstring();
    if (name == L"named move") return moveNamedIn(question);
    if (name == L"named number") {
        int const number = numberNamedIn(question);
        return number ? intToText(number) : wstring();
    }
    if (name == L"steps") {
        int const steps = stepsNamedIn(question);
        return steps > 0 ? intToText(steps) : wstring();
    }
    auto const [kind, words] = mylb::splitByCommandArgument(name);
    if (kind == L"wanted") { // or else the side that is written behind it
        wstring const side = sideWantedIn(question);
        return side.empty() ? words : side;
    }
    if (kind == L"wanted_level")
        return levelWantedIn(question, words.empty() ? L"" : words + fact(L"steps", named, question));
    if (kind == L"passage") return passage(game, mylb::splitByWords(withSingleBlanks(words), L" "));
    if (kind == L"piece") return piece(game, mylb::splitByWords(mylb::trim(words), L" "));
    auto const found = OF_ANY_GAME.find(name);
    return found == OF_ANY_GAME.end() ? boardFact(name, question) : found->second(game);
}

} // namespace chat
