#include "talk/movejudgement.h"

#include "core/play/missingengine.h"
#include "core/play/netclient.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/facts.h"
#include "talk/gamecopy.h"
#include "talk/judgement.h"
#include "talk/movewords.h"
#include "talk/namedsides.h"
#include "talk/piecenames.h"
#include "talk/sight.h"
#include "talk/typedmove.h"
#include "talk/wordedmove.h"

#include <QRegularExpression>

#include <algorithm>
#include <cmath>
#include <span>

using std::wstring;

namespace chat {

namespace {

constexpr wchar_t const* CANT_JUDGE = L"I can't judge a move in ";
constexpr int SECONDS = 1;
constexpr size_t MOVES_ASKED = 6; // more than that, and no certain one is meant
constexpr size_t MOVES_COMPARED = 3;
constexpr double HALF_A_PAWN = 50; // as the search of chess counts

struct Outlook {
    double value; // for the side to move
    XMove best;
};

Outlook lookAhead(GameCopy& copy) {
    XEngine& engine = copy.engine();
    copy.game().m_computerLevel = copy.game().levelCount() / 2;
    engine.m_bookAllowed = false;
    engine.m_moveTimeLimit = SECONDS;
    engine.computer(mtype_PRE_MOVE);
    GAMEMOVE const best = engine.m_bestLine[ROOT_LEVEL];
    engine.m_chosenType = type_STONE;
    return {engine.m_searchValue, {best.second, best.first, best.type}};
}

struct Outcome {
    MoveCode code;
    double worth; // for the side that makes the move
    Outlook next;
    bool goesOn; // with the same side
};

Outcome outcomeOf(XMove const& move, GameCopy& copy) {
    STONE const side = copy.engine().m_sideToMove;
    copy.engine().m_chosenType = move.type;
    MoveCode const code = copy.game().doMove(copy.board().cell(move.to), copy.board().cell(move.from));
    if (isEnd(code))
        return {code, code == move_WIN ? HUGE_VAL : code == move_LOSE ? -HUGE_VAL : 0, {}, false};
    Outlook const next = lookAhead(copy);
    bool const goesOn = copy.engine().m_sideToMove == side;
    return {code, goesOn ? next.value : -next.value, next, goesOn};
}

// "d6-e5, which takes the knight"
wstring spelt(GameCopy& copy, XMove const& move) {
    wstring name = nameOf(copy.board(), move);
    CELL const& target = copy.board().m_cells[move.to];
    return target.isFree() || copy.game().m_flipsStones
               ? name
               : name + L", which takes the " + wstring(nameOf(copy.game(), target.m_type));
}

// "Should I push d3 or d4?"
wstring preferred(std::vector<XMove> const& moves) {
    auto const [best, bestName] = [] {
        GameCopy copy;
        XMove const move = lookAhead(copy).best;
        return std::pair(move, spelt(copy, move));
    }();
    std::vector<std::pair<double, wstring>> worths;
    for (XMove const& move : moves) {
        GameCopy copy;
        wstring const name = nameOf(copy.board(), move);
        worths.emplace_back(outcomeOf(move, copy).worth, name);
    }
    std::ranges::stable_sort(worths, std::greater(), &std::pair<double, wstring>::first);
    wstring others;
    for (auto const& [worth, name] : std::span(worths).subspan(1)) append(others, L" or ", name);
    return L"I would rather play " + worths[0].second + L" than " + others +
           (std::ranges::count(moves, best) ? L"." : L", but best of all " + bestName + L".");
}

// Both sides play their best. 0: too long to be counted.
int movesToWin(GameCopy& copy, STONE winner, XMove move) {
    constexpr int MOST = 4;
    for (int moves = 0; moves < MOST;) {
        moves += copy.engine().m_sideToMove == winner;
        copy.engine().m_chosenType = move.type;
        if (isEnd(copy.game().doMove(copy.board().cell(move.to), copy.board().cell(move.from)))) return moves;
        move = lookAhead(copy).best;
    }
    return 0;
}

bool canJudge(BaseGame const& game) { return !game.m_diceGame && nuvik::whyEngineNeeded(game).empty(); }

} // namespace

wstring forcedWin(BaseGame const& game) {
    if (game.m_isPuzzle || nuvik::isOnServer()) return leader(game);
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    if (!canJudge(game)) return CANT_JUDGE + game.m_displayName + L".";
    GameCopy copy;
    STONE const next = copy.engine().m_sideToMove;
    Outlook const now = lookAhead(copy);
    if (!isDecided(now.value)) return L"I see no forced win for either side, as far as I can look ahead.";
    if (now.value < 0)
        return L"Not the side to move, but " + sideName(otherSide(next)) + L" can force a win.";
    wstring const first = spelt(copy, now.best);
    int const moves = movesToWin(copy, next, now.best);
    return sideName(next) + L" can force a win" +
           (moves == 0   ? L""
            : moves == 1 ? L" in one move"
                         : L" in " + std::to_wstring(moves) + L" moves") +
           L". It begins with " + first + L".";
}

wstring pieceToMove(BaseGame const& game) {
    if (game.m_isPuzzle || nuvik::isOnServer() || game.m_moveKind != kind_MOVE) return {};
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    if (!canJudge(game)) return {};
    GameCopy copy;
    XMove const best = lookAhead(copy).best;
    if (best.from < 0) return {};
    return L"Have a look at the " + copy.nameOf(best.from, copy.pieces()[best.from]) + L".";
}

wstring particularAdvice(BaseGame const& game, wstring const& question) {
    if (!isChessToSee(game) || nuvik::isOnServer()) return {};
    std::optional<STONE_TYPE> const kind = moveWordsIn(question).kind;
    STONE const side = game.m_pBoard->sideToMove();
    static QRegularExpression const ofOther(
        R"(\b(for (him|her|you)|should (he|she|you)|(his|her|your) best)\b)",
        QRegularExpression::CaseInsensitiveOption);
    bool const isForOther =
        colourNamedIn(question) == otherSide(side) || QString::fromStdWString(question).contains(ofOther);
    wstring const turn = L"It is the turn of " + sideName(side) + L". ";
    if (!kind && !isForOther) return {};
    GameCopy copy;
    XMove const best = lookAhead(copy).best;
    if (best.from < 0) return {};
    wstring const name = spelt(copy, best);
    if (isForOther) {
        Outcome const outcome = outcomeOf(best, copy);
        return isEnd(outcome.code) ? name + L" ends the game."
                                   : turn + L"After " + name + L", the best answer is " +
                                         spelt(copy, outcome.next.best) + L".";
    }
    return copy.board().m_cells[best.from].m_type == *kind
               ? L"I would play " + name + L"."
               : L"I would leave the " + wstring(nameOf(copy.game(), *kind)) +
                     L" where it is, and rather play " + name + L".";
}

wstring betterThanLast(BaseGame const& game) {
    bool const isOpen = !game.m_isPuzzle && !nuvik::isOnServer() && canJudge(game) && whyNoPosition().empty();
    if (!isOpen || game.m_gameCode != game_CHESS) return {};
    STONE const side = isAgainstComputer() ? speaker() : otherSide(game.m_pBoard->sideToMove());
    GameCopy copy;
    XEngine& engine = copy.engine();
    while (engine.m_moveNumber > 0 && engine.m_history[engine.m_moveNumber - 1].side != side)
        if (!engine.back(false, 1)) return {};
    if (engine.m_moveNumber == 0) return {};
    XMoveH const played = engine.m_history[engine.m_moveNumber - 1];
    if (!engine.back(false, 1)) return {};
    XMove const best = lookAhead(copy).best;
    if (best.from < 0) return {};
    return best.from == played.from && best.to == played.to
               ? nameOf(copy.board(), best) + L" was good: I would have played the same."
               : L"I would have played " + spelt(copy, best) + L".";
}

wstring judgeToldMove(BaseGame const& game, wstring const& question) {
    if (game.m_isPuzzle) return {};
    if (nuvik::isOnServer()) return leader(game); // refuses to judge
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    if (!canJudge(game)) return CANT_JUDGE + game.m_displayName + L".";
    auto const moves = movesToldIn(question);
    if (!moves || moves->size() > MOVES_ASKED) return {};
    if (moves->empty() && moveWordsIn(question).castles)
        return L"It is good to castle early. " + fact(L"castling", nullptr, question);
    if (moves->empty()) return L"There is no such move now.";
    if (moves->size() > MOVES_COMPARED) {
        std::vector<wstring> names;
        for (XMove const& move : *moves) names.push_back(nameOf(*game.m_pBoard, move));
        return whichOf(names);
    }
    if (moves->size() > 1) return preferred(*moves);

    XMove const move = moves->front();
    wstring const name = nameOf(*game.m_pBoard, move);
    GameCopy copy;
    Outlook const now = lookAhead(copy);
    if (now.best == move) return name + L" is good: I would play it, too.";
    wstring const better = L" I would rather play " + spelt(copy, now.best) + L".";

    auto const [code, worth, next, goesOn] = outcomeOf(move, copy);
    if (isEnd(code)) return name + (code == move_WIN ? L" wins at once." : L" ends the game.");
    double const loss = now.value - worth;
    bool const isSlightLoss = game.m_gameCode == game_CHESS ? loss < HALF_A_PAWN : isSlight(loss);
    wstring const answer = goesOn ? L"" : L" I expect " + spelt(copy, next.best) + L".";
    return isSlightLoss ? name + L" is sound." + answer : name + L" isn't so good." + answer + better;
}

} // namespace chat
