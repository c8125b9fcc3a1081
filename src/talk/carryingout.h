// Orders to the pieces are carried out. Each function tells what was done, or why nothing was; empty: the
// order doesn't say enough.
#pragma once
#include "talk/orders.h"

namespace chat {

// --- of the pieces that stand there
std::wstring removePieces(Order const&);
std::wstring emptyCells(std::vector<CELL*> const&); // whatever stands there
std::wstring keepPieces(std::vector<NamedPieces> const& kept, STONE side = STONE_FREE); // no others of it
std::wstring movePieces(Order const&);
std::wstring exchangePieces(Order const&);
std::wstring changePieces(Order const&);

// --- of new ones
std::wstring putPieces(Order const&);
std::wstring composePosition(Order const&); // "king and rook against king"
std::wstring placeStart(Order const&);      // as a game begins, but "without the queens"

// The cells beside the piece that the order names, or before it; the nearest first, and so many of a row as
// are asked for. None: it isn't clear.
std::vector<CELL*> cellsNear(Order const&, int count = 0);

} // namespace chat
