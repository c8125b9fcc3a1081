// Positions as texts: a letter a cell, and FEN, which has rows from the last to the first, runs of free cells
// as numbers, then the side to move.
#include "base/text.h"
#include "core/game/basegame.h"
#include "core/notation/barefen.h"
#include "core/play/engine.h"

#include <algorithm>

// ----- a letter a cell

std::wstring BaseBoard::saveToString(STONE side) const {
    std::wstring text;
    if (isSide(side)) text = side == STONE_X ? L"x" : L"o";
    for (CELL const& cell : cells()) text += nuvik::toChar(cell.m_stone, cell.m_type);
    return text;
}

bool BaseBoard::loadFromString(std::wstring const& text) {
    if (text.empty()) return true;
    if (text[0] != L'x' && text[0] != L'o') return false;
    size_t const count = std::min(text.size() - 1, size_t(m_cellCount));
    std::vector<TextPosition::Piece> pieces(count);
    for (size_t i = 0; i < count; ++i) {
        wchar_t const letter = text[i + 1];
        pieces[i].type = nuvik::fromChar(m_pGame->m_minStoneType, letter, pieces[i].stone);
        if (pieces[i].stone == STONE_FREE && letter != L'.') return false;
    }
    for (size_t i = 0; i < count; ++i) {
        if (m_cells[i].m_stone == STONE_OFF_BOARD) continue;
        m_cells[i].m_stone = pieces[i].stone;
        m_cells[i].m_type = pieces[i].type;
    }
    XEngine::pMe->m_sideToMove = text[0] == L'x' ? STONE_X : STONE_O;
    return true;
}

// ----- FEN

FenProperties BaseGame::fenLetters(FenProperties const* given) const {
    FenProperties fen;
    if (given) {
        fen = *given;
        if (!fen.fen1stSt) fen.fen1stSt = m_fenSideLetters ? fen.fenStX : fen.fenStO;
        return fen;
    }
    fen.fen1stSt = m_whiteStone == STONE_X ? fen.fenStO : fen.fenStX;
    // One kind of piece: X and x. Several: the letter of each, upper case for the first side.
    for (int type = m_minStoneType; type <= m_maxStoneType; ++type) {
        bool const single = m_minStoneType == m_maxStoneType;
        wchar_t const letter = single               ? L'X'
                               : type == type_STONE ? L'M'
                               : type == type_KING  ? L'K'
                                                    : nuvik::toChar(STONE_O, STONE_TYPE(type));
        if (!letter) continue;
        fen.addToX(letter, STONE_TYPE(type));
        fen.addToO(mylb::lowerCase(letter), STONE_TYPE(type));
    }
    return fen;
}

std::wstring BaseGame::toFEN(FenProperties const* properties) const {
    FenProperties const fen = fenLetters(properties);
    std::wstring out;
    for (int row = m_pBoard->rowCount() - 1; row >= 0; --row) {
        int run = 0;
        auto const endRun = [&] {
            if (run) out += std::to_wstring(run);
            run = 0;
        };
        for (CELL const& cell : m_pBoard->row(row)) {
            if (cell.m_stone == STONE_OFF_BOARD) continue;
            if (cell.isFree()) {
                ++run;
                continue;
            }
            endRun();
            bool const isX = nuvik::toChar(cell.m_stone, type_STONE) == nuvik::toChar(STONE_X, type_STONE);
            out += cell.m_stone == STONE_BLOCKED ? fen.fenb
                   : isX                         ? fen.charX(cell.m_type)
                                                 : fen.charO(cell.m_type);
        }
        endRun();
        if (row) out += L'/';
    }

    STONE const side = XEngine::pMe->m_sideToMove;
    out += L' ';
    out += side == STONE_X ? fen.fen1stSt : fen.fen1stSt == fen.fenStO ? fen.fenStX : fen.fenStO;
    if (fen.fenfull) out += L" - - 0 " + std::to_wstring(XEngine::pMe->m_moveNumber / 2 + 1);
    return out;
}

// The game judges the position as one that was set up by hand. Refused, it leaves the board as it was.
static bool beginAt(TextPosition const& position, BaseBoard& board) {
    std::vector<CELL> const cellsBefore(board.cells().begin(), board.cells().end());
    SetupState const stateBefore = board.m_setupState;
    STONE const sideBefore = board.m_setupSide;
    for (CELL& cell : board.cells()) {
        if (cell.m_stone == STONE_OFF_BOARD) continue;
        cell.m_stone = position.cells[cell.m_index].stone;
        cell.m_type = position.cells[cell.m_index].type;
        cell.m_towerBelow = cell.m_towerColours = cell.m_towerKings = 0;
    }
    board.calculateTotals();
    board.m_setupState = setup_EDITING;
    board.m_setupSide = position.side;
    if (board.beginFromSetup()) return true;

    std::ranges::copy(cellsBefore, board.m_cells.begin());
    board.calculateTotals();
    board.m_setupState = stateBefore;
    board.m_setupSide = sideBefore;
    return false;
}

bool BaseGame::fromFEN(std::wstring const& text, FenProperties const* properties) {
    XEngine::pMe->interrupt();
    FenProperties const fen = fenLetters(properties);
    std::wstring const bare = nuvik::bareFen(text);
    bool const isDraughts = bare.size() > 1 && bare[1] == L':'; // "W:W18,24:B12"
    std::optional<TextPosition> position =
        isDraughts ? fen.fromCheckersFen(*m_pBoard, bare, squareNumbers()) : fen.fromFen(*m_pBoard, bare);
    if (!position) return false;
    bool const hasKings = m_minStoneType <= type_KING && type_KING <= m_maxStoneType;
    for (TextPosition::Piece& piece : position->cells) {
        if (piece.type == type_KING && !hasKings) return false;
        if (piece.type == type_STONE && isSide(piece.stone)) piece.type = m_minStoneType;
    }
    return beginAt(*position, *m_pBoard);
}
