// Explains the computer's last move, as a page of marked-up text.
#include "base/aswritten.h"
#include "base/messages.h"
#include "base/numbers.h"
#include "core/game/engineprotocol.h"
#include "core/game/gameengine.h"
#include "core/play/engine.h"
#include "core/play/xbase.h"

#include <algorithm>
#include <cmath>

namespace {

std::wstring bestMove(GAMEMOVE const& move) {
    std::wstring out;
    XEngine::pMe->m_pBoard->toString(out, XEngine::pMe->m_pGame->m_notation, move, L'-');
    return out;
}

std::wstring seconds(double duration) { return L" in " + mylb::doubleToStr(duration, 2) + L" seconds"; }

std::wstring scoreText(double score) {
    double const moves = nuvik::ENGINE_MATE - std::abs(score);
    if (moves > MAX_HISTORY) return mylb::doubleToStr(score, 2);
    return (score > 0 ? L"mates in " : L"is mated in ") + mylb::intToText(int(moves));
}

std::wstring engineReport(XEngine const& controller) {
    ExternalEngine const& engine = *controller.m_pCurrentEngine;
    bool const isHint = controller.m_computerMoveType == mtype_PRE_MOVE;
    std::wstring const name = mylb::asWritten(engine.m_name);
    std::wstring out = (isHint ? L"Move advised by external engine " + name
                               : L"Move done by external engine " + name + L"(br)" + name + L" did move") +
                       L"(br)" + seconds(controller.m_searchDuration) + L"(p)" +
                       mylb::getMessage(msg_COMPUTER_MOVE) + L": " +
                       bestMove(controller.m_bestLine[ROOT_LEVEL]);
    if (!std::isnan(engine.m_score)) out += L"(br)Score: " + scoreText(engine.m_score);
    if (!engine.m_forecast.empty()) out += L"(br)Forecast: " + mylb::asWritten(engine.m_forecast);
    if (engine.m_depth >= 0) out += L"(br)Depth: " + mylb::intToText(engine.m_depth);
    if (engine.m_nodes > 0) out += L"(br)Nodes: " + mylb::intToText(engine.m_nodes);
    return out + L"(br)";
}

// What the computer has played in its turn before the last step, which the search tells.
std::wstring earlierSteps(XEngine const& engine) {
    if (engine.m_computerMoveType != mtype_PERMANENT) return {};
    auto const isOwn = [&](int i) { return engine.m_history[i].side == engine.m_computerSide; };
    int last = engine.m_moveNumber - 1;
    while (last >= 0 && !isOwn(last)) --last;
    std::wstring out;
    while (--last >= 0 && isOwn(last))
        out.insert(0, engine.m_pGame->moveAsShown(engine.m_history[last]) + L',');
    return out;
}

// What the lines of the book that begin like the game have in common: "Sicilian Defence, Najdorf".
std::wstring openingOnBoard(BaseGame& game) {
    std::wstring name = game.m_pOpening->name + L',';
    for (Opening& line : game.m_vecOpenings) {
        if (!line.isMatch()) continue;
        std::wstring const other = line.name + L',';
        size_t const same = std::ranges::mismatch(name, other).in1 - name.begin();
        name.resize(name.substr(0, same).rfind(L',') + 1);
    }
    return name.substr(0, name.rfind(L','));
}

std::wstring explainWithoutSearch(XEngine const& engine) {
    if (GAMEMOVE const& move = engine.m_bestLine[ROOT_LEVEL]; move.first >= 0) {
        bool const isFromBook = engine.m_bookAllowed && engine.m_pGame->m_pOpening;
        return mylb::getMessage(msg_COMPUTER_MOVE) + L": " + bestMove(move) +
               L"(p)It needed no search for that move" + (isFromBook ? L": it comes from the openings" : L"");
    }
    BaseBoard const& board = *engine.m_pBoard;
    bool const hasBegun =
        engine.m_moveNumber > engine.m_pGame->m_explainFromMove || board.m_setupState == setup_PLAYED;
    XMoveH const* const last = board.lastMove();
    if (!last || !hasBegun) return mylb::getMessage(msg_BEGIN_GAME);
    if (board.m_players[last->side].kind == player_MAN) return L"I cannot explain move of human";
    return L"The computer keeps its reasons only until the game is taken back or loaded";
}

} // namespace

std::wstring XEngine::why() {
    XBase::me()->setMode(mode_WHY);
    BaseGame& game = *m_pGame;
    std::wstring reason;

    if (m_pCurrentEngine) reason = engineReport(*this);
    if (game.m_pGameEngine) game.m_pGameEngine->why(reason);
    if (!m_pCurrentEngine && m_bookAllowed && game.m_pOpening)
        if (std::wstring const name = openingOnBoard(game); !name.empty())
            reason += L"Openings used: " + name;

    if (reason.empty()) reason = m_nodeCount > 0 ? explainSearch() : explainWithoutSearch(*this);
    return L"(h1)Nuvik(/h1)(p)" + reason + L"(p){APPL}";
}

std::wstring XEngine::explainSearch() const {
    std::wstring out = L"The computer did " + mylb::intToText(m_nodeCount) + L" moves.(br)" +
                       seconds(m_searchDuration) + L"(p)";
    int count = 0;
    for (int level = ROOT_LEVEL; level >= 0; --level, ++count) {
        GAMEMOVE const& move = m_bestLine[level];
        if (move.first < 0 || move.first >= m_pBoard->m_cellCount || move.first == move.second) break;
        if (count == 0)
            out += mylb::getMessage(msg_COMPUTER_MOVE) + L": " + earlierSteps(*this);
        else if (count == 1)
            out += L"(br)" + mylb::getMessage(msg_FORECAST) + L": ";
        else
            out += (count - 1) % 3 == 0 ? L",(br)" : L",";
        out += bestMove(move);
    }
    return out + L"(p)" + verdict() + L"(br)";
}

std::wstring XEngine::verdict() const {
    std::wstring const side = m_pGame->getStoneName(m_computerSide),
                       other = m_pGame->getStoneName(otherSide(m_computerSide));
    if (m_lastResult == move_NULL) return mylb::getMessage(msg_NULL_GAME);
    if (m_lastResult == move_WIN) {
        bool const isAdvice = m_lastMoveType == mtype_PRE_MOVE || m_moveNumber == 0;
        return L"Victory for " + (isAdvice ? side : m_pGame->getStoneName(m_history[m_moveNumber - 1].side));
    }
    // The class of a move is the game's guess. What the search has seen to the end is known.
    if (m_searchValue >= WIN_VALUE)
        return m_bestClass == class_WILL_WIN ? mylb::fillMessage(msg_WILL_WIN, side)
                                             : L"Excepted victory for " + side;
    if (m_searchValue <= -WIN_VALUE) return mylb::fillMessage(msg_WILL_LOSE, side);
    switch (m_bestClass) {
    case class_POOR: return L"Stupid move for " + side;
    case class_DRAWS: return L" null game";
    case class_PREVENTS_LOSS: return L" move to prevent lost";
    case class_WON: return L" win game";
    case class_LOST: return L" lose game";
    default: break;
    }
    if (m_searchValue == 0) return {};
    return mylb::fillMessage(msg_STRONGER_POSITION, m_searchValue > 0 ? side : other);
}
