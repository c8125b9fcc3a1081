// Positions as FEN: rows from the last to the first, runs of free cells as numbers, then the side to move.
#include "base/text.h"
#include "core/game/basegame.h"
#include "core/notation/barefen.h"
#include "core/play/engine.h"

FenProperties BaseGame::defaultFen() const {
    FenProperties fen;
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
    FenProperties const fen = properties ? *properties : defaultFen();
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
    wchar_t letter = (side == STONE_X) == m_fenSideLetters ? fen.fenStX : fen.fenStO;
    if (fen.fen1stSt)
        letter = side == STONE_X ? fen.fen1stSt : fen.fen1stSt == fen.fenStO ? fen.fenStX : fen.fenStO;
    out += L' ';
    out += letter;
    if (fen.fenfull) out += L" - - 0 " + std::to_wstring(XEngine::pMe->m_moveNumber / 2 + 1);
    return out;
}

bool BaseGame::fromFEN(std::wstring const& text, FenProperties const* properties) {
    XEngine::pMe->interrupt();
    FenProperties const fen = properties ? *properties : defaultFen();
    std::wstring const bare = nuvik::bareFen(text);
    bool const isDraughts = bare.size() > 1 && bare[1] == L':'; // "W:W18,24:B12"
    return isDraughts ? fen.fromCheckersFen(*m_pBoard, bare, squareNumbers()) : fen.fromFen(*m_pBoard, bare);
}
