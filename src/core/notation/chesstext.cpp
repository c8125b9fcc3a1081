// Algebraic notation of chess.
#include "core/notation/movetext.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>

namespace {

// Is there a free way for the kind of piece? Kings and pawns don't ask.
bool reaches(std::vector<movetext::Piece> const& pieces, CELL const& from, CELL const& to, STONE_TYPE type) {
    if (type == type_KNIGHT) return std::ranges::count(from.m_knightCells, &to) > 0;
    bool const straight = from.isSameLine(&to), diagonal = from.isSameDiag(&to);
    if (!(straight && type != type_BISHOP) && !(diagonal && type != type_ROOK)) return false;
    int const direction = from.getDirectionTo(&to);
    for (CELL const* cell = from.m_neighbours[direction]; cell != &to; cell = cell->m_neighbours[direction])
        if (pieces[cell->m_index].stone != STONE_FREE) return false;
    return true;
}

bool isAmbiguous(BaseBoard const& board, XMoveH const& move) {
    if (move.typeFrom == type_CHESS_KING) return false;
    std::vector<movetext::Piece> const pieces = movetext::positionBefore(board, move);
    return std::ranges::any_of(board.cells(), [&](CELL const& cell) {
        return cell.m_index != move.from && cell.m_index != move.to &&
               pieces[cell.m_index] == pieces[move.from] &&
               reaches(pieces, cell, board.m_cells[move.to], move.typeFrom);
    });
}

bool isCastling(STONE_TYPE type, CELL const& from, CELL const& to) {
    return type == type_CHESS_KING && std::abs(from.m_col - to.m_col) == 2;
}

bool readCastling(BaseBoard const& board, int toColumn, XMove& move) {
    for (XMove const& m : movetext::legalMoves(board)) {
        if (m.from < 0) continue;
        CELL const &from = board.m_cells[m.from], &to = board.m_cells[m.to];
        if (isCastling(from.m_type, from, to) && to.m_col == toColumn) {
            move = m;
            return true;
        }
    }
    return false;
}

} // namespace

std::wstring movetext::printChess(BaseBoard const& board, XMoveH const& move) {
    CELL const &from = board.m_cells[move.from], &to = board.m_cells[move.to];
    if (isCastling(move.typeFrom, from, to)) return to.m_col > from.m_col ? L"O-O" : L"O-O-O";
    std::wstring const target = to.toString(notation_CHESS);
    if (move.typeFrom == type_PAWN)
        return from.m_col == to.m_col ? target : from.toString(notation_CHESS).substr(0, 1) + L'x' + target;
    std::wstring const source = isAmbiguous(board, move) ? from.toString(notation_CHESS) : L"";
    return source + nuvik::toChar(STONE_O, move.typeFrom) + target;
}

bool movetext::readChess(BaseBoard const& board, std::wstring text, XMove& move) {
    text = withoutBlanks(text);
    for (wchar_t& c : text)
        if (c == L'0' || c == L'o') c = L'O';
    while (!text.empty() && std::wstring_view(L"+#!?").find(text.back()) != std::wstring_view::npos)
        text.pop_back();
    if (text == L"O-O") return readCastling(board, 6, move);
    if (text == L"O-O-O") return readCastling(board, 2, move);

    bool const captures = text.find_first_of(L"x:") != std::wstring::npos;
    std::erase_if(text,
                  [](wchar_t c) { return std::wstring_view(L"x:-=()").find(c) != std::wstring_view::npos; });

    constexpr std::wstring_view FILES = L"abcdefgh", RANKS = L"12345678", PIECES = L"BNRQK";
    constexpr STONE_TYPE TYPES[] = {type_BISHOP, type_KNIGHT, type_ROOK, type_QUEEN, type_CHESS_KING};
    auto const find = [](std::wstring_view set, wchar_t c) {
        size_t const index = set.find(c);
        return index == std::wstring_view::npos ? -1 : int(index);
    };

    STONE_TYPE promotion = type_STONE;
    if (!text.empty() && find(RANKS, text.back()) < 0) {
        int const piece = find(L"BNRQbnrq", text.back());
        if (piece < 0) return false;
        promotion = TYPES[piece % 4];
        text.pop_back();
    }
    if (text.size() < 2) return false;
    int const to = board.fromString(text.substr(text.size() - 2), notation_AN, nullptr);
    if (to < 0) return false;
    text.resize(text.size() - 2);

    // What is left names the piece, its file, its rank or its cell, in any order.
    STONE_TYPE type = type_STONE;
    int file = -1, rank = -1;
    for (wchar_t const c : text) {
        if (type == type_STONE && find(PIECES, c) >= 0)
            type = TYPES[find(PIECES, c)];
        else if (file < 0 && find(FILES, c) >= 0)
            file = find(FILES, c);
        else if (rank < 0 && find(RANKS, c) >= 0)
            rank = find(RANKS, c);
        else
            return false;
    }
    bool const cellGiven = file >= 0 && rank >= 0;
    if (type == type_STONE && !cellGiven) {
        type = type_PAWN;
        if (file < 0 && !captures) file = board.m_cells[to].m_col;
    }
    for (XMove const& m : legalMoves(board)) {
        if (m.to != to || m.from < 0) continue;
        CELL const& from = board.m_cells[m.from];
        if ((type == type_STONE || from.m_type == type) && (file < 0 || from.m_col == file) &&
            (rank < 0 || from.m_row == rank)) {
            move = {m.from, to, promotion};
            return true;
        }
    }
    return false;
}
