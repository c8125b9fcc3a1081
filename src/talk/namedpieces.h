// The pieces that a sentence is about: "the black pawns", "a white king on g1", "the one on 14".
#pragma once
#include "core/board/cell.h"

#include <optional>
#include <string>
#include <vector>

namespace chat {

struct NamedPieces {
    STONE side = STONE_FREE;        // free: none is named
    std::optional<STONE_TYPE> kind; // nothing: any
    bool isNamed = false;           // by its kind, or as a "piece"
    bool isOne = false;
    int count = 0;            // "three pawns"; none: it isn't told
    std::vector<CELL*> cells; // empty: none is named

    bool means(CELL const&) const;
};

// In their order. Each has the cells that are named behind it, and the first also those before it: "on e4 a
// pawn". Colours alone are left out: "white to move".
std::vector<NamedPieces> piecesNamedIn(std::wstring const& sentence);

STONE colourCalled(std::wstring const& word); // "white", "blacks"; free: it is no side's name
// The side of the person who says it, as it is told ("I'm black") or played; free: people play both.
STONE personIn(std::wstring const& sentence);
// The side that "white", "my" or "his" means; free: none.
STONE sideCalled(std::wstring const& word, STONE person);

// The name of the side that the person wants to play: "you take white" leaves them the other. Empty: none is
// named.
std::wstring sideWantedIn(std::wstring const& sentence);

} // namespace chat
