// The rules of the camelot games. A piece steps to a free cell beside it, canters over its friends, or jumps
// over enemies and takes them. Who can jump has to, and goes on while he can; a knight may canter first, and
// has to jump if its canter ends before an enemy. Only a jump leads into one's own castle, and the piece has
// to leave at once. A piece in the enemy's castle stays; who fills that castle or takes every enemy wins.
#pragma once

#include "core/board/board.h"
#include "games/camelot/version.h"

struct CamelotPos {
    using Set = HopBoard::Set;

    explicit CamelotPos(CamelotField const* = nullptr); // at the start

    CamelotField const* field;
    Set pieces[2];
    Set knights;     // of both sides
    int jumper = -1; // the piece that has to jump on in this turn

    int moves(STONE side, XMove* list) const; // a chain of canters is one move, and so is each jump
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const;

    HopBoard::Chains chains(int from) const; // of canters
    Set inOwnCastle(STONE side) const { return pieces[side] & field->castle[side]; }
    Set inEnemyCastle(STONE side) const { return pieces[side] & field->castle[otherSide(side)]; }
    bool fillsCastle(STONE side) const { return inEnemyCastle(side) == field->castle[otherSide(side)]; }
    Set movers(STONE side) const; // the pieces that castles and a begun turn leave the choice of
    bool mustCapture(STONE side) const;

private:
    Set free() const { return field->cells - pieces[STONE_X] - pieces[STONE_O]; }
    Set jumps(STONE side, int from) const;
    Set quietTargets(STONE side, int from) const;
    Set capturingTargets(STONE side, int from) const;
};
