#include "talk/chessfacts.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game/withcheck.h"
#include "core/notation/movetext.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/gamecopy.h"
#include "talk/namedsides.h"
#include "talk/piecenames.h"
#include "talk/sight.h"
#include "talk/typedmove.h"

#include <algorithm>
#include <cstdlib>

using std::wstring;

namespace chat {

namespace {

// The owner's pieces without which a check to the side would end, or begin.
wstring piecesDecidingCheck(STONE side, STONE owner) {
    GameCopy copy;
    auto const& kings = dynamic_cast<WithCheck const&>(copy.game());
    if (!copy.readBoard(side)) return {};
    bool const isInCheck = kings.isInCheck(side);
    Pieces const pieces = copy.pieces();
    auto const king = pieceCalled(copy.game(), L"king");
    std::vector<wstring> names;
    for (CELL& cell : copy.board().cells()) {
        Piece const piece = pieces[cell.m_index];
        if (piece.stone != owner) continue;
        cell.removePiece();
        bool const goesOn = copy.readBoard(side); // not with two lone kings
        bool const wasLast = !goesOn && owner != side && piece.type != king;
        if (goesOn ? kings.isInCheck(side) != isInCheck : isInCheck && wasLast)
            names.push_back(copy.nameOf(cell.m_index, piece));
        cell.m_stone = piece.stone;
        cell.m_type = piece.type;
    }
    return listOf(names, names.size());
}

// Its parts: the pieces, the side to move, who may castle, the en passant square and two numbers.
std::vector<wstring> fenWithTurnOf(BaseGame const& game, STONE side) {
    std::vector<wstring> parts = mylb::splitByWords(game.toFEN(), L" ");
    if (side != game.m_pBoard->sideToMove()) parts[3] = L"-";
    parts[1] = side == STONE_X ? L"w" : L"b";
    return parts;
}

wstring whyNoCastling(BaseGame const& game, STONE side) {
    wstring const rights = fenWithTurnOf(game, side)[2];
    bool const mayShort = rights.find(side == STONE_X ? L'K' : L'k') != wstring::npos;
    bool const mayLong = rights.find(side == STONE_X ? L'Q' : L'q') != wstring::npos;
    if (!mayShort && !mayLong)
        return L"its king has moved, or both its rooks have, and so it never can again";
    if (dynamic_cast<WithCheck const&>(game).isInCheck(side)) return L"its king is in check";
    auto const between = [&](int first, int last) {
        Cells pieces;
        for (CELL const& cell : game.m_pBoard->cells())
            if (cell.m_row == (side == STONE_X ? 0 : 7) && first <= cell.m_col && cell.m_col <= last &&
                !cell.isFree())
                pieces.push_back(&cell);
        return pieces;
    };
    Cells const onShort = between(5, 6), onLong = between(1, 3);
    if ((mayShort && onShort.empty()) || (mayLong && onLong.empty()))
        return L"its king would cross an attacked square, or land on one";
    Cells const& barriers = mayShort ? onShort : onLong;
    return titlesOf(barriers) + (barriers.size() == 1 ? L" stands" : L" stand") +
           L" between its king and the rook. The right to castle isn't lost";
}

} // namespace

wstring check(BaseGame const& game) {
    auto const* const kings = dynamic_cast<WithCheck const*>(&game);
    if (!kings) return L"There is no check in " + game.m_displayName + L".";
    STONE const side = game.m_pBoard->sideToMove();
    if (wstring const reason = whyNoPosition(); !reason.empty()) {
        if (!game.m_isEnded || !kings->isInCheck(side)) return reason;
        wstring const attackers = piecesDecidingCheck(side, otherSide(side));
        return reason + L" The king is attacked" + (attackers.empty() ? L"" : L" from here: " + attackers) +
               L". He can't step away safely, and nothing can take the attacker or stand between.";
    }
    if (!kings->isInCheck(side)) return L"Nobody is in check.";
    wstring const pieces = piecesDecidingCheck(side, otherSide(side)); // none: two give it at once
    return sideName(side) + L" is in check" +
           (pieces.empty() ? L", from two pieces at once." : L". It comes from here: " + pieces + L".");
}

wstring pins(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    wstring pinned;
    for (STONE const side : {STONE_X, STONE_O})
        if (wstring const pieces = piecesDecidingCheck(side, side); !pieces.empty())
            append(pinned, L"; ", sideName(side) + L": " + pieces);
    return pinned.empty() ? L"Just now no piece is pinned to its king."
                          : L"Pinned to their king just now are, of " + pinned + L".";
}

wstring opposition(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    std::vector<CELL const*> kings;
    for (CELL const& cell : game.m_pBoard->cells())
        if (cell.m_type == type_CHESS_KING) kings.push_back(&cell);
    if (kings.size() != 2) return {};
    int const rows = std::abs(kings[0]->m_row - kings[1]->m_row);
    int const columns = std::abs(kings[0]->m_col - kings[1]->m_col);
    if (rows + columns != 2 || rows == columns)
        return L"Just now nobody has it: the kings don't face each other.";
    return sideName(otherSide(game.m_pBoard->sideToMove())) + L" has it now.";
}

wstring quietMoves(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    int const halfMoves = mylb::toInt(mylb::splitByWords(game.toFEN(), L" ")[4]);
    return L"So far it has been " + std::to_wstring(halfMoves / 2) + L" of the fifty.";
}

wstring castling(BaseGame const& game, wstring const& question) {
    if (game.m_gameCode != game_CHESS) return L"We are playing " + game.m_displayName + L", not Chess.";
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    STONE const side = sideAskedFor(question);
    wstring fen, ways;
    for (wstring const& part : fenWithTurnOf(game, side)) append(fen, L" ", part);
    {
        GameCopy copy;
        copy.game().fromFEN(fen);
        for (wchar_t const* const way : {L"O-O", L"O-O-O"})
            if (XMove move; copy.board().fromString(way, notation_CHESS, move)) append(ways, L" or ", way);
    }
    return sideName(side) + (ways.empty() ? L" can't castle now: " + whyNoCastling(game, side) + L"."
                                          : L" can castle now: " + ways + L".");
}

wstring enPassantNow(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    std::vector<wstring> names;
    for (XMove const& move : movetext::legalMoves(*game.m_pBoard)) {
        CELL const &from = game.m_pBoard->m_cells[move.from], &to = game.m_pBoard->m_cells[move.to];
        if (from.m_type == type_PAWN && from.m_col != to.m_col && to.isFree())
            names.push_back(nameOf(*game.m_pBoard, move));
    }
    return names.empty() ? L"No pawn can be taken en passant just now."
                         : L"En passant is possible now: " + listOf(names, names.size()) + L".";
}

wstring timesHere(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    GameCopy copy;
    XEngine& engine = copy.engine();
    Pieces const now = copy.pieces();
    STONE const next = engine.m_sideToMove;
    int times = 0;
    while (engine.m_moveNumber > 0 && engine.back(false, 1))
        times += engine.m_sideToMove == next && copy.pieces() == now;
    return times == 0 ? L"This position is new in our game."
                      : L"This position has been on the board " + std::to_wstring(times) +
                            (times == 1 ? L" time before." : L" times before.");
}

} // namespace chat
