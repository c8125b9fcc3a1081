// Notation of xiangqi: files count from the mover's right, "+" is forward.
#include "base/text.h"
#include "core/notation/movetext.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

namespace {

constexpr std::wstring_view PIECES = L"PEAHCRK"; // from type_XQ_PAWN

using movetext::Piece;

int fileOf(CELL const& cell, STONE side) { return side == STONE_X ? 9 - cell.m_col : cell.m_col + 1; }

// "+3", "-5", "=2"
std::wstring printWay(CELL const& from, CELL const& to, STONE side, STONE_TYPE type) {
    int const forward = (to.m_row - from.m_row) * (side == STONE_X ? 1 : -1);
    bool const byFile =
        !forward || type == type_XQ_ELEPHANT || type == type_XQ_ADVISOR || type == type_XQ_HORSE;
    wchar_t const sign = forward > 0 ? L'+' : forward < 0 ? L'-' : L'=';
    return sign + std::to_wstring(byFile ? fileOf(to, side) : std::abs(forward));
}

struct File {
    int ahead = 0, behind = 0; // like pieces on the same file
    bool isAlone = true;       // no other file holds two of the kind
};

File lookAlong(BaseBoard const& board, std::vector<Piece> const& pieces, CELL const& from) {
    Piece const& piece = pieces[from.m_index];
    File file;
    int inFile[9] = {};
    for (CELL const& cell : board.cells()) {
        if (pieces[cell.m_index] != piece || cell.m_col >= 9) continue;
        ++inFile[cell.m_col];
        if (cell.m_col != from.m_col || cell.m_row == from.m_row) continue;
        (cell.m_row > from.m_row) == (piece.stone == STONE_X) ? ++file.ahead : ++file.behind;
    }
    for (int col = 0; col < 9; ++col)
        if (col != from.m_col && inFile[col] > 1) file.isAlone = false;
    return file;
}

// The front and the rear one of several in a file are named by "+" and "-".
std::wstring print(BaseBoard const& board, std::vector<Piece> const& pieces, CELL const& from,
                   CELL const& to) {
    Piece const& piece = pieces[from.m_index];
    File const file = lookAlong(board, pieces, from);
    std::wstring out;
    if (file.ahead + file.behind && !(file.ahead && file.behind)) out = file.behind ? L'+' : L'-';
    bool const marked = !out.empty();
    if (piece.type >= type_XQ_PAWN && piece.type <= type_XQ_KING) out += PIECES[piece.type - type_XQ_PAWN];
    if (!marked || !file.isAlone) out += std::to_wstring(fileOf(from, piece.stone));
    return out + printWay(from, to, piece.stone, piece.type);
}

// The usual other spellings of the same signs.
std::wstring normalized(std::wstring const& source) {
    std::wstring text = mylb::upperCase(movetext::withoutBlanks(source));
    for (wchar_t& c : text) {
        if (c == L'F') c = L'+';
        if (c == L'B') c = L'-';
        if (c == L'.') c = L'=';
    }
    return text;
}

} // namespace

std::wstring movetext::printXiangqi(BaseBoard const& board, XMoveH const& move) {
    if (move.from < 0 || move.to < 0) return {};
    return print(board, positionBefore(board, move), board.m_cells[move.from], board.m_cells[move.to]);
}

bool movetext::readXiangqi(BaseBoard const& board, std::wstring const& source, XMove& move) {
    std::wstring const text = normalized(source);
    std::vector<Piece> pieces(board.m_cellCount);
    for (CELL const& cell : board.cells()) pieces[cell.m_index] = {cell.m_stone, cell.m_type};

    std::vector<XMove> const moves = legalMoves(board);
    auto const take = [&](auto const& isMeant) {
        for (XMove const& m : moves) {
            if (m.from < 0) continue;
            CELL const &from = board.m_cells[m.from], &to = board.m_cells[m.to];
            if (!isMeant(from, to)) continue;
            move = {m.from, m.to, from.m_type};
            return true;
        }
        return false;
    };
    if (take([&](CELL const& from, CELL const& to) { return print(board, pieces, from, to) == text; }))
        return true;
    // Also without the mark, when only one of the pieces can go there.
    return take([&](CELL const& from, CELL const& to) {
        size_t const piece = from.m_type - type_XQ_PAWN;
        return piece < PIECES.size() && text == PIECES[piece] + std::to_wstring(fileOf(from, from.m_stone)) +
                                                    printWay(from, to, from.m_stone, from.m_type);
    });
}
