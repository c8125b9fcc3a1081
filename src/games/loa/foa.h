// Fields of action: twelve numbered stones a side move as in Lines of action. One without any neighbour may
// also go along its lines, over all others, to a free cell beside two stones. Who has taken five numbers in
// a row has won.
#pragma once

#include "core/kinds/positiongame.h"
#include "games/loa/actionlines.h"

struct FoaPosition : StoneSets {
    static constexpr int STONES = 12, RUN_TO_WIN = 5;

    std::array<uint8_t, 64> numbers{}; // by cell, 0 on a free one
    unsigned taken[2] = {};            // by the side: bit = the number

    static FoaPosition start();

    int moves(STONE side, XMove* list) const;
    MoveCode play(STONE side, XMove);
    uint64_t key() const;
    bool read(BaseBoard const&) { return false; } // the text of a board has no letters for numbers

    int bestRun(STONE side) const; // the most that it has taken of five numbers in a row
};

class Foa : public PositionGame<FoaPosition> {
public:
    Foa();
    void onBegin(bool) override { startFrom(FoaPosition::start()); }

protected:
    double judge(STONE side, FoaPosition const& before, FoaPosition const& after, XMove) override;
    void onNewPosition() override;
};
