// The positions of the tafl games and of Breakthru.
#pragma once

#include "core/board/board.h"
#include "core/board/recentkeys.h"
#include "games/tafl/rules.h"

// What both share: the pieces, and the rules that keep a game from going on for ever.
struct TaflPieces {
    using Set = TaflField::Set;
    static constexpr int MOST_MOVES = 400; // the last one draws, unless it wins
    static constexpr int CIRCLE = 4;       // moves: both sides there and back

    explicit TaflPieces(TaflField const* = nullptr); // at the start

    TaflField const* field;
    Set men[2]; // with the king
    int king = -1;
    int moveCount = 0;
    RecentKeys<2 * CIRCLE> recent;

    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const { return cell == king ? type_CHESS_KING : type_PAWN; }

    Set occupied() const { return men[0] | men[1]; }
    Set slides(int cell) const { return field->board->rookMoveClean(occupied(), cell); }

protected:
    void carry(STONE side, XMove);
    MoveCode counted(MoveCode); // notes the move just made, which may be the last one allowed
};

struct TaflPos : TaflPieces {
    using TaflPieces::TaflPieces;

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);

    Set targets(int cell) const; // whether the move repeats or not
    int closedSidesOfKing() const;
};

// Ships slide, and take by a diagonal step. A turn is two slides of different ships, or one capture, or one
// move of the flagship. The flagship wins on the edge, the blockade by taking it.
struct BreakthruPos : TaflPieces {
    using TaflPieces::TaflPieces;

    int pendingCell = -1; // of the ship that has made the turn's first move

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return TaflPieces::key() + uint64_t(pendingCell); }
    bool read(BaseBoard const&);

    Set targets(int cell) const;
};

// Would the move bring up a position for the third time, four moves after the last?
template<class Position>
bool repeats(Position const& position, STONE side, XMove move) {
    constexpr int ONCE = TaflPieces::CIRCLE - 1, TWICE = 2 * TaflPieces::CIRCLE - 1; // before the last move
    auto const& recent = position.recent;
    if (recent.size() <= TWICE || recent.ago(ONCE) != recent.ago(TWICE)) return false;
    Position after = position;
    after.play(side, move);
    return after.recent.ago(0) == recent.ago(ONCE);
}
