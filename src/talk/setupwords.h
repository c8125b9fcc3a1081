// A position that is set up by typing: "put the white king on g1 and the black one on g8".
#pragma once
#include <string>

namespace chat {

// These answer nothing if the text doesn't name the pieces and their cells.
std::wstring placeNamed(std::wstring const& text);
std::wstring moveNamed(std::wstring const& text); // "the knight from b1 to c3", "swap the king and the queen"
std::wstring removeTyped(std::wstring const& text); // "the black pawns", "the one on g8", "all but the kings"
std::wstring placeStart();                          // the pieces as a game begins
std::wstring swapPieces();                          // each becomes the other side's
std::wstring clearBoard();
std::wstring undoInSetup(); // the last of these changes

std::wstring whetherPlayable(); // may a game begin from this position, and if not, why
std::wstring fenInSetup();      // or why no game can begin from it
std::wstring whatStandsOn(std::wstring const& question); // the cells that it names
std::wstring examplePiece();                             // "white pawn on e4", as it can be typed
std::wstring choosingAPiece();                           // what clicks on a cell put there

} // namespace chat
