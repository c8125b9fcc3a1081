// The rules of shogi. Sente (X) begins. A piece that is taken goes into the taker's hand, and may be dropped
// on a free cell instead of a move. A move into, within or out of the last three rows may promote, and must
// if the piece could never move again. Who has no move has lost.
#pragma once

#include "core/notation/shogipieces.h"
#include "games/eastern/pieceboard.h"

#include <optional>

class ShogiPos : public PieceBoard<ShogiPos, 9, xshogi::PIECES, type_SHOGI_KING, 3> {
public:
    struct Weights {
        double material = 5;
        double bishopFreedom = 6, rookFreedom = 6, knightFreedom = 1, silverFreedom = 2, goldFreedom = 2;
        double strongPawn = 2, distance = 1, kingFreedom = 2;
        double kingPawn = 4, kingGold = 25, kingSilver = 25, knightPawn = 2, castle = 5;
    };
    static constexpr int BEAM[] = {500, 50, 40, 40, 40, 30, 30, 8, 4, 2};
    static constexpr int CAPTURE_PLIES = 3;
    static constexpr bool CAPTURES_MATE = true;
    static constexpr int ZONE = 6; // the first rank on which pieces promote

    static ShogiPos start();
    static std::optional<ShogiPos> fromFEN(std::wstring const&); // its form is checked, not its pieces
    std::wstring toFEN(int moveNumber) const;
    std::wstring fault() const; // why the pieces can't stand so; empty: they can
    static std::wstring sideName(STONE side) { return side == STONE_X ? L"Sente" : L"Gote"; }
    static std::wstring tooMany(std::wstring const& pieces, STONE side) {
        return L"Too many " + pieces + L" for " + sideName(side);
    }

    int inHand(STONE owner, STONE_TYPE type) const { return m_hands[owner][type - type_SHOGI_PAWN]; }
    void addToHand(STONE owner, STONE_TYPE, int count); // below 0: takes away

    // A move's type is what stands on its target afterwards; of two moves the one that doesn't promote is
    // first.
    int legalMoves(XMove* list) const { return allMoves(list, Promotion::byChoice); }
    int searchMoves(XMove* list) const { return allMoves(list, Promotion::always); }
    int captures(XMove* list) const { return boardMoves(list, pieces(otherSide(side)), Promotion::always); }
    int gain(XMove) const;
    void make(XMove);

    bool isInCheck(STONE owner) const;
    bool hasMove() const;
    bool isMated() const { return isInCheck(side) && !hasMove(); }

    int king(STONE owner) const { return pieces(owner, type_SHOGI_KING).first(); }
    static Set reach(STONE owner, STONE_TYPE, int cell, Set const& occupied); // own pieces included

    double eval(STONE owner, Weights const&) const;

private:
    enum class Promotion { byChoice, always };

    bool isAttacked(int cell, STONE owner, Set const& occupied, Set const& enemies) const;
    bool isSafe(int from, int to) const;
    Set exposingPieces() const;
    Set dropCells() const;
    Set pawnDrops(Set cells) const;
    int boardMoves(XMove* list, Set const& targets, Promotion) const;
    int drops(XMove* list) const;
    int allMoves(XMove* list, Promotion) const;

    bool readHands(std::wstring_view);
    double sideValue(STONE owner, Weights const&) const;

    uint8_t m_hands[2][std::size(xshogi::HAND_KINDS)] = {};
};
