// The computer against itself, from random openings.
#pragma once

#include "bareprogram.h"
#include "base/random.h"
#include "base/text.h"
#include "measure.h"

#include <algorithm>
#include <string>
#include <vector>

struct Score {
    int won = 0, lost = 0, drawn = 0;
    int unfinished = 0; // of the drawn ones

    Score operator+(Score const& other) const {
        return {won + other.won, lost + other.lost, drawn + other.drawn, unfinished + other.unfinished};
    }
    std::string text() const {
        return std::to_string(won) + ':' + std::to_string(lost) + ':' + std::to_string(drawn);
    }
};

constexpr int RANDOM_PLIES = 4; // before the computer takes over
constexpr int MOST_MOVES = 600; // of a game that has no rule to end it

// A new game and so many random moves, the same for the same seed.
inline void openAtRandom(Program& p, int seed, int plies) {
    mylb::seedRandom(seed);
    p.engine.startNewGame();
    std::vector<XMove> moves(MAX_MOVES);
    while (p.engine.m_moveNumber < plies && !p.base.m_pGame->m_isEnded) {
        int const count = p.base.m_pGame->legalMoves(moves.data(), p.engine.m_sideToMove);
        if (count <= 0) return;
        XMove const& move = moves[mylb::getMyRandValue(count)];
        if (p.engine.doMove(mtype_PERMANENT, move) == move_INVALID) return;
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

// The side's result. A game that goes on too long counts as drawn.
inline void addResult(Program const& p, STONE side, Score& score) {
    BaseGame const& game = *p.base.m_pGame;
    bool const won = game.m_result == (side == STONE_X ? result_X_WON : result_O_WON);
    bool const lost = game.m_result == (side == STONE_X ? result_O_WON : result_X_WON);
    ++(won ? score.won : lost ? score.lost : score.drawn);
    score.unfinished += !game.m_isEnded;
}

inline void playOut(Program& p, STONE side, Score& score) {
    while (!p.base.m_pGame->m_isEnded && p.engine.m_moveNumber < MOST_MOVES)
        if (p.engine.computer(mtype_PERMANENT) == move_INVALID) break;
    addResult(p, side, score);
}

// An opening whose end the level can see would only show who has got the better colour.
inline bool isOpenGame(Program& p, int seed, int level) {
    openAtRandom(p, seed, RANDOM_PLIES);
    if (p.base.m_pGame->m_isEnded) return false;
    setLevels(p, STONE_X, level, level);
    p.engine.m_searchValue = 0; // a move of the book leaves it
    p.engine.computer(mtype_PRE_MOVE);
    return !isDecided(p.engine.m_searchValue);
}

struct MatchScore {
    Score bySide[2];
    Score openings; // each counts once, by the sum of its two games

    Score games() const { return bySide[STONE_X] + bySide[STONE_O]; }
};

// The first level's score. Each opening is played with both colours.
inline MatchScore playMatch(Program& p, int level, int otherLevel, int games) {
    MatchScore match;
    int seed = 0;
    for (int played = 0; played < games; played += 2) {
        while (!isOpenGame(p, ++seed, std::max(level, otherLevel))) {
        }
        Score pair[2];
        for (STONE const side : {STONE_X, STONE_O}) {
            openAtRandom(p, seed, RANDOM_PLIES);
            setLevels(p, side, level, otherLevel);
            playOut(p, side, pair[side]);
            match.bySide[side] = match.bySide[side] + pair[side];
        }
        Score const both = pair[STONE_X] + pair[STONE_O];
        match.openings =
            match.openings + Score{both.won > both.lost, both.won < both.lost, both.won == both.lost};
    }
    return match;
}

// The games that a word of the command line means: the one of that name, else all whose name holds it.
inline std::vector<BaseGame*> gamesNamed(Program& p, char const* word) {
    std::wstring const wanted = mylb::stdStringToUnicodeString(word);
    std::vector<BaseGame*> found;
    for (auto const& game : p.games) {
        if (mylb::cmpi(game->m_displayName, wanted) == 0) return {game.get()};
        if (game->m_displayName.find(wanted) != std::wstring::npos) found.push_back(game.get());
    }
    return found;
}
