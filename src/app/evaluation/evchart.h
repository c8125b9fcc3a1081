// What each move of the game was worth to the first player, as bars in the colours of the sides.
#pragma once
#include "core/board/codes.h"
#include "paint/chart/chart.h"

#include <array>

class XEngine;

namespace mylb {

// It paints its own copy of the game, so the computer may be thinking.
class EvChart : public MyChart {
public:
    struct Move {
        double value; // infinite: it has decided the game
        STONE side;

        bool operator==(Move const&) const = default;
    };

    EvChart();

    bool follow(XEngine const&); // takes the copy; true: the picture is another
    std::vector<Move> const& moves() const { return m_moves; }
    void onDrawItem(int index) override;

private:
    std::vector<Move> m_moves;
    std::array<BaseRGB, 2> m_colours; // by side
};

} // namespace mylb
