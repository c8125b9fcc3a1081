// The pieces that a sentence is about: "the black pawns", "a white king on g1", "the one on 14".
#pragma once
#include "talk/orderwords.h"

#include <string>

namespace chat {

struct NamedPieces {
    STONE side = STONE_FREE;          // free: none is named
    std::optional<STONE_TYPE> kind{}; // nothing: any
    bool isNamed = false;             // by its kind, or as a "piece"
    bool isOne = false;
    int count = 0;              // "three pawns"; none: it isn't told
    std::vector<CELL*> cells{}; // empty: none is named

    bool areCalled = false; // the cells, by their own names
    bool isKnown = false;   // "the", and not "a"
    bool isNew = false;     // "another"
    bool isOther = false;   // "the other": not the last one
    bool areAll = false;    // "all", or on each of the cells
    bool isLast = false;    // "it": what was changed last
    bool isOwned = false;   // "Black only gets pawns" says nothing of White's

    bool isNothing() const; // "the"
    bool isSide() const;    // and no more: "white"
    bool means(CELL const&) const;
};

bool isCount(NamedPieces const&); // and no more: "two"

// A sentence as its grammar sees it: pieces, and the words between them.
struct Part {
    Sense sense = Sense::PIECE; // anything else: such a word
    NamedPieces pieces;
    QString text;
};
std::vector<Part> partsOf(std::vector<Token> const&);

// In their order. Each has the cells that are named behind it, and the first also those before it: "on e4 a
// pawn". Colours alone are left out: "white to move".
std::vector<NamedPieces> piecesNamedIn(std::wstring const& sentence);

} // namespace chat
