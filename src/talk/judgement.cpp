#include "talk/judgement.h"

#include "core/play/moveworth.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

using std::wstring;

namespace chat {

namespace {

constexpr wchar_t const* NO_JUDGEMENT = L"I don't judge a game of the chess server.";

XEngine const& engine() { return XBase::me()->m_engine; }

// In some games a turn has several steps.
struct Turn {
    STONE side;
    int begin, end;
    double worth; // of the position after it, for side X, at a glance
};

std::vector<Turn> turnsPlayed() {
    std::vector<Turn> turns;
    for (int i = 0; i < std::min(engine().m_moveNumber, engine().m_historyLength); ++i) {
        STONE const side = engine().m_history[i].side;
        if (turns.empty() || turns.back().side != side) turns.push_back({side, i, i, 0});
        double const worth = nuvik::worthOfMove(engine(), i);
        turns.back().end = i + 1;
        turns.back().worth = side == STONE_X ? worth : -worth;
    }
    return turns;
}

// What the turn has cost its side, with the answer to it: only that shows what a capture was worth.
double costOf(std::vector<Turn> const& turns, size_t turn) {
    double const before = turn > 0 ? turns[turn - 1].worth : 0;
    double const after = turns[std::min(turn + 1, turns.size() - 1)].worth;
    return turns[turn].side == STONE_X ? before - after : after - before;
}

// The person's against the computer, else the side that has moved last.
STONE judgedSide(std::vector<Turn> const& turns) {
    STONE const last = turns.back().side;
    return isPerson(last) || !isPerson(otherSide(last)) ? last : otherSide(last);
}

// The turn that has cost the side most; none if it doesn't stand out from the ups and downs of every game.
std::optional<size_t> worstTurn(std::vector<Turn> const& turns, STONE side) {
    constexpr double STANDS_OUT = 2;
    size_t worst = 0;
    double most = 0, sum = 0;
    for (size_t i = 0; i < turns.size(); ++i) {
        double const cost = costOf(turns, i);
        sum += std::abs(cost);
        if (turns[i].side != side || cost <= most) continue;
        most = cost;
        worst = i;
    }
    return most * double(turns.size()) > STANDS_OUT * sum ? std::optional(worst) : std::nullopt;
}

wstring nameOf(Turn const& turn) {
    wstring moves;
    for (int i = turn.begin; i < turn.end; ++i)
        append(moves, L", ", XBase::me()->m_pGame->moveAsShown(engine().m_history[i]));
    return moves;
}

wstring atAGlance() {
    int const last = engine().m_moveNumber - 1;
    double const worth = nuvik::worthOfMove(engine(), last);
    if (isSlight(worth)) return L"At a glance, the game is about even.";
    STONE const mover = engine().m_history[last].side;
    return L"At a glance, " + sideName(worth > 0 ? mover : otherSide(mover)) + L" stands better.";
}

} // namespace

bool isSlight(double value) {
    std::vector<Turn> const turns = turnsPlayed();
    double sum = 0;
    for (size_t i = 0; i < turns.size(); ++i) sum += std::abs(costOf(turns, i));
    return std::abs(value) * double(turns.size()) <= sum;
}

// By the last search, which a new start and a take-back forget.
wstring leader(BaseGame const& game) {
    if (wstring const reason = whyNoPlay(); !reason.empty()) return reason;
    if (game.m_isPuzzle) return L"Nobody: in a puzzle you have no opponent.";
    if (nuvik::isOnServer()) return NO_JUDGEMENT;
    if (engine().m_busy) return L"I can't tell yet: I'm still thinking.";
    if (engine().m_moveNumber == 0) return L"Nobody yet: no move has been made.";
    ExternalEngine const* const outside = engine().m_pCurrentEngine;
    double const value = outside ? outside->m_score : engine().m_searchValue;
    bool const hasJudged = outside ? !std::isnan(value) : engine().m_nodeCount > 0;
    if (!hasJudged || engine().m_computerResult == move_INVALID) return atAGlance();
    if (value == 0 || (!outside && isSlight(value)))
        return L"When I last looked ahead, the game was about even.";
    wstring const side = sideName(value > 0 ? engine().m_computerSide : otherSide(engine().m_computerSide));
    return L"When I last looked ahead, " + side +
           (isDecided(value) ? L" could force a win." : L" stood better.");
}

wstring plan(BaseGame const& game) {
    if (game.m_isPuzzle) return L"I make no moves in a puzzle.";
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    XMoveH const* const last = game.m_pBoard->lastMove();
    auto const& line = engine().m_bestLine; // from its last move on
    bool const isOfLastMove = last && engine().m_nodeCount > 0 && !engine().m_pCurrentEngine &&
                              line[ROOT_LEVEL].first == last->to && line[ROOT_LEVEL].second == last->from;
    if (!isOfLastMove || line[ROOT_LEVEL - 1].first < 0)
        return L"I have no plan yet: I choose my move when it is my turn.";
    auto const name = [&](GAMEMOVE const& move) {
        wstring text;
        game.m_pBoard->toString(text, game.m_notation, move, L'-');
        return text;
    };
    wstring const text = L"I expect " + name(line[ROOT_LEVEL - 1]);
    GAMEMOVE const& answer = line[ROOT_LEVEL - 2];
    return answer.first < 0 ? text + L"." : text + L", and then I mean to play " + name(answer) + L".";
}

wstring depth(BaseGame const& game) {
    if (!game.m_computerMayMove) return L"I don't play " + game.m_displayName + L" myself.";
    if (game.externalEngine() || game.m_useExternalEngine)
        return L"An outside engine plays here, and the level says how far it looks.";
    int const steps =
        std::clamp(game.m_computerLevel * game.m_levelDepthFactor + game.m_levelDepthOffset, 1, ROOT_LEVEL);
    return L"At this level I look " + std::to_wstring(steps) + (steps == 1 ? L" move" : L" moves") +
           L" ahead, yours and mine counted together, and further where pieces are being taken.";
}

wstring worstMove(BaseGame const& game) {
    if (game.m_isPuzzle || nuvik::isOnServer()) return {};
    std::vector<Turn> const turns = turnsPlayed();
    if (turns.empty()) return {};
    STONE const side = judgedSide(turns);
    std::optional<size_t> const worst = worstTurn(turns, side);
    if (!worst) return L"At a glance, no move of " + sideName(side) + L" stands out as a mistake.";
    return L"At a glance, " + sideName(side) + L" lost most by move " + std::to_wstring(*worst / 2 + 1) +
           L", " + nameOf(turns[*worst]) + L".";
}

wstring lastOwnMove(BaseGame const& game) {
    if (game.m_isPuzzle) return L"I can't judge a move in a puzzle.";
    if (nuvik::isOnServer()) return NO_JUDGEMENT;
    std::vector<Turn> const turns = turnsPlayed();
    if (turns.empty()) return L"No move has been made yet.";
    STONE const side = judgedSide(turns);
    size_t last = turns.size() - 1;
    while (last > 0 && turns[last].side != side) --last;
    if (turns[last].side != side) return sideName(side) + L" has made no move yet.";
    double const cost = costOf(turns, last);
    wstring const text = L"At a glance, " + nameOf(turns[last]);
    if (cost <= 0) return text + L" did no harm.";
    return text + L" has cost " + sideName(side) +
           (last == worstTurn(turns, side) ? L" more than any other move." : L" a little.");
}

} // namespace chat
