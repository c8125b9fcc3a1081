// A game in which a side without a move is skipped: its position answers move_AGAIN, and the prompt line
// says why the same side is to move again, however the game came to that position. A game whose turn has
// several steps says there which one is due (turnText).
#pragma once

#include "core/kinds/positiongame.h"

namespace nuvik {
// Such games end by counting: the result for the side that is so far ahead.
constexpr MoveCode resultOfLead(int lead) { return lead > 0 ? move_WIN : lead < 0 ? move_LOSE : move_NULL; }
// After the side's move: the enemy's turn, the own one again, or the end with that result.
MoveCode nextTurn(auto const& position, STONE side, MoveCode result = move_NULL) {
    if (position.canMove(otherSide(side))) return move_OK;
    return position.canMove(side) ? move_AGAIN : result;
}
// "Move again, please" or "You have to pass"; empty if the last move was the other side's.
std::wstring skippedTurnText(XEngine const&);
// To a person who has made a step of the turn and is to make another, with the same piece or with any.
std::wstring nextStepText(BaseGame const&);
// The text of this key while a person is to move, else none.
std::wstring textForPerson(wchar_t const* key);
} // namespace nuvik

template<GamePosition Position>
class SkippingGame : public PositionGame<Position> {
public:
    using PositionGame<Position>::PositionGame;

    // The board asks after every move, take-back and replay.
    bool onSelectCell(CELL* cell, STONE side) override {
        if (!cell || cell->m_index == this->pieceToGoOn()) tellTurn();
        return BaseGame::onSelectCell(cell, side);
    }
    void beforeComputer() override { tellTurn(); }
    void onGameEnd() override { tellTurn(); }

protected:
    virtual std::wstring turnText() const { return nuvik::skippedTurnText(*XEngine::pMe); }

private:
    void tellTurn() { this->m_pBoard->setStandingPrompt(this->m_isEnded ? L"" : turnText()); }
};

// A game in which a move may go on, as a capture does, or in which a turn has several moves.
template<GamePosition Position>
class SteppingGame : public SkippingGame<Position> {
public:
    using SkippingGame<Position>::SkippingGame;

protected:
    std::wstring turnText() const override { return nuvik::nextStepText(*this); }
};
