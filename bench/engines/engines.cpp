// What Nuvik adds to an outside engine's move, early and late in a game, and its longest pause in a flood.
#include "program.h"
#include "scriptedengine.h"

#include "base/applbase.h"
#include "base/logger.h"
#include "base/random.h"
#include "engines/session.h"
#include "measure.h"

#include <QCoreApplication>
#include <cstdio>

namespace {

void playAtRandom(Program& p, GameSettings const& settings, int moves) {
    for (p.begin(settings); p.engine.m_moveNumber < moves || p.base.m_pGame->m_isEnded;) {
        if (p.base.m_pGame->m_isEnded) p.engine.startNewGame();
        std::vector<XMove> const legal = p.legalMoves();
        p.play(legal[mylb::getMyRandValue(int(legal.size()))]);
    }
}

struct Cost {
    double sum = 0, longest = 0;
};

Cost ask(EngineSession& session, ExternalEngine const& engine) {
    Cost cost;
    bool isDone = false;
    auto const add = [&](auto work) {
        double const time = 1e3 * processorSecondsOf(work);
        cost = {cost.sum + time, std::max(cost.longest, time)};
    };
    add([&] {
        session.ask(engines::makeRequest(engines::Task::move, engine), [&](engines::Answer const& answer) {
            engines::readMove(engine, answer.text);
            isDone = true;
        });
    });
    while (!isDone) add([] { QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents); });
    return cost;
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication const qt(argc, argv);
    mylb::loadMessages();
    mylb::Logger log;
    mylb::MyApplBase program;
    Program p;
    ScriptedEngine const script;
    std::printf("CPU milliseconds of Nuvik\n%-8s %12s %10s %10s\n", "", "with start", "move 2", "move 200");
    for (GameSettings const* const game :
         {&settings::Chess, &settings::Shogi, &settings::Xiangqi, &settings::Go}) {
        ExternalEngine const& engine = script.addTo(p.begin(*game), {}, L"none");
        EngineSession session(engine, [] {});
        std::printf("%-8ls %12.1f", p.base.m_pGame->m_keyName.c_str(), ask(session, engine).sum);
        for (int const moves : {2, 200}) {
            playAtRandom(p, *game, moves);
            std::printf(" %10.1f", ask(session, engine).sum);
        }
        std::printf("\n");
    }
    {
        ExternalEngine const& engine = script.addTo(p.begin(settings::Chess), {}, L"e2e4 floods");
        EngineSession session(engine, [] {});
        std::printf("longest pause in a million lines: %.1f\n", ask(session, engine).longest);
    }
    EngineProcess::waitForAll();
}
