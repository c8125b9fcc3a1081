// Games of chess for large files.
#pragma once
#include "base/random.h"
#include "core/play/xbase.h"

// Played at random on the board, as other programs write it.
inline std::wstring randomPgn(XBase& base, int number) {
    XEngine& engine = base.m_engine;
    BaseBoard& board = *base.m_pBoard;
    constexpr int HALF_MOVES = 90;
    engine.startNewGame();
    std::vector<XMove> moves(MAX_MOVES);
    std::wstring text =
        L"[Event \"Open\"]\n[Site \"London\"]\n[Date \"19" + std::to_wstring(10 + number % 90) +
        L".05.17\"]\n[Round \"" + std::to_wstring(number % 11) + L"\"]\n[White \"Player " +
        std::to_wstring(number * 7 % 1000) + L"\"]\n[Black \"Player " + std::to_wstring(number * 11 % 1000) +
        L"\"]\n[Result \"1-0\"]\n[WhiteElo \"" + std::to_wstring(1800 + number % 900) + L"\"]\n\n";
    for (int i = 0; i < HALF_MOVES && !base.m_pGame->m_isEnded; ++i) {
        int const count = base.m_pGame->legalMoves(moves.data(), engine.m_sideToMove);
        XMove const move = moves[mylb::getMyRandValue(count)];
        engine.doMove(mtype_PERMANENT, move);
        if (i % 2 == 0) text += std::to_wstring(i / 2 + 1) + L". ";
        board.toString(text, notation_CHESS, engine.m_history[i], false, 0);
        text += i % 20 == 7 ? L" {quite good}\n" : L" ";
    }
    return text + L"1-0\n\n";
}
