#include "games/chess/chessbase.h"

#include "core/sets/board64.h"

template<Pawns PAWNS>
int ChessBasePosition<PAWNS>::moves(STONE side, XMove* list) const {
    auto const isMinor = [](XMove const& move) {
        return move.type == type_BISHOP || move.type == type_KNIGHT;
    };
    return int(std::remove_if(list, list + listMoves<PAWNS>(side, list), isMinor) - list);
}

template<Pawns PAWNS>
MoveCode ChessBasePosition<PAWNS>::play(STONE, XMove move) {
    makeMove(findMove<PAWNS>(move.from, move.to, move.type == type_ROOK ? chess_ROOK : chess_QUEEN));
    setState(sideToMove, castle, 0, 0); // no en passant
    ChessMove answers[MAX_CHESS_MOVES];
    return isInCheck(sideToMove) && legalMoves<PAWNS>(answers) == answers ? move_WIN : move_OK;
}

template<Pawns PAWNS>
bool ChessBasePosition<PAWNS>::read(BaseBoard const& board) {
    ChessPosition::read(board); // which judges checks by the usual pawns
    return hasKings() && !isInCheck(!sideToMove);
}

// ----- what a position is worth

namespace {

struct PieceWorth {
    ChessPiece kind;
    int value;
    int place[8][4]; // by the side's own rank, and by the distance from the nearer edge
};

constexpr int VALUE_FACTOR = 20;
// clang-format off
constexpr PieceWorth WORTH[] = {
    {chess_PAWN, 60, {{0, 0, 0, 0}, {5, 10, 10, -20}, {5, 0, 0, 5}, {0, 0, 10, 20},
                      {5, 10, 15, 25}, {15, 20, 25, 30}, {45, 45, 45, 45}, {0, 0, 0, 0}}},
    {chess_KNIGHT, 180, {{-50, -40, -30, -30}, {-40, -15, 0, 5}, {-30, 0, 15, 15}, {-30, 5, 15, 25},
                         {-30, 5, 15, 25}, {-30, 0, 15, 15}, {-40, -15, 0, 5}, {-50, -40, -30, -30}}},
    {chess_BISHOP, 180, {{-15, -10, -15, -10}, {-5, 10, 0, 5}, {-5, 5, 10, 10}, {-5, 0, 15, 10},
                         {-5, 5, 10, 10}, {-5, 0, 5, 5}, {-10, 0, 0, 0}, {-15, -10, -10, -10}}},
    {chess_ROOK, 300, {{0, 0, 5, 10}, {-5, 0, 0, 5}, {-5, 0, 0, 5}, {-5, 0, 0, 5},
                       {0, 0, 0, 5}, {0, 0, 5, 5}, {10, 15, 15, 15}, {5, 5, 5, 5}}},
    {chess_QUEEN, 540, {{-15, -10, -5, 0}, {-10, 0, 0, 0}, {-5, 0, 5, 5}, {-5, 0, 5, 10},
                        {-5, 0, 5, 10}, {-5, 0, 5, 5}, {-10, 0, 0, 0}, {-15, -10, -5, 0}}},
    {chess_KING, 0, {{15, 30, 15, 0}, {10, 10, -5, -10}, {-15, -20, -25, -25}, {-25, -30, -35, -40},
                     {-35, -40, -45, -50}, {-35, -40, -45, -50}, {-35, -40, -45, -50}, {-35, -40, -45, -50}}},
};
// clang-format on

int share(ChessBoard const& board, int side) {
    int sum = 0;
    for (PieceWorth const& piece : WORTH)
        for (int const square : nuvik::cellsOf(board.piecesOf(side, piece.kind))) {
            int const row = square / 8, column = square % 8;
            sum +=
                VALUE_FACTOR * piece.value + piece.place[side ? 7 - row : row][std::min(column, 7 - column)];
        }
    return sum;
}

} // namespace

template<Pawns PAWNS>
ChessBase<PAWNS>::ChessBase(GameSettings const& settings)
    : PositionGame<Position>(settings) {
    nuvik::showAsChess(*this);
    this->m_notation = this->m_otherNotations[0] = notation_AN_TYPE_EQ; // tells what a pawn became
    this->m_noMoveCode = move_NULL;
}

template<Pawns PAWNS>
double ChessBase<PAWNS>::judge(STONE side, Position const&, Position const& after, XMove) {
    return share(after, side) - share(after, otherSide(side));
}

template struct ChessBasePosition<Pawns::usual>;
template struct ChessBasePosition<Pawns::berolina>;
template class ChessBase<Pawns::usual>;
template class ChessBase<Pawns::berolina>;
