// The games in which enclosed discs turn: Othello and its reverse on 8 x 8, Annexation on a cross, MacBeth on
// hexagons with holes.
#pragma once

#include "games/othello/boards.h"
#include "games/othello/position.h"

// Each counts for the mover less the same for the enemy.
struct OthelloWeights {
    double cell = 1;
    double mobility = 10;
    double frontier = 32; // against discs beside a free cell
    double stable = 900;
    double edge = 2;    // on 8 x 8 only
    double total = 1;   // discs
    double parity = 10; // for leaving an even number of free cells
};

template<class Board>
class OthelloBase : public SkippingGame<OthelloPosition<Board>> {
public:
    using Position = OthelloPosition<Board>;

    explicit OthelloBase(GameSettings const&);

    wchar_t const* refusalText(CELL const&, CELL const& to) const override {
        return to.isFree() ? L"othello_enclose" : nullptr;
    }

protected:
    static constexpr bool IS_SQUARE = std::same_as<Board, SquareBoard>;

    double judge(STONE side, Position const& before, Position const& after, XMove) override;
    void onNewPosition() override;
    void startWith(std::initializer_list<int> x, std::initializer_list<int> o);
    void startInCentre();

    Board m_board;
    bool m_reverse = false;

private:
    double discValue(Position const&, STONE side) const;

    OthelloWeights m_weights;
};

class Othello : public OthelloBase<SquareBoard> {
public:
    Othello();

    void onBegin(bool) override { startInCentre(); }
    void afterPermanentMove(XMoveH const&) override;
};

class OthelloReverse : public OthelloBase<SquareBoard> {
public:
    OthelloReverse();

    void onBegin(bool) override { startInCentre(); }
};

class Annexation : public OthelloBase<CellBoard> {
public:
    Annexation();

    void onBegin(bool) override;
};

class MacBeth : public OthelloBase<CellBoard> {
public:
    MacBeth();

    void onBegin(bool) override;
};

extern template class OthelloBase<SquareBoard>;
extern template class OthelloBase<CellBoard>;
