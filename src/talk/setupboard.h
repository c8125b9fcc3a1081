// The position that is being set up, and what was last changed in it by words.
#pragma once
#include "talk/gamecopy.h"
#include "talk/namedpieces.h"

#include <functional>
#include <string>
#include <vector>

namespace chat {

bool takesPiece(CELL const&);
std::wstring namesOf(std::vector<CELL*> const&);                 // "e4, e5 and 3 more"
std::wstring pieceNameOf(CELL const&);                           // "white king", "nothing"
std::wstring piecesNamedOn(std::vector<CELL*> const&);           // "white king e1, black pawn e5"
std::wstring nameOf(STONE side, std::optional<STONE_TYPE> kind); // "white king", "pawn", "black piece"

// Those that are meant; of several rooks "the rook" is the one that was put there last.
std::vector<CELL*> standing(NamedPieces const&);
std::wstring whichOf(std::vector<CELL*> const&); // asks it
std::wstring whyOneKing(STONE side);             // none: of either
std::wstring whyNone(NamedPieces const&);        // "e4 is empty."
std::wstring whyUnknown();                       // nothing was put there last that "it" could be

// The cells are those that it is about, if all is so already.
void changePosition(std::function<void()> const& change, std::vector<CELL*> const& cells = {});
void setPosition(std::wstring const& position); // as a part of a change
std::wstring positionInSetup();
void joinChanges(std::wstring const& before);     // all since then are taken back at once
void restorePosition(std::wstring const& before); // as if nothing had been changed
void letBeMoved();                                // a cell that is named next is where the piece shall stand
bool mayBeMoved();
std::vector<CELL*> placedLast(); // where the last change put pieces, if nothing has changed since
std::wstring undoInSetup();

std::wstring noPieceOn(CELL const&);      // and where the nearest one can
void carry(CELL& from, CELL& to);         // as a part of a change
std::wstring putOn(CELL& from, CELL& to); // as a change of its own
std::wstring moveAll(std::vector<CELL*> const& from, std::vector<CELL*> const& to); // each to its own
void put(CELL&, STONE side, STONE_TYPE kind);                                       // as a part of a change

std::optional<Piece> removedLast(); // the first of them, if nothing was put there

Pieces piecesAtStart(); // of a game

} // namespace chat
