// Shakti: a king and two queens a side on 7 x 7 cells, with blocks on the others but the corners. A piece
// goes along a line over free cells to the first block and leaves a block behind. A queen may go on to the
// second, and the first is gone. A king in check may take a queen. Mate wins; against a side that can't move,
// the other moves again.
#pragma once

#include "core/board/stonesets.h"
#include "core/game/withcheck.h"
#include "core/kinds/skippinggame.h"

#include <cstdint>

struct ShaktiPosition : StoneSets {
    uint64_t kings = 0;

    static ShaktiPosition start();

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return mixBits(StoneSets::key() ^ kings); }
    bool read(BaseBoard const&);
    STONE_TYPE type(int cell) const;

    bool canMove(STONE side) const;
    bool isInCheck(STONE side) const;

private:
    uint64_t targets(STONE side, int from, int direction, bool inCheck) const;
    ShaktiPosition after(STONE side, XMove) const;
};

// Each counts for the mover less the same for the enemy.
struct ShaktiWeights {
    double stones = 1000;
    double moves = 1;       // blocks that a piece sees
    double kingAttack = 20; // pieces that see the enemy king
};

class Shakti : public SkippingGame<ShaktiPosition>, public WithCheck {
public:
    Shakti();

    void onBegin(bool) override { startFrom(ShaktiPosition::start()); }
    bool isInCheck(STONE side) const override { return position().isInCheck(side); }

protected:
    double judge(STONE side, ShaktiPosition const& before, ShaktiPosition const& after, XMove) override;
    void onNewPosition() override;

private:
    ShaktiWeights m_weights;
};
