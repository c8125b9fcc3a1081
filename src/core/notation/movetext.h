// Inside the core: what the notations share that name a piece instead of its cell.
#pragma once

#include "core/board/board.h"
#include "core/notation/fen.h"

#include <string>
#include <vector>

namespace movetext {

using Piece = TextPosition::Piece;

// The position before a recorded move, but for what it captured: that cell is free.
std::vector<Piece> positionBefore(BaseBoard const&, XMoveH const&);

bool namesPieces(MoveNotation); // so a move can be read only where it is played

// Of the side to move.
std::vector<XMove> legalMoves(BaseBoard const&);

// What stands on the target after a legal move.
STONE_TYPE typeAfter(BaseBoard const&, XMove);

std::wstring withoutBlanks(std::wstring const&);

// Chess: "Nf3", "exd5", "g1Nf3", "O-O".
std::wstring printChess(BaseBoard const&, XMoveH const&);
bool readChess(BaseBoard const&, std::wstring text, XMove&);

// Xiangqi: piece, file, direction, steps or file: "R1+3", "+P=5".
std::wstring printXiangqi(BaseBoard const&, XMoveH const&);
bool readXiangqi(BaseBoard const&, std::wstring const& text, XMove&);

// Shogi: "P7g-7f", "P*5e", "+B8h-2b".
std::wstring printShogi(MoveNotation, CELL const* from, CELL const* to, STONE_TYPE after, wchar_t separator);
bool readShogi(BaseBoard const&, std::wstring text, MoveNotation, XMove&);

} // namespace movetext
