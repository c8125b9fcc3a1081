// Orders to the pieces of a position that is being set up. Each is empty if the text isn't such an order.
#pragma once
#include "talk/namedpieces.h"

namespace chat {

std::wstring arrange(std::wstring const& line);       // any of these, or several
std::wstring placeAsTold(std::wstring const& pieces); // the typed commands "place" and "remove"
std::wstring removeAsTold(std::wstring const& pieces);
bool isArranging(std::wstring const& question); // asks it for one of them

std::wstring putPieces(std::wstring const& text);  // "a white king on g1", "two more pawns"
std::wstring movePieces(std::wstring const& text); // "the knight from b1 to c3", "the king one to the left"
std::wstring exchangePieces(std::wstring const& text); // "swap the king and the queen"
std::wstring changePieces(std::wstring const& text);   // "make the black ones white", "turn it into a king"
std::wstring correctLast(std::wstring const& text);    // "no, on e8", "sorry, white": what was just put there
std::wstring unknownPiece();                           // asks which is meant
std::wstring whyNoCorrection(std::wstring const& text);
std::wstring
composePosition(std::wstring const& text); // "king and rook against king", "the start without queens"

bool asksToRemove(std::wstring const& text);
std::wstring removePieces(std::wstring const& text); // "the black pawns", "all but the kings"
std::wstring keepPieces(std::vector<NamedPieces> const& kept);
std::wstring strangeColourIn(std::wstring const& text); // "the red ones" are nobody's in chess

std::wstring
placeStart(std::wstring const& text = {}); // the pieces as a game begins, but "without the queens"

} // namespace chat
