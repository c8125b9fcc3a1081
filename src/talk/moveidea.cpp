#include "talk/moveidea.h"

#include "core/game/withcheck.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/gamecopy.h"
#include "talk/onboard.h"
#include "talk/sight.h"

#include <QRegularExpression>

#include <algorithm>
#include <cstdlib>

using std::wstring;

namespace chat {

namespace {

bool isMinor(STONE_TYPE kind) { return kind == type_KNIGHT || kind == type_BISHOP; }

bool isInCentre(CELL const& cell) {
    return 3 <= cell.m_row && cell.m_row <= 4 && 3 <= cell.m_col && cell.m_col <= 4;
}

// The others that could win something by taking the piece.
Cells threatsTo(BaseBoard& board, CELL const& piece) {
    Cells takers = looksAt(board, otherSide(piece.m_stone), piece);
    std::erase_if(takers, [&](CELL const* taker) { return !isWorthTaking(board, piece, *taker); });
    return takers;
}

Cells attackedBy(CELL const& piece) {
    Cells cells = sightOf(board(), piece);
    std::erase_if(cells, [&](CELL const* cell) {
        return cell->m_stone != otherSide(piece.m_stone) || cell->m_type == type_CHESS_KING ||
               !isWorthTaking(board(), *cell, piece);
    });
    return cells;
}

// What it alone guards from an attack.
Cells guardedBy(CELL const& piece) {
    Cells cells = sightOf(board(), piece);
    std::erase_if(cells, [&](CELL const* cell) {
        return cell->m_stone != piece.m_stone || cell->m_type == type_CHESS_KING ||
               looksAt(board(), otherSide(piece.m_stone), *cell).empty() ||
               looksAt(board(), piece.m_stone, *cell).size() > 1;
    });
    return cells;
}

// Those that could have won the piece that has moved, and still stand there.
Cells escapedFrom(XMoveH const& move) {
    std::vector<int> places;
    {
        GameCopy before;
        before.engine().back(false, 1);
        for (CELL const* taker : threatsTo(before.board(), before.board().m_cells[move.from]))
            places.push_back(taker->m_index);
    }
    Cells takers;
    for (int const place : places)
        if (board().m_cells[place].m_stone == otherSide(move.side)) takers.push_back(&board().m_cells[place]);
    return takers;
}

// Bishops and the queen, which look through the cell that a pawn has left.
Cells freedThrough(CELL const& left, STONE side) {
    Cells pieces = looksAt(board(), side, left);
    std::erase_if(pieces, [](CELL const* piece) {
        return piece->m_type != type_BISHOP && piece->m_type != type_QUEEN;
    });
    return pieces;
}

} // namespace

bool hasAdvisedLast() {
    XEngine const& engine = base().m_engine;
    return engine.m_computerMoveType == mtype_PRE_MOVE && (engine.m_nodeCount > 0 || game().m_pOpening);
}

wstring howChosen() {
    XEngine const& engine = base().m_engine;
    if (!engine.m_pCurrentEngine && engine.m_bookAllowed && game().m_pOpening)
        return L"That stands in my book of openings.";
    return engine.m_nodeCount > 0 ? L"Of all the moves that I looked at, that one led to the best position."
                                  : L"";
}

wstring ideaOfLastMove(BaseGame const& game) {
    XMoveH const* const last = board().lastMove();
    if (game.m_gameCode != game_CHESS || !last || board().m_setupState == setup_EDITING) return {};
    CELL const &piece = board().m_cells[last->to], &left = board().m_cells[last->from];
    bool const isPawn = last->typeFrom == type_PAWN, isPromoted = last->typeTo != last->typeFrom;
    std::vector<wstring> reasons;
    auto const add = [&](wchar_t const* what, Cells const& pieces) {
        if (!pieces.empty()) reasons.push_back(what + titlesOf(pieces));
    };
    if (last->typeFrom == type_CHESS_KING && std::abs(piece.m_col - left.m_col) == 2)
        reasons.push_back(L"brings the king into safety and a rook into play");
    if (wstring const taken = takenByLastTurn(); !taken.empty()) reasons.push_back(L"takes the " + taken);
    if (isPromoted) reasons.push_back(L"turns the pawn into a stronger piece");
    if (dynamic_cast<WithCheck const&>(game).isInCheck(otherSide(last->side)))
        reasons.push_back(L"gives check");
    add(L"attacks ", attackedBy(piece));
    add(L"guards ", guardedBy(piece));
    if (threatsTo(board(), piece).empty()) add(L"gets away from ", escapedFrom(*last));
    if (isMinor(last->typeFrom) && left.m_row == (last->side == STONE_X ? 0 : 7))
        reasons.push_back(L"brings a new piece into play");
    if (isPawn && isInCentre(piece)) reasons.push_back(L"takes a share of the centre");
    if (isPawn && !isPromoted) add(L"makes way for ", freedThrough(left, last->side));
    return reasons.empty() ? L"" : game.moveAsShown(*last) + L' ' + allOf(reasons) + L'.';
}

wstring reasonOfLastMove(BaseGame const& game, wstring const& question) {
    static QRegularExpression const ofMove(R"(\b(did|you|u|your|he|his|she|her|black|white|last)\b)",
                                           QRegularExpression::CaseInsensitiveOption);
    XMoveH const* const last = board().lastMove();
    if (!isChessToSee(game) || !last) return {};
    if (hasAdvisedLast() && !QString::fromStdWString(question).contains(ofMove)) return {};
    wstring const idea = ideaOfLastMove(game);
    wstring text = idea.empty() ? sideName(last->side) + L" played " + game.moveAsShown(*last) + L"." : idea;
    if (!isPerson(last->side) && !hasAdvisedLast()) append(text, L" ", howChosen());
    return text;
}

} // namespace chat
