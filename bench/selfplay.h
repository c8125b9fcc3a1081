// The computer against itself, from random openings.
#pragma once

#include "bareprogram.h"
#include "base/random.h"
#include "measure.h"

#include <vector>

struct Score {
    int won = 0, lost = 0, drawn = 0;
};

// A new game and so many random moves, the same for the same seed.
inline void openAtRandom(Program& p, int seed, int plies) {
    mylb::seedRandom(seed);
    p.engine.startNewGame();
    std::vector<XMove> moves(MAX_MOVES);
    while (p.engine.m_moveNumber < plies && !p.base.m_pGame->m_isEnded) {
        int const count = p.base.m_pGame->legalMoves(moves.data(), p.engine.m_sideToMove);
        if (count <= 0) return;
        XMove const& move = moves[mylb::getMyRandValue(count)];
        p.engine.m_chosenType = move.type;
        if (p.engine.doMove(mtype_PERMANENT, p.board.cell(move.to), p.board.cell(move.from)) == move_INVALID)
            return;
    }
}

inline void setLevels(Program& p, STONE side, int level, int otherLevel) {
    for (BoardPlayer& player : p.board.m_players) player.kind = player_COMPUTER;
    p.board.m_players[side].level = level;
    p.board.m_players[otherSide(side)].level = otherLevel;
}

// The computer moves: the processor's seconds for it.
inline double timeMove(Program& p) {
    return processorSecondsOf([&] { p.engine.computer(mtype_PERMANENT); });
}

// Adds the side's result to the score. A game that goes on too long counts as drawn.
inline void playOut(Program& p, STONE side, Score& score) {
    constexpr int MOST_MOVES = 400;
    BaseGame const& game = *p.base.m_pGame;
    while (!game.m_isEnded && p.engine.m_moveNumber < MOST_MOVES)
        if (p.engine.computer(mtype_PERMANENT) == move_INVALID) break;
    bool const won = game.m_result == (side == STONE_X ? result_X_WON : result_O_WON);
    ++(game.m_result == result_NONE ? score.drawn : won ? score.won : score.lost);
}

// Each opening is played with both colours.
inline Score playMatch(Program& p, int level, int otherLevel, int games) {
    constexpr int RANDOM_PLIES = 4;
    Score score;
    for (int i = 0; i < games; ++i) {
        STONE const side = STONE(i % 2);
        openAtRandom(p, 1 + i / 2, RANDOM_PLIES);
        setLevels(p, side, level, otherLevel);
        playOut(p, side, score);
    }
    return score;
}
