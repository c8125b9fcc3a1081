// Notation of shogi: a letter, "+" before it for a promoted piece, "*" for a drop.
#include "base/text.h"
#include "core/notation/movetext.h"
#include "core/notation/shogipieces.h"

#include <algorithm>

namespace {

// type_STONE: there is no such form.
STONE_TYPE promoted(STONE_TYPE type) {
    if (!xshogi::isPiece(type)) return type_STONE;
    xshogi::Piece const& piece = xshogi::piece(type);
    return piece.promoted != piece.plain ? piece.promoted : type_STONE;
}

bool isLetter(wchar_t c) { return (c >= L'a' && c <= L'z') || (c >= L'A' && c <= L'Z'); }

bool cutFront(std::wstring& text, wchar_t mark) {
    if (text.empty() || text[0] != mark) return false;
    text.erase(0, 1);
    return true;
}

bool cutBack(std::wstring& text, wchar_t mark) {
    if (text.empty() || text.back() != mark) return false;
    text.pop_back();
    return true;
}

} // namespace

std::wstring movetext::printShogi(MoveNotation notation, CELL const* from, CELL const* to, STONE_TYPE after,
                                  wchar_t separator) {
    std::wstring out;
    if (xshogi::isPiece(after)) out = mylb::lowerCase(xshogi::piece(after).letters);
    if (from) from->toString(out, notation);
    if (!from)
        out += L'*';
    else if (to && separator)
        out += separator;
    if (to) to->toString(out, notation);
    return out;
}

bool movetext::readShogi(BaseBoard const& board, std::wstring text, MoveNotation notation, XMove& move) {
    text = withoutBlanks(text);
    int to = -1;
    if (cutFront(text, L'x')) { // takes back what has just moved
        XMoveH const* const last = board.lastMove();
        if (!last || last->to < 0) return false;
        to = last->to;
    }
    bool const isPromoted = cutFront(text, L'+');
    bool const promotes = cutBack(text, L'+');
    cutBack(text, L'='); // declines to

    STONE_TYPE type = type_STONE;
    if (!text.empty() && isLetter(text[0])) {
        type = nuvik::stoneTypeFromChar(text[0], type_SHOGI_KING);
        if (!xshogi::isPiece(type)) return false;
        if (isPromoted) type = promoted(type);
        if (type == type_STONE) return false;
        text.erase(0, 1);
    }

    bool const drops = text.find_first_of(L"'*") != std::wstring::npos;
    bool const captures = text.find(L'x') != std::wstring::npos;
    std::erase_if(text,
                  [](wchar_t c) { return c == L'\'' || c == L'*' || c == L'-' || c == L'>' || c == L'x'; });
    if (to < 0) {
        if (text.size() < 2) return false;
        to = board.fromString(text.substr(text.size() - 2), notation, nullptr);
        if (to < 0) return false;
        text.resize(text.size() - 2);
    }
    bool const isFree = board.m_cells[to].isFree();
    if (captures && isFree) return false;

    bool const full = notation == notation_SHOGI_FULL || notation == notation_SHOGI_FULL1;
    if (drops || (full && text.empty())) {
        if (!isFree || type == type_STONE || !text.empty()) return false;
        move = {-1, to, type};
        return true;
    }

    if (text.size() == 2) {
        int const from = board.fromString(text, notation, nullptr);
        if (from < 0) return false;
        if (type == type_STONE) type = board.m_cells[from].m_type;
        move = {from, to, promotes || isPromoted ? promoted(type) : type};
        return move.type != type_STONE;
    }

    // Only the kind is given, at most with a file or a rank.
    if (type == type_STONE || text.size() > 1) return false;
    wchar_t const hint = text.empty() ? 0 : text[0];
    STONE_TYPE const after = promotes ? promoted(type) : type;
    for (XMove const& m : legalMoves(board)) {
        if (m.to != to || m.from < 0) continue;
        CELL const& from = board.m_cells[m.from];
        if (from.m_type != type || (hint && from.toString(notation)[isLetter(hint)] != hint)) continue;
        if (typeAfter(board, m) != after) continue;
        move = {m.from, to, after};
        return true;
    }
    return false;
}
