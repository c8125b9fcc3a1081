// Amazons: evaluations a second in the opening, and the processor time of its highest level there.
#include "games/amazons/amazons.h"
#include "games/settings.h"
#include "selfplay.h"

#include <cstdio>

int main() {
    constexpr int ROUNDS = 200, TOP_LEVEL = 6;
    std::vector<XMove> moves(MAX_MOVES);
    auto const followers = [&](AmazonsPosition const& position) {
        std::vector<AmazonsPosition> after(position.moves(STONE_X, moves.data()), position);
        for (size_t i = 0; i < after.size(); ++i) after[i].play(STONE_X, moves[i]);
        return after;
    };
    std::vector<AmazonsPosition> turns;
    for (AmazonsPosition const& moved : followers(AmazonsPosition::start()))
        std::ranges::copy(followers(moved), std::back_inserter(turns));

    double sum = 0;
    double const judging = processorSecondsOf([&] {
        for (int round = 0; round < ROUNDS; ++round)
            for (AmazonsPosition const& position : turns) sum += amazons::judge(position, STONE_X, {}).value;
    });
    double const count = double(ROUNDS * turns.size());
    std::printf("%.0f evaluations a second, mean value %.1f\n", count / judging, sum / count);

    Program p;
    p.base.setGameForCode(settings::Amazons.code);
    p.engine.m_moveTimeLimit = 0;
    openAtRandom(p, 1, 2);
    setLevels(p, STONE_X, TOP_LEVEL, TOP_LEVEL);
    double const thinking = timeMove(p);
    std::printf("level %d: %d nodes in %.1f s\n", TOP_LEVEL, p.engine.m_nodeCount, thinking);
}
