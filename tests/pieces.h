// Positions that are set up by the names of their cells.
#pragma once

#include "base/text.h"
#include "program.h"

// "Nc2 b3": a knight, and a piece of the game's plainest kind. The first side is to move. False: refused.
inline bool setUpPieces(Program& p, std::wstring const& x, std::wstring const& o) {
    p.board.setSetupMode(setup_EDITING);
    p.board.setBoardTo(STONE_FREE);
    p.board.m_setupSide = STONE_X;
    for (auto const& [side, names] : {std::pair{STONE_X, x}, {STONE_O, o}})
        for (std::wstring const& name : mylb::splitByWords(names, L" ")) {
            if (name.empty()) continue;
            bool const isKnight = name[0] == L'N';
            CELL& cell = *p.cell(name.substr(isKnight));
            cell.m_stone = side;
            cell.m_type = isKnight ? type_KNIGHT : p.base.m_pGame->m_minStoneType;
        }
    return p.board.setSetupMode(setup_PLAYED);
}
