// The fixed settings of one game, a row of the games' table. BaseGame takes them over when it is built.
#pragma once

#include "base/messagecode.h"
#include "core/board/codes.h"

#include <array>

struct BoardSize {
    int rows = 0, cols = 0;

    bool operator==(BoardSize const&) const = default;
};

using NotationList = std::array<MoveNotation, 4>; // ended by notation_NONE
constexpr NotationList notations(MoveNotation first, MoveNotation second = notation_NONE,
                                 MoveNotation third = notation_NONE) {
    return {first, second, third, notation_NONE};
}

struct GameSettings {
    GAME_CODE code = game_NONE;
    wchar_t const* key = L""; // names the help page and the texts "..._move", "..._history", "..._goal"
    MSGCode name = msg_NONE;
    MSGCode menuLabel = msg_NONE; // none: the name
    GAME_GROUP group = group_MISC;

    int rows = 0, cols = 0;
    int dimension = 8;
    int hexFirstRow = 0, hexLongestRow = 0; // hexagons: cells of those rows
    std::array<BoardSize, 18> sizes{};      // offered, ended by 0 x 0

    MoveKind moveKind = kind_PLACE;
    BoardKind boardKind = field_CELLS;
    PieceLook sideNaming = pieces_STONES;
    MarkStyle markStyle = mark_NONE;
    MoveNotation notation = notation_DEFAULT;
    NotationList otherNotations = notations(notation_AN);
    PDN_GAME_TYPE pdnType = pdn_NONE;
    bool firstIsBlack = true;
    bool mirrorRows = false, mirrorCols = false, transpose = false; // how opening lines also match
    STONE_TYPE minType = type_STONE, maxType = type_STONE;

    int levels = 2, level = 2;
    int depthFactor = 1, depthOffset = 0;
    SearchMode searchMode = search_BUILT_IN;
    bool transpositionTable = false, moveStatistics = false;
    bool allowPass = false, ownAdvice = false, onePlayer = false, puzzle = false, offersSetup = true;
    bool offersEngines = false, needsEngine = false;
    int engineLevels = 0;
    int subCode = 0;

    wchar_t const* openingBook = L""; // file name
    wchar_t const* helpName = L"";
    wchar_t const* searchText = L"";
    wchar_t const* articleName = L"";
};
