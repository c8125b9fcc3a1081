// The rules of xiangqi. Red (X) begins. Generals and advisors stay in their palace and elephants on their
// side of the river; a horse or an elephant can be blocked; a cannon captures over one piece; the generals
// may not face each other. Who has no move has lost.
#pragma once

#include "games/eastern/pieceboard.h"

#include <optional>

namespace xiangqi {

struct Piece {
    std::wstring_view letters; // in a FEN, for Red
    wchar_t const* plural;     // in messages
    int limit;                 // so many has a side
    int value;
};

// By STONE_TYPE, from the soldier.
inline constexpr Piece PIECES[] = {{L"P", L"pawns", 5, 30},     {L"B", L"elephants", 2, 120},
                                   {L"A", L"advisors", 2, 120}, {L"N", L"horses", 2, 270},
                                   {L"C", L"cannons", 2, 285},  {L"R", L"chariots", 2, 600},
                                   {L"K", L"generals", 1, 6000}};

constexpr Piece const& piece(STONE_TYPE type) { return PIECES[type - type_XQ_PAWN]; }

// What a piece is worth more on this point. A general, advisor or elephant never stands where it is 0.
int pointValue(STONE owner, STONE_TYPE, int cell);

} // namespace xiangqi

class XiangqiPos : public PieceBoard<XiangqiPos, 10, xiangqi::PIECES, type_XQ_PAWN, 4> {
public:
    struct Weights {
        double material[3] = {30, 40, 50}; // by phase
        double cannonAgainstKing = 20, linkedCannons = 5, cannonsWithoutHorse = 10;
        double linkedHorses = 5, horseBlocker = 50;
        double horseMobility = 10, cannonMobility = 2, chariotMobility = 5, weakChariot = 1;
    };
    static constexpr int BEAM[] = {60, 60, 50, 50, 40, 30, 30, 8, 4, 2};
    static constexpr int CAPTURE_PLIES = 30; // as long as there are any
    static constexpr bool CAPTURES_MATE = false;

    static XiangqiPos start();
    static std::optional<XiangqiPos> fromFEN(std::wstring const&); // its form is checked, not its pieces
    std::wstring toFEN(int moveNumber) const;
    std::wstring fault() const; // why the pieces can't stand so; empty: they can

    void put(int cell, STONE owner, STONE_TYPE);
    int legalMoves(XMove* list) const { return generate(list, sets().m_all - pieces(side)); }
    int searchMoves(XMove* list) const { return legalMoves(list); }
    int captures(XMove* list) const { return generate(list, pieces(otherSide(side))); }
    int gain(XMove) const;
    void make(XMove);

    bool isInCheck(STONE owner) const; // also by the other general
    bool hasMove() const;
    bool isMated() const { return (isInCheck(side) || pieces(side).count() == 1) && !hasMove(); }

    double eval(STONE owner, Weights const&) const;

private:
    int general(STONE owner) const { return pieces(owner, type_XQ_KING).first(); }
    Set reach(int cell, STONE owner) const; // own pieces included
    bool isAttacked(int cell, STONE owner, Set const& occupied, Set const& enemies) const;
    bool isSafe(int from, int to) const;
    int generate(XMove* list, Set const& targets) const;
    void count(int cell, STONE owner, int sign);

    double cannonsValue(STONE owner, Weights const&) const;
    double horsesValue(STONE owner, Weights const&) const;
    double chariotsValue(STONE owner, Weights const&) const;

    int m_material = 0, m_points = 0; // Red's less Blue's
};
