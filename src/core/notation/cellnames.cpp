// Names of cells in every notation, printed and read.
#include "base/text.h"
#include "core/board/board.h"
#include "core/game/basegame.h"
#include "core/notation/fen.h"
#include "core/notation/notation.h"

#include <algorithm>

namespace {

// Row numbers begin at the first playing row.
int rowShift(BaseBoard const& board) { return std::max(0, board.m_pGame->m_firstRow); }

std::wstring_view columnLetters(MoveNotation notation) {
    return notation == notation_AN_NO_I ? mylb::g_ABC1 : mylb::g_ABC;
}

// Dark squares are numbered from the top row or the bottom row, and in a row from the left or the right.
struct Numbering {
    bool fromLastRow, fromRight;
};

Numbering numberingOf(MoveNotation notation) {
    return {notation == notation_CHECKERS1, notation == notation_CHECKERS2};
}

// Reads what is left of a cell's name from the front.
struct Reader {
    std::wstring_view text;

    wchar_t next() {
        if (text.empty()) return 0;
        wchar_t const letter = text[0];
        text.remove_prefix(1);
        return letter;
    }

    // The index in the letters, case ignored, or -1.
    int letter(std::wstring_view letters) {
        size_t const index = letters.find(mylb::lowerCase(next()));
        return index == std::wstring_view::npos ? -1 : int(index);
    }

    int column(std::wstring_view letters) {
        int const first = letter(letters);
        bool const goesOn =
            first == 0 && !text.empty() && letters.find(mylb::lowerCase(text[0])) != letters.npos;
        return goesOn ? int(letters.size()) + letter(letters) : first;
    }

    int digit() {
        wchar_t const c = next();
        return mylb::isDigit(c) ? c - L'0' : -1;
    }

    // -1: none, or too large for any board.
    int number() {
        int value = text.empty() ? -1 : 0;
        if (!text.empty() && (text[0] < L'0' || text[0] > L'9')) return -1;
        while (!text.empty() && mylb::isDigit(text[0])) value = std::min(value * 10 + digit(), 9999);
        return value;
    }

    // Remarks such as "!?" may follow.
    bool atEnd() const { return text.find_first_not_of(L"!?+#") == std::wstring_view::npos; }
};

struct Place {
    int row = -1, col = -1;
};

// "0" is the centre, "U2R1" two rows above and one column to the right of it.
Place readFromCentre(Reader& reader, Place centre) {
    if (reader.text == L"0") {
        reader.next();
        return centre;
    }
    if (reader.text.empty()) return {};
    while (!reader.text.empty()) {
        wchar_t const way = mylb::lowerCase(reader.next());
        int const steps = reader.number();
        if (steps < 1) return {};
        switch (way) {
        case L'u': centre.row -= steps; break;
        case L'd': centre.row += steps; break;
        case L'l': centre.col -= steps; break;
        case L'r': centre.col += steps; break;
        default: return {};
        }
    }
    return centre;
}

Place readNumberedSquare(int number, Numbering numbering, int rows, int cols) {
    int const inRow = cols / 2;
    if (number < 1 || !inRow) return {};
    int const line = (number - 1) / inRow, place = (number - 1) % inRow;
    int const row = numbering.fromLastRow ? rows - 1 - line : line;
    bool const shifted = row % 2 == (numbering.fromLastRow ? 1 : 0);
    int const col = 2 * place + shifted;
    return {row, numbering.fromRight ? cols - 1 - col : col};
}

// Cuts a piece letter off: "a1[K]", "e8=Q".
void cutType(std::wstring_view& text, wchar_t mark, STONE_TYPE firstType, STONE_TYPE* type) {
    size_t const at = text.find(mark);
    if (at == std::wstring_view::npos) return;
    if (type && at + 1 < text.size()) *type = nuvik::stoneTypeFromChar(text[at + 1], firstType);
    text = text.substr(0, at);
}

} // namespace

std::wstring nuvik::columnName(int col, MoveNotation notation) {
    std::wstring_view const letters = columnLetters(notation);
    return (size_t(col) < letters.size() ? L"" : L"a") + std::wstring(1, letters[col % letters.size()]);
}

void CELL::toString(std::wstring& out, MoveNotation notation) const {
    BaseBoard const& board = *BaseBoard::pMe;
    int const rows = board.rowCount(), cols = board.m_cols, shift = rowShift(board);
    auto const number = [&](int n) { out += std::to_wstring(n); };
    auto const letter = [&](std::wstring_view letters, int n) { out += letters[n]; };

    switch (notation) {
    case notation_AN:
    case notation_AN_TYPE:
    case notation_AN_TYPE_EQ:
    case notation_CHESS:
    case notation_AN_NO_I:
        out += nuvik::columnName(m_col, notation);
        number(m_row + 1 - shift);
        break;
    case notation_AN0:
        out += nuvik::columnName(m_col, notation);
        number(shift ? m_row + 1 - shift : m_row);
        break;
    case notation_AA:
        letter(mylb::g_ABC, m_col);
        letter(mylb::g_ABC, m_row + 1);
        break;
    case notation_U2R2: {
        int const down = m_row - rows / 2, right = m_col - cols / 2;
        if (!down && !right) number(0);
        if (down) (out += down < 0 ? L'U' : L'D') += std::to_wstring(std::abs(down));
        if (right) (out += right < 0 ? L'L' : L'R') += std::to_wstring(std::abs(right));
        break;
    }
    case notation_CHECKERS:
    case notation_CHECKERS1:
    case notation_CHECKERS2: {
        auto const [fromLastRow, fromRight] = numberingOf(notation);
        int const line = fromLastRow ? rows - 1 - m_row : m_row;
        number((line * cols + (fromRight ? cols - 1 - m_col : m_col)) / 2 + 1);
        break;
    }
    case notation_SHOGI_MY:
    case notation_SHOGI:
    case notation_SHOGI_FULL:
        number(cols - m_col);
        letter(mylb::g_ABC, rows - 1 - m_row);
        break;
    case notation_SHOGI1:
    case notation_SHOGI_FULL1:
        number(cols - m_col);
        number(rows - m_row);
        break;
    case notation_BACKGAMMON: number(nuvik::rowColToBackgammonPos(m_row, m_col)); break;
    default: number(m_index + 1);
    }
}

std::wstring CELL::toString(MoveNotation notation) const {
    std::wstring out;
    toString(out, notation);
    return out;
}

int BaseBoard::fromString(std::wstring const& source, MoveNotation notation, STONE_TYPE* type) const {
    std::wstring const trimmed = mylb::trim(source);
    Reader reader{trimmed};
    if (type) *type = type_STONE;
    switch (notation) {
    case notation_AN:
    case notation_SHOGI_MY:
    case notation_AN_TYPE: cutType(reader.text, L'[', m_pGame->m_minStoneType, type); break;
    case notation_AN_TYPE_EQ: cutType(reader.text, L'=', m_pGame->m_minStoneType, type); break;
    default: break;
    }

    int const rows = rowCount();
    Place place;
    switch (notation) {
    case notation_AN:
    case notation_AN_TYPE:
    case notation_AN_TYPE_EQ:
    case notation_CHESS:
    case notation_AN_NO_I:
    case notation_AN0: {
        // A capital letter means a king of draughts.
        bool const capital = !reader.text.empty() && reader.text[0] >= L'A' && reader.text[0] <= L'Z';
        if (capital && type && m_pGame->m_maxStoneType == type_KING) *type = type_KING;
        place.col = reader.column(columnLetters(notation));
        place.row = reader.number();
        if (place.row < 0) return -1;
        int const shift = rowShift(*this);
        if (notation != notation_AN0 || shift) place.row += shift - 1;
        break;
    }
    case notation_U2R2: place = readFromCentre(reader, {rows / 2, m_cols / 2}); break;
    case notation_CHECKERS:
    case notation_CHECKERS1:
    case notation_CHECKERS2:
        place = readNumberedSquare(reader.number(), numberingOf(notation), rows, m_cols);
        // Two neighbours share a number; the game plays on one of them.
        if (int const index = indexAt(place.row, place.col);
            index >= 0 && m_cells[index].m_available == available_NEVER)
            place.col ^= 1;
        break;
    case notation_SHOGI_MY:
    case notation_SHOGI:
    case notation_SHOGI_FULL:
        place.col = m_cols - reader.digit();
        place.row = rows - 1 - reader.letter(mylb::g_ABC);
        break;
    case notation_SHOGI1:
    case notation_SHOGI_FULL1:
        place.col = m_cols - reader.digit();
        place.row = rows - reader.digit();
        break;
    case notation_BACKGAMMON: nuvik::backgammonPos(reader.number(), place.row, place.col); break;
    case notation_AA:
    case notation_AN_STONE:
    case notation_SGF: return -1;
    default: {
        int const number = reader.number();
        return reader.atEnd() && number >= 1 && number <= m_cellCount ? number - 1 : -1;
    }
    }
    return reader.atEnd() ? indexAt(place.row, place.col) : -1;
}
