#include "core/notation/notation.h"

#include "base/text.h"

#include <algorithm>

namespace {

constexpr wchar_t const* NAMES[] = {L"an",          L"aa",       L"u2r2",       L"checkers",   L"checkers1",
                                    L"checkers2",   L"shogi_my", L"shogi",      L"shogi_full", L"shogi1",
                                    L"shogi_full1", L"an_type",  L"an_type_eq", L"an_no_i",    L"an_stone",
                                    L"SGF",         L"hex",      L"backgammon", L"chess",      L"xiangqi",
                                    L"an0",         L"default"};

constexpr int POINTS[2][15] = {{0, 13, 14, 15, 16, 17, 18, 0, 19, 20, 21, 22, 23, 24, 25},
                               {0, 12, 11, 10, 9, 8, 7, 0, 6, 5, 4, 3, 2, 1, 0}};

} // namespace

wchar_t const* nuvik::getNotationName(MoveNotation notation) {
    return notation >= 0 && notation < notation_NONE ? NAMES[notation] : L"";
}

MoveNotation nuvik::notationByName(std::wstring const& name) {
    auto const* const found = std::ranges::find_if(NAMES, [&](auto* n) { return mylb::cmpi(n, name) == 0; });
    return MoveNotation(found - NAMES);
}

MoveNotation nuvik::storedNotation(MoveNotation notation) {
    return notation == notation_SHOGI ? notation_SHOGI_FULL : notation;
}

MoveNotation nuvik::checkNotation(std::wstring const& text, MoveNotation notation) {
    bool const numbered = notation >= notation_CHECKERS && notation <= notation_CHECKERS2;
    bool const beginsWithNumber = !text.empty() && mylb::isDigit(text[0]);
    return numbered && !beginsWithNumber ? notation_AN : notation;
}

void nuvik::diceToValue(STONE_TYPE type, int& a, int& b) {
    int const pair = type - type_DICE;
    bool const valid = pair >= 0 && pair < 36;
    a = valid ? pair / 6 + 1 : 0;
    b = valid ? pair % 6 + 1 : 0;
}

STONE_TYPE nuvik::valueToDice(int a, int b) {
    bool const valid = std::min(a, b) >= 1 && std::max(a, b) <= 6;
    return valid ? STONE_TYPE(type_DICE + (a - 1) * 6 + b - 1) : type_NO_DICE;
}

int nuvik::rowColToBackgammonPos(int row, int col) { return POINTS[row != 0][col]; }

void nuvik::backgammonPos(int point, int& row, int& col) {
    for (row = 0; row < 15; row += 14)
        for (col = 0; col < 15; ++col)
            if (POINTS[row != 0][col] == point) return;
    row = 14;
}
