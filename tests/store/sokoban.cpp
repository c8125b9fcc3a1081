// Sokoban from one start of the program to the next.
#include "games/sokoban/sokoban.h"
#include "base/messages.h"
#include "core/files/gamefile.h"
#include "run.h"
#include "threadrunner.h"
#include "wide.h"

#include <doctest/doctest.h>

using sokoban::Place;

namespace {

struct SokobanRun : ThreadRunner, Run {
    explicit SokobanRun(TestFolder const& folder)
        : Run(folder.path("x.db")) {
        use<Sokoban>();
        game.setRunner(this);
    }

    int add(std::vector<std::wstring> const& boards) {
        SokobanGroup set;
        set.name = L"Mine";
        for (std::wstring const& text : boards)
            set.levels.push_back({int(set.levels.size()) + 1, 1, int(text.size()), text, L""});
        REQUIRE(sets.add(set));
        return sets.count() - 1;
    }
    void awaitSolver() {
        while (!poll()) std::this_thread::yield();
    }

    MyEnv env;
    Sokoban& game = Sokoban::me();
    sokoban::LevelSets& sets = game.sets();
};

} // namespace

TEST_CASE("sokoban: levels of two sizes through Undo, a file, a deletion and new starts") {
    TestFolder const folder;
    std::wstring const file = folder.path("level.nuvik");
    {
        SokobanRun run(folder);
        run.game.selectSet(run.add({L"#@$.#\n", L"#@" + std::wstring(24, L' ') + L"$.#\n#  #\n"}));
        CHECK(run.play(L"b1-c1") == move_WIN);
        run.base.onStop();
    }
    {
        SokobanRun run(folder);
        CHECK(run.game.m_isEnded);
        CHECK(run.sets[Place{5, 0}].solution == L"R");
        run.engine.startNewGame();
        CHECK(run.engine.m_cellCount == 2 * 29);
        CHECK(run.play(L"b1-z1") == move_AGAIN);
        CHECK(run.play(L"z1-aa1") == move_WIN);
        CHECK(run.sets[Place{5, 1}].solution == std::wstring(24, L'r') + L'R');
        CHECK(run.engine.undo(false));
        CHECK(nuvik::saveFile(file) == L"");
        run.base.onStop();
    }
    SokobanRun run(folder);
    CHECK(run.board.m_cols == 29);
    CHECK(run.game.removeSet(5));
    CHECK(run.sets.current() == Place{4, 0});
    CHECK(run.board.m_cols < 29);
    CHECK(nuvik::loadFile(file) == L"");
    CHECK(run.engine.m_cellCount == 2 * 29);
    CHECK(run.engine.undo(false)); // the file has the whole game
    CHECK(run.play(L"z1-aa1") == move_WIN);
    CHECK(run.sets[Place{4, 0}].solution == L"");
}

TEST_CASE("sokoban: a set without playable levels, and deleting a set before the one in play") {
    TestFolder const folder;
    SokobanRun(folder).add({L"#$.#\n"});
    SokobanRun run(folder);
    CHECK(run.sets.levelCount(5) == 0);
    run.game.selectSet(5);
    for (MSGCode const code : {msg_NEXT, msg_LAST, msg_SOLVE}) run.game.onCommand(code, nullptr);
    CHECK(run.board.m_cellCount == 16);
    CHECK(run.play(L"a1-a2") == move_INVALID);

    run.game.selectSet(run.add({L"@ $.\n"}));
    CHECK(run.play(L"a1-b1") == move_AGAIN);
    CHECK(run.game.removeSet(5));
    CHECK(run.play(L"b1-c1") == move_WIN);
    CHECK(run.sets[Place{5, 0}].solution == L"rR");
}

TEST_CASE("sokoban: the solver's answer finds its level, or is dropped") {
    TestFolder const folder;
    {
        SokobanRun run(folder);
        run.add({L"@$.\n"});
        run.game.selectSet(run.add({L"@ $.\n"}));
        run.game.onCommand(msg_SOLVE, nullptr);
        run.game.removeSet(5);
        run.awaitSolver();

        run.game.selectSet(run.add({L"@  $.\n"}));
        run.game.onCommand(msg_SOLVE, nullptr);
        run.game.removeSet(6);
        run.add({L".$@\n"}); // with the same id
        run.awaitSolver();

        run.game.selectSet(4);
        run.game.onCommand(msg_SOLVE, nullptr); // and the program ends
    }
    SokobanRun const run(folder);
    CHECK(run.sets[Place{5, 0}].solution == L"rR");
    CHECK(run.sets[Place{6, 0}].solution == L"");
}
