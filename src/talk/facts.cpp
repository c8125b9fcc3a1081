#include "talk/facts.h"

#include "base/markup.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/game/shownmove.h"
#include "core/notation/movetext.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "talk/aimlparser.h"
#include "talk/answer.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <map>

using mylb::intToText;
using std::wstring;

namespace chat {

namespace {

constexpr size_t SHORT_TEXT = 330, MOVES_LISTED = 40, GAMES_LISTED = 24;

XEngine& engine() { return XBase::me()->m_engine; }
BaseGame& current() { return *XBase::me()->m_pGame; }
BaseBoard& board() { return *XBase::me()->m_pBoard; }

bool isPerson(STONE side) {
    return nuvik::isOnServer() || !current().m_computerMayMove || board().m_players[side].kind == player_MAN;
}
bool isAgainstComputer() { return isPerson(STONE_X) != isPerson(STONE_O); }

// "White (you)"
wstring sideName(STONE side) {
    wstring const name = current().getStoneName(side);
    return !isAgainstComputer() ? name : name + (isPerson(side) ? L" (you)" : L" (me)");
}

wstring listOf(std::vector<wstring> const& items, size_t most) {
    wstring list;
    for (size_t i = 0; i < std::min(items.size(), most); ++i) append(list, L", ", items[i]);
    return items.size() > most ? list + L" and " + intToText(int(items.size() - most)) + L" more" : list;
}

// ----- the games and their pages

wstring helpLink(BaseGame const& game) {
    return wstring(L"More in the help: ") + HELP_LINK + game.m_displayName + HELP_LINK;
}

// The first lines of a page, as far as they need no picture.
wstring beginningOf(BaseGame const& game, wstring const& key) {
    wstring const page = mylb::getText(key);
    wstring text = plainText(page.substr(0, std::min(page.find(L"(board"), page.find(L"(h2)"))));
    if (text.empty()) text = plainText(page);
    text = text.substr(0, text.find(NEW_LINE, SHORT_TEXT));
    return game.m_displayName + L": " + text + NEW_LINE + helpLink(game);
}

wstring groupName(GameCategory const& group) { return mylb::getMessage(group.m_titleCode); }

wstring allGames(BaseGame const&) {
    wstring text = L"I know " + intToText(BaseGame::m_totalGames) + L" games and puzzles:";
    for (GameCategory const& group : XBase::me()->m_groups) {
        std::vector<wstring> names;
        for (BaseGame const* const game : group.m_games) names.push_back(game->m_displayName);
        if (!names.empty()) addLine(text, groupName(group) + L": " + listOf(names, 5));
    }
    return text;
}

wstring similarGames(BaseGame const& game) {
    GameCategory const& group = XBase::me()->m_groups[game.m_gameGroup];
    std::vector<wstring> names;
    for (BaseGame const* const other : group.m_games)
        if (other != &game) names.push_back(other->m_displayName);
    wstring const title = inQuotes(groupName(group));
    if (names.empty()) return game.m_displayName + L" is my only game in the group " + title + L".";
    return game.m_displayName + L" is in the group " + title + L", with " + listOf(names, GAMES_LISTED) +
           L".";
}

wstring score(BaseGame const& game) {
    nuvik::GameSummary const sum = nuvik::getGameSummary(game);
    if (sum.nGames == 0) return L"My summary has no finished game of " + game.m_displayName + L" yet.";
    wstring const played = game.m_displayName + L", games finished: " + intToText(sum.nGames);
    if (game.m_isPuzzle) return played + L". Solved: " + intToText(sum.mWin) + L".";
    return played + L". Won by you or a partner: " + intToText(sum.mWin) + L". Won by me: " +
           intToText(sum.cWin) + L".";
}

wstring level(BaseGame const& game) {
    if (!game.m_computerMayMove)
        return L"I don't play " + game.m_displayName + L" myself, so I have no level.";
    int const count = game.levelCount();
    return L"In " + game.m_displayName + L" my level is " +
           nuvik::getLevelTitle(game, std::min(game.m_computerLevel, count - 1)) + L", of " +
           intToText(count) + L".";
}

// ----- the game on the board

wstring result() {
    BaseGame const& game = current();
    if (game.m_isPuzzle || game.m_result == result_NONE)
        return mylb::trim(L"The game is over. " + engine().m_endText);
    return L"The game is over: " + sideName(game.m_result == result_X_WON ? STONE_X : STONE_O) + L" won.";
}

// Why no game is going on; empty: one is.
wstring whyNoPlay() {
    if (XBase::me()->m_mode == mode_LOBBY) return L"No game of the chess server is on the board yet.";
    if (board().m_setupState == setup_EDITING)
        return L"A position is being set up; \"done\" begins the game.";
    return current().m_isEnded ? result() : wstring();
}

wstring turn(BaseGame const& game) {
    if (wstring const reason = whyNoPlay(); !reason.empty()) return reason;
    if (game.m_isPuzzle) return L"It is your turn: in a puzzle it always is.";
    if (engine().m_busy)
        return L"It is the turn of " + sideName(engine().m_computerSide) + L". I'm thinking.";
    return L"It is the turn of " + sideName(engine().m_sideToMove) +
           (awaitsDice(game) ? L". Type \"roll\" to throw the dice." : L".");
}

wstring players(BaseGame const& game) {
    if (game.m_isPuzzle) return game.m_displayName + L" is for you alone.";
    if (nuvik::isOnServer()) return L"The players are those of the chess server.";
    if (!isAgainstComputer())
        return isPerson(STONE_X) ? L"People play both sides." : L"Two computers are playing.";
    STONE const own = isPerson(STONE_X) ? STONE_X : STONE_O;
    return L"You play " + game.getStoneName(own) + L", and I play " + game.getStoneName(otherSide(own)) +
           L".";
}

wstring lastMove(BaseGame const& game) {
    if (engine().m_moveNumber == 0) return L"No move has been made yet.";
    STONE const last = engine().m_history[engine().m_moveNumber - 1].side;
    if (game.m_isPuzzle) return L"The last move was " + lastTurnOf(last) + L".";
    wstring const before = lastTurnOf(otherSide(last));
    wstring const text = sideName(last) + L" played " + lastTurnOf(last) + L".";
    return before.empty()
               ? text
               : text + L" Before that, " + sideName(otherSide(last)) + L" played " + before + L".";
}

wstring legalMoves(BaseGame const& game) {
    if (wstring const reason = whyNoPlay(); !reason.empty()) return reason;
    if (engine().m_busy) return L"I'm thinking. Ask me again when I have done.";
    if (awaitsDice(game)) return turn(game);
    std::vector<wstring> names;
    for (XMove const& move : movetext::legalMoves()) {
        wstring name;
        board().toString(name, game.m_notation, GAMEMOVE{move.to, move.from, 0, move.type}, L'-');
        if (std::ranges::count(names, name) == 0) names.push_back(name);
    }
    if (game.m_allowPass) names.insert(names.begin(), L"pass");
    if (names.empty()) return L"I have no list of moves here.";
    if (game.m_boardKind == field_SUDOKU)
        return L"The cells count from 1 to 81, row by row; \"41=7\" puts a 7 in the middle. Open are: " +
               listOf(names, MOVES_LISTED) + L".";
    wstring const who = game.m_isPuzzle ? L"You" : sideName(engine().m_sideToMove);
    return who + L" can play: " + listOf(names, MOVES_LISTED) + L".";
}

wstring timeUsed(BaseGame const& game) {
    auto const clock = [](double time) {
        int const seconds = int(time);
        return (seconds < 60 ? L"" : intToText(seconds / 60) + L" min ") + intToText(seconds % 60) + L" s";
    };
    if (game.m_isPuzzle)
        return L"Up to your last move you have used " + clock(game.m_usedTime[0] + game.m_usedTime[1]) + L".";
    return L"Up to the last move " + sideName(STONE_X) + L" has used " + clock(game.m_usedTime[STONE_X]) +
           L", " + sideName(STONE_O) + L" " + clock(game.m_usedTime[STONE_O]) + L".";
}

// By the last search, which a new start and a take-back forget.
wstring leader(BaseGame const& game) {
    if (wstring const reason = whyNoPlay(); !reason.empty()) return reason;
    if (game.m_isPuzzle) return L"Nobody: in a puzzle you have no opponent.";
    if (nuvik::isOnServer()) return L"I don't judge a game of the chess server.";
    if (engine().m_busy) return L"I can't tell yet: I'm still thinking.";
    ExternalEngine const* const outside = engine().m_pCurrentEngine;
    double const value = outside ? outside->m_score : engine().m_searchValue;
    bool const hasJudged = outside ? !std::isnan(value) : engine().m_nodeCount > 0;
    if (!hasJudged || engine().m_computerResult == move_INVALID)
        return L"I can't tell yet: I haven't judged this position.";
    if (value == 0) return L"When I last looked ahead, the game was even.";
    wstring const side = sideName(value > 0 ? engine().m_computerSide : otherSide(engine().m_computerSide));
    return L"When I last looked ahead, " + side +
           (isDecided(value) ? L" could force a win." : L" stood better.");
}

using Fact = wstring (*)(BaseGame const&);

std::map<wstring, Fact> const OF_ANY_GAME{
    {L"name", [](BaseGame const&) { return wstring(BOT_NAME); }},
    {L"goal", [](BaseGame const& game) { return beginningOf(game, game.m_goalKey); }},
    {L"rules", [](BaseGame const& game) { return beginningOf(game, game.m_rulesKey); }},
    {L"history", [](BaseGame const& game) { return beginningOf(game, game.m_historyKey); }},
    {L"help", helpLink},
    {L"games", allGames},
    {L"similar", similarGames},
    {L"score", score},
    {L"level", level}};

std::map<wstring, Fact> const OF_THE_BOARD{{L"game", [](BaseGame const& game) { return game.m_displayName; }},
                                           {L"turn", turn},
                                           {L"players", players},
                                           {L"last_move", lastMove},
                                           {L"moves", legalMoves},
                                           {L"time", timeUsed},
                                           {L"leader", leader}};

} // namespace

wstring fact(wstring const& name, BaseGame const* named) {
    if (name == L"named") return named ? named->m_displayName : wstring();
    if (auto const found = OF_ANY_GAME.find(name); found != OF_ANY_GAME.end())
        return found->second(named ? *named : current());
    auto const found = OF_THE_BOARD.find(name);
    return found == OF_THE_BOARD.end() ? wstring() : found->second(current());
}

bool awaitsDice(BaseGame const& game) {
    return game.m_diceGame && !game.m_isEnded && game.m_diceMode != dice_THROWN;
}

wstring lastTurnOf(STONE side) {
    auto const& history = engine().m_history;
    int end = engine().m_moveNumber;
    while (end > 0 && history[end - 1].side != side) --end;
    int begin = std::max(end - 1, 0);
    while (begin > 0 && history[begin - 1].side == side && !current().m_isPuzzle) --begin;
    wstring moves;
    for (int i = begin; i < end; ++i) {
        wstring const move = nuvik::shownMove(current(), history[i]);
        append(moves, L", ", move == L"-" ? L"a pass" : move);
    }
    return moves;
}

wstring plainText(wstring const& page) {
    static QRegularExpression const unseen(R"(<h1>.*?</h1>|\(board.*?\(/board\))"),
        lineEnds(R"((\s*<(p|br|li|hr|/?h\d|tr)>)+\s*)"), tags("</?[a-z]+>");
    QString text = QString::fromStdWString(mylb::myTextToHTML(XBase::me()->decode(page))).simplified();
    text.remove(unseen).replace(lineEnds, QString(QChar(NEW_LINE))).remove(tags).replace("&nbsp;", " ");
    return text.trimmed().toStdWString();
}

} // namespace chat
