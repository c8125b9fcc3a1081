// Shows the rules of a draughts game to the program. What the games differ in is their row in rules.cpp.
#pragma once

#include "core/kinds/skippinggame.h"
#include "games/draughts/evaluator.h"

#include <unordered_set>

namespace draughts {

template<class Position>
class DraughtsGame : public SteppingGame<Position> {
public:
    explicit DraughtsGame(GameSettings const&);

    void onBegin(bool restart) override;
    // Finds the path of a capture that is named by its ends.
    MoveCode doMove(CELL* to, CELL* from) override;
    int pieceToGoOn() const override { return this->position().capturing; }
    wchar_t const* stuckText() const override;
    bool onDoubleSelectCell(CELL*, STONE) override { return this->position().capturing >= 0; }
    int getListMoves(GAMEMOVE* list, STONE side) override;
    int getMaxMovesForSearch(int level) const override;

    void setSubCode(int) override;
    bool isSetupModeDone() override;
    bool isShowStoneCount() const override { return !Position::hasTowers; }
    std::wstring toFEN(FenProperties const* = nullptr) const override;

protected:
    double judge(STONE side, Position const& before, Position const& after, XMove) override;
    void onNewPosition() override;

private:
    using Base = SteppingGame<Position>;

    Rules const& rules() const { return m_field.rules; }
    void offerRules();
    int openAtRandom(GAMEMOVE* list, int count) const;
    int maxPieces() const;
    bool findPath(Position const&, STONE side, int from, int to, std::vector<Step>& path,
                  std::unordered_set<uint64_t>& seen) const;
    std::wstring towersText() const;
    bool setTowers(std::wstring const& text);

    Field<Position::words> m_field;
    Evaluator<Position> m_evaluator;
    Family m_family;
};

extern template class DraughtsGame<Position<1>>;
extern template class DraughtsGame<Position<1, true>>;
extern template class DraughtsGame<Position<2>>;
extern template class DraughtsGame<Position<3>>;

} // namespace draughts
