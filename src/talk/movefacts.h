// What can be moved and taken in the position on the board. A question may name a piece or a cell.
#pragma once
#include <string>

class BaseGame;

namespace chat {

std::wstring legalMoves(BaseGame const&, std::wstring const& question);
std::wstring choiceNow(BaseGame const&, std::wstring const&); // for somebody who thinks that there is no move
std::wstring obstacle(BaseGame const&);                       // what leaves little choice; empty: nothing
std::wstring ruleOfNamed(BaseGame const&, std::wstring const& question);
std::wstring pieceNamedFirst(BaseGame const&, std::wstring const& question); // by its kind; empty: none

std::wstring clicks(BaseGame const&); // that make a move
std::wstring marksOfMoves(BaseGame const&);
std::wstring wayAhead(BaseGame const&);                                  // of either side
std::wstring placeOfCell(BaseGame const&, std::wstring const& question); // on the screen

// How many pieces stand where the other side began, and how far the others have to go.
std::wstring arrived(BaseGame const&);
std::wstring jumps(BaseGame const&); // of Halma, that can be made now

std::wstring dangers(BaseGame const&, std::wstring const& question);
std::wstring winsAtOnce(BaseGame const&);  // either side, with its next move
std::wstring takenPieces(BaseGame const&); // so far
std::wstring biggestCapture(BaseGame const&, std::wstring const& question);

} // namespace chat
