// Chess, with a search of its own.
#pragma once

#include "core/game/withcheck.h"
#include "core/kinds/positiongame.h"
#include "games/chess/chesssearch.h"

namespace nuvik {
int chessTypeToInt(STONE, STONE_TYPE); // as a ChessPiece
STONE_TYPE intToStoneType(int piece);
void showAsChess(BaseGame&); // its targets, captures by dragging, and kings for the sides
} // namespace nuvik

// The chess board as the program's games see it.
struct ChessPosition : ChessBoard {
    template<Pawns>
    int listMoves(STONE side, XMove* list) const;

    int moves(STONE side, XMove* list) const { return listMoves<Pawns::usual>(side, list); }
    MoveCode play(STONE side, XMove);
    uint64_t key() const { return hashKey; }
    bool read(BaseBoard const&);
    STONE stone(int cell) const;
    STONE_TYPE type(int cell) const { return nuvik::intToStoneType(squares[cell]); }
};

class Chess : public PositionGame<ChessPosition>, public WithCheck {
public:
    Chess();

    void onBegin(bool) override { startFrom({ChessBoard::start()}); }
    MoveCode onMove(MOVE_TYPE, CELL* to, CELL* from) override;
    void search() override;
    bool isInCheck(STONE side) const override {
        return position().isAttacked(position().kingSquare(side), !side);
    }
    void setSubCode(int code) override { m_subCode = code != 0; } // 1: without the fifty-move rule

    void afterPermanentMove(XMoveH const&) override;
    bool textForMove(std::wstring&, MoveCode, XMoveH const&) override;
    bool onSelectMove(CELL* to, CELL* from) override; // asks what a pawn becomes

    void afterSetupModeOn() override { m_gameSetup.clear(); }
    bool isSetupModeDone() override;
    std::wstring toFEN(FenProperties const* = nullptr) const override;
    bool fromFEN(std::wstring const&, FenProperties const* = nullptr) override;
    void moveToSetPos(std::string& out, XMoveH const&) const override;
    MoveNotation getMoveNotation() const override { return notation_AN_TYPE_EQ; } // stored so, however shown
    void setMoveNotation(MoveNotation) override;
    std::wstring saveGameAttr() const override;
    void loadGameAttr(std::wstring const& name, std::wstring const& value) override;

protected:
    double judge(STONE side, ChessPosition const& before, ChessPosition const& after, XMove) override;
    std::wstring whyEnded(MoveCode, STONE mover) const override;

private:
    bool hasFiftyMoveRule() const { return m_subCode == 0; }
    bool isFiftyMoveDraw() const { return hasFiftyMoveRule() && position().fiftyMoveCount >= FIFTY_MOVES; }

    ChessSearch m_search;
};
