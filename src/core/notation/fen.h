// The letters of pieces, and the dialects in which games and engines write positions.
#pragma once

#include "core/board/codes.h"

#include <optional>
#include <string>
#include <utility>
#include <vector>

class BaseBoard;

namespace nuvik {

wchar_t toChar(STONE, STONE_TYPE);
char toAsciiChar(STONE, STONE_TYPE);
STONE_TYPE stoneTypeFromChar(wchar_t letter, int base);      // of kinds from base upwards; type_STONE: none
STONE_TYPE fromChar(int base, wchar_t letter, STONE& stone); // unknown: a free cell

} // namespace nuvik

// What a text tells of a position.
struct TextPosition {
    struct Piece {
        STONE stone = STONE_FREE;
        STONE_TYPE type = type_STONE;

        bool operator==(Piece const&) const = default;
    };
    std::vector<Piece> cells; // in the board's order
    STONE side = STONE_X;     // to move
};

class FenProperties {
public:
    wchar_t fenStX = L'B';
    wchar_t fenStO = L'W';
    wchar_t fenb = L'b';
    wchar_t fen1stSt = L'B'; // the side that moves first
    bool fenfull = false;    // with move counters
    std::vector<std::pair<STONE_TYPE, wchar_t>> fenx, feno;

    void clear() { *this = {}; }
    void copy(FenProperties const& other) { *this = other; }
    bool setValue(std::wstring const& key, std::wstring const& value); // false: no such key
    void addToX(wchar_t letter, STONE_TYPE type) { fenx.emplace_back(type, letter); }
    void addToO(wchar_t letter, STONE_TYPE type) { feno.emplace_back(type, letter); }
    STONE_TYPE typeX(wchar_t) const; // type_NO_DICE: none
    STONE_TYPE typeO(wchar_t) const;
    wchar_t charX(STONE_TYPE) const;
    wchar_t charO(STONE_TYPE) const;

    // None: no position of such a board. Case doesn't matter in letters of sides, only in those of pieces.
    std::optional<TextPosition> fromFen(BaseBoard const&, std::wstring const& text) const;
    std::optional<TextPosition> fromCheckersFen(BaseBoard const&, std::wstring const& text,
                                                MoveNotation) const;
};
