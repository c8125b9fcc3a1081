// Positions that are set up by the names of their cells, and moves that are typed one after the other.
#pragma once

#include "base/text.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

inline std::vector<std::wstring> wordsOf(std::wstring const& text) {
    std::vector<std::wstring> words = mylb::splitByWords(text, L" ,");
    std::erase(words, L"");
    return words;
}

// "Nc2 Qd1 Ke1 b3": a knight, a queen, a king, and a piece of the game's plainest kind. False: refused.
inline bool setUpPieces(Program& p, std::wstring const& x, std::wstring const& o, STONE toMove = STONE_X,
                        std::wstring const& blocked = {}) {
    p.board.setSetupMode(setup_EDITING);
    p.board.setBoardTo(STONE_FREE);
    p.board.m_setupSide = toMove;
    for (auto const& [stone, names] : {std::pair{STONE_X, x}, {STONE_O, o}, {STONE_BLOCKED, blocked}})
        for (std::wstring const& name : wordsOf(names)) {
            wchar_t const letter = name[0];
            CELL& cell = *p.cell(name.substr(letter >= L'A' && letter <= L'Z'));
            cell.m_stone = stone;
            cell.m_type = letter == L'N'   ? type_KNIGHT
                          : letter == L'Q' ? type_QUEEN
                          : letter == L'K' ? type_CHESS_KING
                                           : p.base.m_pGame->m_minStoneType;
        }
    return p.board.setSetupMode(setup_PLAYED);
}

// What the last of the moves answers. After each of the others the game must go on.
inline MoveCode typeMoves(Program& p, std::wstring const& moves, int times = 1) {
    MoveCode code = move_OK;
    for (int i = 0; i < times; ++i)
        for (std::wstring const& move : wordsOf(moves)) {
            CAPTURE(move);
            REQUIRE((code == move_OK || code == move_AGAIN));
            code = p.type(move);
        }
    return code;
}
