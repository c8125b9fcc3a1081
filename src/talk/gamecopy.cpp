#include "talk/gamecopy.h"

#include "talk/piecenames.h"

namespace chat {

Pieces piecesOf(BaseBoard const& board) {
    Pieces pieces;
    for (CELL const& cell : board.cells()) pieces.push_back({cell.m_stone, cell.m_type});
    return pieces;
}

GameCopy::GameCopy()
    : m_record(nuvik::currentGame())
    , m_sandbox(*XBase::me()->m_pGame) {
    nuvik::replay(m_record, nuvik::file_NATIVE);
    nuvik::showMove(m_record.m_shownMove);
}

std::wstring GameCopy::nameOf(int cell, Piece const& piece) {
    std::wstring const place = board().m_cells[cell].toString(game().m_notation);
    bool const hasKinds = game().m_minStoneType != game().m_maxStoneType;
    return hasKinds ? std::wstring(chat::nameOf(game(), piece.type)) + L' ' + place : place;
}

bool GameCopy::readBoard(STONE sideToMove) {
    board().m_setupState = setup_EDITING;
    board().m_setupSide = sideToMove;
    bool const isRead = game().isSetupModeDone();
    board().m_setupState = setup_OFF;
    return isRead;
}

} // namespace chat
