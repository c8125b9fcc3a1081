#include "games/sokoban/sokoban.h"
#include "base/lines.h"
#include "core/files/gamefile.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <cwctype>

using namespace sokoban;

namespace {

struct Keeper : Program {
    void setUp(std::wstring const& line) { engine.startNewGame({}, line + L','); }
    void choose(MSGCode code) { game.onCommand(code, nullptr); }
    int currentLevel() { return game.sets().current()->level; }

    // A move for each letter.
    MoveCode walk(std::wstring const& letters) {
        MoveCode code = move_INVALID;
        for (wchar_t const letter : letters) {
            int const from = legalMoves().at(0).from;
            int const steps[] = {-board.m_cols, 1, board.m_cols, -1};
            code = play({from, from + steps[WALK_LETTERS.find(std::towlower(letter))]});
            REQUIRE(code != move_INVALID);
        }
        return code;
    }

    Sokoban& game = begin<Sokoban>(settings::Sokoban);
};

std::vector<std::wstring> solutionsIn(SokobanGroup const& set) {
    std::wstring const label = L"; Solution: ";
    std::vector<std::wstring> solutions;
    mylb::TextLines lines;
    lines.open(L":/resources/sokoban/" + set.file);
    for (std::wstring line; lines.next(line);)
        if (line.starts_with(label)) solutions.push_back(line.substr(label.size()));
    return solutions;
}

} // namespace

TEST_CASE_FIXTURE(Keeper, "the keeper walks along lines and pushes one box") {
    struct Case {
        wchar_t const *level, *move;
        MoveCode code;
    };
    Case const cases[] = {
        {L"@--$-.", L"a1-c1", move_AGAIN},    {L"@--$.", L"a1-d1", move_WIN},
        {L"@$-$.", L"a1-b1", move_AGAIN},     {L"@-$.$", L"a1-c1", move_WIN}, // more boxes than goals
        {L"+$.", L"a1-b1", move_AGAIN},       {L"@$$..", L"a1-b1", move_INVALID},
        {L"@$#.", L"a1-b1", move_INVALID},    {L".@$|---", L"b1-c1", move_INVALID}, // the edge is a wall
        {L"@#-$.", L"a1-c1", move_INVALID},   {L"@$-.", L"a1-c1", move_INVALID},
        {L"@$.|---", L"a1-b2", move_INVALID}, {L"@$-.", L"b1-c1", move_INVALID},
    };
    for (auto const& [level, move, code] : cases) {
        CAPTURE(std::wstring(level));
        setUp(level);
        std::wstring const before = board.saveToString(STONE_X);
        CHECK(type(move) == code);
        CHECK((board.saveToString(STONE_X) == before) == (code == move_INVALID));
    }
}

TEST_CASE_FIXTURE(Keeper, "a level is laid out as its text reads, however boards are turned") {
    for (bool const turned : {false, true}) {
        board.setRowStartFromTop(turned);
        setUp(L"-####|##+*#|#-$-#|#####");
        CHECK(board.cell(0)->m_stone == STONE_OFF_BOARD);
        CHECK(cell(L"c2")->m_stone == STONE_X);
        CHECK(cell(L"c2")->m_mark);
        CHECK(cell(L"a1")->m_y < cell(L"a2")->m_y);
        CHECK(cell(L"a1")->m_x < cell(L"b1")->m_x);
    }
}

TEST_CASE_FIXTURE(Keeper,
                  "every built-in level is solved by the solution in its file, and the next follows") {
    REQUIRE(game.sets().count() == 5);
    for (int set = 0; set < game.sets().count(); ++set) {
        game.selectSet(set);
        std::vector<std::wstring> const solutions = solutionsIn(game.sets()[set]);
        REQUIRE(int(solutions.size()) == game.sets().levelCount(set));
        CHECK(solutions.size() >= 20);
        for (std::wstring const& solution : solutions) {
            CAPTURE(solution);
            Level const level = *Level::fromText(game.sets()[*game.sets().current()].board);
            if (set == 0) CHECK(solveSokoban(level).steps == solution);
            CHECK(walk(solution) == move_WIN);
            engine.startNewGame();
        }
        CHECK(currentLevel() == 0);
    }
}

TEST_CASE_FIXTURE(Keeper, "only a played move stores the solution and advances") {
    choose(msg_NEXT);
    auto const stored = [&] { return game.sets()[Place{0, 1}].solution; };
    CHECK(walk(L"dudurDldR") == move_WIN);
    CHECK(stored() == L"dudurDldR");
    CHECK(currentLevel() == 2);

    CHECK(engine.undo(false));
    CHECK(engine.m_moveNumber == 8);
    CHECK(board.m_cols == 5);
    CHECK(engine.forward(false, 1));
    CHECK(currentLevel() == 2);

    engine.takeBackAll(false);
    CHECK(walk(L"rDldR") == move_WIN);
    CHECK(currentLevel() == 2);
    engine.takeBackAll(false);
    CHECK(walk(L"rlrDldR") == move_WIN);
    CHECK(stored() == L"rDldR");
    choose(msg_SOLVE);
    CHECK(env.messages == std::vector<std::wstring>{L"rDldR"});
}

TEST_CASE_FIXTURE(Keeper, "the menu goes round the set, and settings are held to what exists") {
    int const last = game.sets().levelCount(0) - 1;
    std::pair<MSGCode, int> const steps[] = {{msg_PREV, last}, {msg_NEXT, 0},        {msg_NEXT, 1},
                                             {msg_LAST, last}, {msg_PREV, last - 1}, {msg_FIRST, 0}};
    for (auto const& [command, level] : steps) {
        choose(command);
        CHECK(currentLevel() == level);
    }
    std::pair<wchar_t const*, wchar_t const*> const settings[] = {
        {L"group", L"2"}, {L"group", L"5"}, {L"group", L"-1"}, {L"2", L"7"},
        {L"2", L"99"},    {L"9", L"1"},     {L"x", L"1"}};
    for (auto const& [name, value] : settings) game.loadGameAttr(name, value);
    CHECK(game.saveGameAttr() == L"4=0\n3=0\n2=7\n1=0\n0=0\ngroup=2");
}

TEST_CASE_FIXTURE(Keeper, "a file names its level by the text, or else by numbers") {
    nuvik::GameInfo info;
    info.m_gameCode = game.m_gameCode;
    info.m_blocks = 1;
    info.m_blockVar = 3;
    CHECK(nuvik::loadGame(info, nuvik::file_NATIVE) == L"");
    CHECK(game.sets().current() == Place{1, 3});

    info.m_gameSetup = L"#####|#@$.#|#####,";
    CHECK(nuvik::loadGame(info, nuvik::file_NATIVE) == L"");
    CHECK(game.sets().current() == Place{0, 0});

    info.m_blockVar = 99;
    for (wchar_t const* const bad : {L"", L"#$.#,", L"@@$.,"}) {
        info.m_gameSetup = bad;
        CHECK(nuvik::loadGame(info, nuvik::file_NATIVE) != L"");
        CHECK(game.m_gameSetup == L"#####|#@$.#|#####,");
    }
}

TEST_CASE_FIXTURE(Keeper, "a level that no set has is solved, but nothing is stored") {
    setUp(L"@-$.");
    choose(msg_SOLVE);
    choose(msg_SOLVE);
    CHECK(env.messages == std::vector<std::wstring>{L"rR"});
    CHECK(walk(L"rR") == move_WIN);
    CHECK(game.sets().current() == Place{0, 0});
    CHECK(game.sets()[Place{0, 0}].solution == L"");
}

TEST_CASE_FIXTURE(Keeper, "the keeper stays picked: one click is a move") {
    setUp(L"@--$-.");
    click(cell(L"d1"));
    CHECK(engine.m_moveNumber == 1);
    click(cell(L"e1"));
    CHECK(engine.m_lastResult == move_WIN);
}

TEST_CASE_FIXTURE(Keeper, "the solver tells that a level has no solution, and doesn't search it again") {
    setUp(L"@$#.");
    choose(msg_SOLVE);
    CHECK(env.notes.back() == mylb::getText(L"sokoban_unsolvable"));
    size_t const notes = env.notes.size();
    choose(msg_SOLVE);
    CHECK(env.notes.size() == notes);
    CHECK(env.messages == std::vector{mylb::getText(L"sokoban_unsolvable")});
}

TEST_CASE_FIXTURE(Keeper, "the 1000th move is a draw") {
    setUp(L"-@$.");
    for (int i = 0; i < 499; ++i) walk(L"lr");
    CHECK(walk(L"l") == move_AGAIN);
    CHECK(walk(L"r") == move_NULL);
}
