#include "talk/movesplayed.h"

#include "base/numbers.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/facts.h"
#include "talk/namednumbers.h"

#include <QRegularExpression>

using mylb::intToText;
using std::wstring;

namespace chat {

namespace {

constexpr size_t MOVES_TOLD = 60;

// One of each side in each, as in the list beside the board: "e2-e4 e7-e5".
std::vector<wstring> numberedMoves(BaseGame const& game) {
    XEngine const& engine = XBase::me()->m_engine;
    std::vector<wstring> moves;
    for (int i = 0; i < engine.m_moveNumber; ++i) {
        XMoveH const& move = engine.m_history[i];
        bool const beginsPair =
            i == 0 || game.m_isPuzzle ||
            (move.side == engine.m_history[0].side && engine.m_history[i - 1].side != move.side);
        if (beginsPair) moves.emplace_back();
        append(moves.back(), L" ", game.moveAsShown(move));
    }
    return moves;
}

} // namespace

wstring movesPlayed(BaseGame const& game, wstring const& question) {
    static QRegularExpression const first(R"(\b(first|begin|open)\b)",
                                          QRegularExpression::CaseInsensitiveOption);
    std::vector<wstring> moves = numberedMoves(game);
    if (moves.empty()) return fact(L"last_move");
    int const named = moveNumberNamedIn(question);
    int const number = named > 0 ? named : QString::fromStdWString(question).contains(first) ? 1 : 0;
    if (number > int(moves.size()))
        return L"So far there are only " + intToText(int(moves.size())) + L" moves.";
    if (number > 0) return L"Move " + intToText(number) + L" was " + moves[number - 1] + L".";
    for (size_t i = 0; i < moves.size(); ++i) moves[i] = intToText(int(i) + 1) + L". " + moves[i];
    return L"The moves so far: " + listOf(moves, MOVES_TOLD) + L".";
}

} // namespace chat
