// Sokoban: the solver over every built-in level, storing the sets at the first start, and Undo in a long
// game.
#include "games/sokoban/sokoban.h"
#include "bareprogram.h"
#include "measure.h"
#include "store/databasestore.h"

#include <QCoreApplication>
#include <QTemporaryDir>

using namespace sokoban;

namespace {

void solve(SokobanGroup const& set) {
    double total = 0, slowest = 0;
    size_t states = 0, bytes = 0;
    for (SokobanItem const& level : set.levels) {
        Solution solution;
        double const seconds = secondsOf([&] { solution = solveSokoban(*Level::fromText(level.board)); });
        total += seconds;
        slowest = std::max(slowest, seconds);
        states += solution.states;
        bytes = std::max(bytes, solution.bytes);
    }
    std::printf("%-12ls %2zu levels %9zu states %7.1f ms; one level at most %6.1f ms, %5.1f MB\n",
                set.name.c_str(), set.levels.size(), states, total * 1e3, slowest * 1e3, double(bytes) / 1e6);
}

void firstStart() {
    QTemporaryDir const folder;
    DatabaseStore store;
    GameStore::use(&store);
    nuvik::startDatabase(folder.filePath("x.db").toStdWString(), mylb::MyApplBase::_current->m_dbVersion);
    measure("first start: the sets are stored", [] { LevelSets().load(); });
    measure("later starts: they are read", [] { LevelSets().load(); });
    GameStore::use(nullptr);
}

void undo(Program& program) {
    constexpr int ROWS = 19, MOVES = 500;
    std::wstring level = L"@" + std::wstring(MAX_SIDE - 1, L'-') + L"|$.";
    for (int row = 2; row < ROWS; ++row) level += L"|-";
    program.base.setGame(&Sokoban::me());
    program.engine.startNewGame({}, level + L',');
    for (int i = 0; i < MOVES; ++i) program.base.doMoveFromString(i % 2 ? L"ac1-a1" : L"a1-ac1", notation_AN);
    measure("Undo after 500 moves on 29 x 19", [&] { program.engine.undo(true); });
    if (program.engine.m_moveNumber != MOVES - 1) std::puts("which were not played");
}

} // namespace

int main(int argc, char** argv) {
    QCoreApplication const qt(argc, argv);
    Program program;
    LevelSets const& sets = Sokoban::me().sets();
    for (int set = 0; set < sets.count(); ++set) solve(sets[set]);
    firstStart();
    undo(program);
}
