// A position that is set up by typing: "put the white king on g1 and the black one on g8".
#pragma once
#include "core/board/codes.h"

#include <string>

namespace chat {

std::wstring swapPieces();                             // each becomes the other side's
std::wstring mirrorPosition(std::wstring const& text); // left to right, or "the same for black"
std::wstring clearBoard();

std::wstring whetherPlayable(); // may a game begin from this position, and if not, why
std::wstring whyNotPlayable();  // empty: it may
bool isInCheckInSetup(STONE side);
std::wstring checksInSetup();
std::wstring limitOfPieces();
std::wstring fenInSetup(); // or why no game can begin from it
std::wstring readFenInSetup(std::wstring const& fen);
std::wstring missingInOrder(std::wstring const& text);   // "I still need the colour and the cell"
std::wstring whatStandsOn(std::wstring const& question); // the cells that it names, or the whole board
std::wstring examplePiece();                             // "white pawn on e4", as it can be typed
std::wstring choosingAPiece();                           // what clicks on a cell put there

} // namespace chat
