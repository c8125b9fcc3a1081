// Chess for the built-in search, as a base for variants: without en passant and without draws by fifty moves
// or by material; a pawn becomes a queen or a rook. In Berolina chess it steps diagonally and takes straight
// ahead.
#pragma once

#include "games/chess/chess.h"
#include "games/settings.h"

template<Pawns PAWNS>
struct ChessBasePosition : ChessPosition {
    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    bool read(BaseBoard const&);

    bool isInCheck(int side) const { return isAttacked<PAWNS>(kingSquare(side), !side); }
};

template<Pawns PAWNS = Pawns::usual>
class ChessBase : public PositionGame<ChessBasePosition<PAWNS>>, public WithCheck {
public:
    using Position = ChessBasePosition<PAWNS>;

    explicit ChessBase(GameSettings const&);

    void onBegin(bool) override { this->startFrom({{ChessBoard::start()}}); }
    bool isInCheck(STONE side) const override { return this->position().isInCheck(side); }
    int getMaxMovesForSearch(int level) const override { return std::max(level - 10, 2); }

protected:
    double judge(STONE side, Position const& before, Position const& after, XMove) override;
};

class BerolinaChess : public ChessBase<Pawns::berolina> {
public:
    BerolinaChess()
        : ChessBase(settings::BerolinaChess) {}
};
