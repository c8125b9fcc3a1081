#include "core/notation/fen.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/board/board.h"
#include "core/notation/notation.h"

#include <algorithm>
#include <string_view>

namespace {

using namespace std::string_view_literals;

// By STONE_TYPE; the two kinds without a meaning have no letter.
constexpr std::wstring_view LETTERS[2] = {L"xXmfpbnrqk\0\0kpnbrlgsefadycpeahcrkut"sv,
                                          L"oOMFPBNRQK\0\0KPNBRLGSEFADYCPEAHCRKUT"sv};

wchar_t letterOf(STONE side, STONE_TYPE type) {
    return LETTERS[side][size_t(type) < LETTERS[side].size() ? type : type_STONE];
}

bool sameLetter(wchar_t a, wchar_t b) { return mylb::lowerCase(a) == mylb::lowerCase(b); }

// How many cells the digits at the start of the text skip: the longest number that still fits.
int readRun(std::wstring_view text, int room, size_t& length) {
    int run = 0;
    length = 0;
    while (length < text.size() && mylb::isDigit(text[length])) {
        int const longer = run * 10 + (text[length] - L'0');
        if (longer > room) break;
        run = longer;
        ++length;
    }
    return run;
}

// The cells of "c3", "18" or "31-50". None: there is no such square.
std::vector<int> readSquares(BaseBoard const& board, std::wstring const& text, MoveNotation numbers) {
    size_t const dash = text.find(L'-');
    if (dash == text.npos) {
        int const index = board.fromString(text, nuvik::checkNotation(text, numbers), nullptr);
        return index < 0 ? std::vector<int>() : std::vector{index};
    }
    std::vector<int> cells;
    for (int number = mylb::toInt(text); number <= mylb::toInt(text.substr(dash + 1)); ++number) {
        cells.push_back(board.fromString(std::to_wstring(number), numbers, nullptr));
        if (cells.back() < 0) return {};
    }
    return cells;
}

} // namespace

// ----- letters

wchar_t nuvik::toChar(STONE stone, STONE_TYPE type) {
    switch (stone) {
    case STONE_X:
    case STONE_X_MARKED:
    case STONE_X_KILLED: return letterOf(STONE_X, type);
    case STONE_O:
    case STONE_O_MARKED:
    case STONE_O_KILLED: return letterOf(STONE_O, type);
    case STONE_BLOCKED: return L'#';
    default: return L'.';
    }
}

char nuvik::toAsciiChar(STONE stone, STONE_TYPE type) { return char(toChar(stone, type)); }

STONE_TYPE nuvik::stoneTypeFromChar(wchar_t letter, int base) {
    STONE stone;
    return fromChar(base, letter, stone);
}

STONE_TYPE nuvik::fromChar(int base, wchar_t letter, STONE& stone) {
    stone = letter == L'#' ? STONE_BLOCKED : STONE_FREE;
    if (!letter) return type_STONE;
    for (size_t type = std::max(base, 0); type < LETTERS[0].size(); ++type)
        for (STONE side : {STONE_X, STONE_O})
            if (LETTERS[side][type] == letter) {
                stone = side;
                return STONE_TYPE(type);
            }
    return type_STONE;
}

// ----- dialects

bool FenProperties::setValue(std::wstring const& key, std::wstring const& value) {
    wchar_t const letter = value.empty() ? L'\0' : value[0];
    auto const is = [&](wchar_t const* name) { return mylb::cmpi(key, name) == 0; };
    if (is(L"fenx"))
        addToX(letter, type_STONE);
    else if (is(L"feno"))
        addToO(letter, type_STONE);
    else if (is(L"fenb"))
        fenb = letter;
    else if (is(L"fen1stSt"))
        fen1stSt = letter;
    else if (is(L"fenStX"))
        fenStX = letter;
    else if (is(L"fenStO"))
        fenStO = letter;
    else if (is(L"fenfull"))
        fenfull = letter == L'y' || letter == L'Y';
    else
        return false;
    return true;
}

namespace {

using Letters = std::vector<std::pair<STONE_TYPE, wchar_t>>;

// The last pair given wins.
STONE_TYPE typeFor(Letters const& letters, wchar_t letter) {
    auto const found =
        std::find_if(letters.rbegin(), letters.rend(), [&](auto const& p) { return p.second == letter; });
    return found == letters.rend() ? type_NO_DICE : found->first;
}

wchar_t letterFor(Letters const& letters, STONE_TYPE type, wchar_t none) {
    auto const found =
        std::find_if(letters.rbegin(), letters.rend(), [&](auto const& p) { return p.first == type; });
    return found == letters.rend() ? none : found->second;
}

} // namespace

STONE_TYPE FenProperties::typeX(wchar_t letter) const { return typeFor(fenx, letter); }
STONE_TYPE FenProperties::typeO(wchar_t letter) const { return typeFor(feno, letter); }
wchar_t FenProperties::charX(STONE_TYPE type) const { return letterFor(fenx, type, L'X'); }
wchar_t FenProperties::charO(STONE_TYPE type) const { return letterFor(feno, type, L'x'); }

// ----- reading positions

std::optional<TextPosition> FenProperties::fromFen(BaseBoard const& board, std::wstring const& source) const {
    std::wstring const text = mylb::trim(source);
    size_t const end = std::min(text.find(L' '), text.size());

    TextPosition position{std::vector<TextPosition::Piece>(board.m_cellCount)};
    int row = board.rowCount() - 1;
    size_t col = 0;
    std::vector<int> places; // the row's cells, without those outside an irregular board
    auto const beginRow = [&] {
        places.clear();
        col = 0;
        for (CELL const& cell : board.row(row))
            if (cell.m_stone != STONE_OFF_BOARD) places.push_back(cell.m_index);
    };
    beginRow();
    for (size_t i = 0; i < end; ++i) {
        wchar_t const letter = text[i];
        if (letter == L'/') {
            if (--row < 0) return std::nullopt;
            beginRow();
            continue;
        }
        if (col >= places.size()) return std::nullopt;
        size_t digits = 0;
        col += readRun(std::wstring_view(text).substr(i, end - i), int(places.size() - col), digits);
        if (digits) {
            i += digits - 1;
            continue;
        }
        auto& piece = position.cells[places[col++]];
        if (STONE_TYPE const x = typeX(letter); x != type_NO_DICE)
            piece = {STONE_X, x};
        else if (STONE_TYPE const o = typeO(letter); o != type_NO_DICE)
            piece = {STONE_O, o};
        else if (letter == fenb)
            piece = {STONE_BLOCKED, type_STONE};
        else
            return std::nullopt;
    }

    size_t const side = text.find_first_not_of(L' ', end);
    if (side != std::wstring::npos) {
        bool const isFirst = sameLetter(text[side], fen1stSt);
        if (!isFirst && !sameLetter(text[side], fenStX) && !sameLetter(text[side], fenStO))
            return std::nullopt;
        position.side = isFirst ? STONE_X : STONE_O;
    }
    return position;
}

// "W:W18,K24:B12": the side to move, then squares by colour; "K" marks a king.
std::optional<TextPosition> FenProperties::fromCheckersFen(BaseBoard const& board, std::wstring const& source,
                                                           MoveNotation notation) const {
    std::wstring text = mylb::trim(source);
    if (!text.empty() && text.back() == L'.') text.pop_back();
    auto const isColour = [](wchar_t letter) { return sameLetter(letter, L'W') || sameLetter(letter, L'B'); };
    auto const colour = [&](wchar_t letter) { return sameLetter(letter, fen1stSt) ? STONE_X : STONE_O; };

    std::vector<std::wstring> const parts = mylb::splitByWords(text, L":");
    if (parts.size() < 2 || parts[0].size() != 1 || !isColour(parts[0][0])) return std::nullopt;
    TextPosition position{std::vector<TextPosition::Piece>(board.m_cellCount)};
    position.side = colour(parts[0][0]);
    for (size_t i = 1; i < parts.size(); ++i) {
        std::wstring const list = mylb::trim(parts[i]);
        if (list.empty() || !isColour(list[0])) return std::nullopt;
        for (std::wstring square : mylb::splitByWords(list.substr(1), L",")) {
            square = mylb::trim(square);
            if (square.empty()) continue;
            bool const king = square[0] == L'K' && square.size() > 1;
            if (king) square.erase(0, 1);
            std::vector<int> const cells = readSquares(board, square, notation);
            if (cells.empty()) return std::nullopt;
            for (int const index : cells)
                position.cells[index] = {colour(list[0]), king ? type_KING : type_STONE};
        }
    }
    return position;
}
