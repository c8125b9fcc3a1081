#include "core/notation/movetext.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game/basegame.h"
#include "core/notation/backgammoncells.h"
#include "core/notation/notation.h"

#include <algorithm>
#include <charconv>

namespace {

bool isShogi(MoveNotation notation) { return notation >= notation_SHOGI && notation <= notation_SHOGI_FULL1; }

// "e8=q", when a pawn of chess became another piece.
void addPromotion(std::wstring& out, STONE side, STONE_TYPE before, STONE_TYPE after) {
    if (before == type_PAWN && after > type_PAWN && after <= type_CHESS_KING)
        (out += L'=') += nuvik::toChar(side, after);
}

void addType(std::wstring& out, MoveNotation notation, STONE_TYPE type) {
    if (type == type_STONE) return;
    if (notation == notation_SHOGI_MY || notation == notation_AN_TYPE)
        ((out += L'[') += nuvik::toChar(STONE_X, type)) += L']';
}

void addSeconds(std::wstring& out, double seconds) {
    char text[32];
    auto const end = std::to_chars(text, std::end(text), seconds, std::chars_format::general, 6).ptr;
    out += L'@';
    out.append(text, end);
}

// "13-8[3:5]": cuts the dice off; what follows an "@" belongs to the move.
STONE_TYPE cutDice(std::wstring& text) {
    size_t const open = text.find(L'[');
    if (open == std::wstring::npos) return type_STONE;
    std::wstring dice = text.substr(open + 1);
    text.erase(open);
    if (size_t const close = dice.find(L']'); close != std::wstring::npos) dice.erase(close);
    if (size_t const tail = dice.find(L'@'); tail != std::wstring::npos) {
        text += dice.substr(tail);
        dice.erase(tail);
    }
    size_t const colon = dice.find(L':');
    if (colon == std::wstring::npos) return type_STONE;
    STONE_TYPE const type =
        nuvik::valueToDice(mylb::toInt(dice.substr(0, colon)), mylb::toInt(dice.substr(colon + 1)));
    return type == type_NO_DICE ? type_STONE : type;
}

} // namespace

// ----- printing

void BaseBoard::toString(std::wstring& out, MoveNotation notation, CELL const* from, CELL const* to) const {
    toString(out, notation, GAMEMOVE{to ? to->m_index : -1, from ? from->m_index : -1}, L'-');
}

void BaseBoard::toString(std::wstring& out, MoveNotation notation, GAMEMOVE const& move,
                         wchar_t separator) const {
    CELL const *const from = cell(move.second), *const to = cell(move.first);
    if (!from && !to) {
        out += L'-';
        return;
    }
    if (isShogi(notation)) {
        out += movetext::printShogi(notation, from, to, move.type || !from ? move.type : from->m_type,
                                    separator);
        return;
    }
    if (notation == notation_XIANGQI && from && to && isSide(from->m_stone)) {
        XMoveH played;
        played.from = move.second;
        played.to = move.first;
        played.side = from->m_stone;
        played.typeFrom = from->m_type;
        out += movetext::printXiangqi(*this, played);
        return;
    }
    if (from) from->toString(out, notation);
    if (from && to && separator && notation != notation_AA) out += separator;
    if (to) to->toString(out, notation);
    if (notation == notation_CHESS || notation == notation_AN_TYPE_EQ) {
        if (from) addPromotion(out, from->m_stone == STONE_O ? STONE_O : STONE_X, from->m_type, move.type);
    } else {
        addType(out, notation, move.type);
    }
}

void BaseBoard::toString(std::wstring& out, MoveNotation notation, XMoveH const& move, bool withTime,
                         wchar_t separator) const {
    CELL const *const from = cell(move.from), *const to = cell(move.to);
    if (!from && !to) {
        out += L'-';
        return;
    }
    if (notation == notation_XIANGQI) {
        if (move.text.empty()) {
            out += movetext::printXiangqi(*this, move);
            return;
        }
        out += move.text;
        if (withTime) addSeconds(out, move.duration);
        return;
    }

    if (notation == notation_CHESS && from && to) {
        out += movetext::printChess(*this, move);
        addPromotion(out, move.side, move.typeFrom, move.typeTo);
    } else if (isShogi(notation)) {
        out += movetext::printShogi(notation, from, to, move.typeTo, separator);
    } else {
        if (from) from->toString(out, notation);
        if (from && to && separator && notation != notation_AA) out += separator;
        if (to) to->toString(out, notation);
        if (notation == notation_AN_TYPE_EQ) addPromotion(out, move.side, move.typeFrom, move.typeTo);
        addType(out, notation, move.typeTo);
        if (notation == notation_BACKGAMMON && move.typeTo >= type_DICE) {
            int a, b;
            nuvik::diceToValue(move.typeTo, a, b);
            out += L'[' + std::to_wstring(a) + L':' + std::to_wstring(b) + L']';
        }
    }
    if (withTime && move.duration != 0) addSeconds(out, move.duration);
}

// ----- reading

bool BaseBoard::fromString(std::wstring const& source, MoveNotation notation, XMove& move) const {
    move = {};
    std::wstring text = mylb::trim(source);
    if (text == L"-") return true;
    if (notation == notation_CHESS) return movetext::readChess(*this, text, move);
    if (notation == notation_XIANGQI) return movetext::readXiangqi(*this, text, move);
    if (isShogi(notation)) return movetext::readShogi(*this, text, notation, move);

    STONE_TYPE const dice = notation == notation_BACKGAMMON ? cutDice(text) : type_STONE;
    size_t const separator = text.find_first_of(L"-x:>", 1);
    XMove read;
    if (separator != std::wstring::npos) {
        read.from = fromString(text.substr(0, separator), notation, nullptr);
        if (read.from < 0) return false;
        text.erase(0, separator + 1);
    }
    read.to = fromString(text, notation, &read.type);
    if (read.to < 0) return false;
    if (notation == notation_BACKGAMMON) {
        if (read.from == 0) read.from = nuvik::backgammonBar(sideToMove());
        if (read.to == 0) read.to = nuvik::backgammonOff(sideToMove());
        read.type = dice;
    }
    move = read;
    return true;
}

// ----- shared by the notations that name pieces

std::vector<movetext::Piece> movetext::positionBefore(BaseBoard const& board, XMoveH const& move) {
    std::vector<Piece> pieces(board.m_cellCount);
    if (move.board.size() >= pieces.size()) {
        size_t const begin = move.board.size() - pieces.size(); // behind the side's letter
        int const firstType = board.m_pGame->m_minStoneType;
        for (size_t i = 0; i < pieces.size(); ++i)
            pieces[i].type = nuvik::fromChar(firstType, move.board[begin + i], pieces[i].stone);
    } else {
        for (CELL const& cell : board.cells()) pieces[cell.m_index] = {cell.m_stone, cell.m_type};
    }
    pieces[move.to] = {};
    pieces[move.from] = {move.side, move.typeFrom};
    return pieces;
}

bool movetext::namesPieces(MoveNotation notation) {
    return notation == notation_CHESS || notation == notation_XIANGQI || isShogi(notation);
}

std::vector<XMove> movetext::legalMoves(BaseBoard const& board) {
    return board.m_pGame->legalMoveList(board.sideToMove());
}

STONE_TYPE movetext::typeAfter(BaseBoard const& board, XMove move) {
    return move.type || move.from < 0 ? move.type : board.m_cells[move.from].m_type;
}

std::wstring movetext::withoutBlanks(std::wstring const& text) {
    std::wstring out;
    std::ranges::copy_if(text, std::back_inserter(out), [](wchar_t c) { return !mylb::isSpace(c); });
    return out;
}
