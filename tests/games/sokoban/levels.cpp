// Level files and the solver, without the game.
#include "base/messages.h"
#include "base/random.h"
#include "games/sokoban/levelfile.h"
#include "games/sokoban/solver.h"
#include "wide.h"

#include <QTemporaryFile>
#include <doctest/doctest.h>

using namespace sokoban;

namespace {

SokobanGroup setOf(std::string const& bytes) {
    QTemporaryFile file;
    REQUIRE(file.open());
    file.write(bytes.data(), qint64(bytes.size()));
    file.close();
    SokobanGroup set;
    loadFromFile(set, file.fileName().toStdWString());
    return set;
}

std::string repeated(std::string const& text, int times) {
    std::string all;
    while (times--) all += text;
    return all;
}

std::string const SMALL = "#####\n#@$.#\n#####\n";

std::string hall(int rows, int cols) {
    return "#@$." + std::string(cols - 5, ' ') + "#\n" + repeated(std::string(cols, '#') + '\n', rows - 1);
}

} // namespace

TEST_CASE("a level file is read with its keys") {
    SokobanGroup const set = setOf("\xEF\xBB\xBF@name= Training \r\n@author=M\xC3\xBCller\r\n"
                                   "@website=http://site/names\r\n@comment=a=b\r\n@other=1\r\n\r\n; 1\r\n"
                                   "  #####\r\n###   # remark\r\n@name\r\n#.@$  #;#\r\n#######");
    CHECK(set.name == L"Training");
    CHECK(set.author == L"M\u00FCller");
    CHECK(set.url == L"http://site/names");
    CHECK(set.comments == L"a=b");
    REQUIRE(set.levels.size() == 1);
    CHECK(set.levels[0].board == L"  #####\n###   #\n#.@$  #\n#######\n");
    CHECK(set.levels[0].rows == 4);
    CHECK(set.levels[0].cols == 7);
}

TEST_CASE("what can't be played is skipped") {
    mylb::seedRandom(1);
    std::string binary(200'000, 0);
    for (char& byte : binary) byte = char(mylb::getMyRandValue(256));
    std::pair<std::string, size_t> const files[] = {
        {"", 0},
        {binary, 0},
        {std::string("#@\0$.#", 6), 0},
        {"#@$." + std::string(1'000'000, '#'), 0},
        {"#####\n# $.#\n#####\n", 0},
        {"######\n#@$+ #\n######\n", 0},
        {"#####\n#@$ #\n#####\n", 0},
        {hall(19, 29), 1},
        {hall(24, 24), 1},
        {hall(20, 29), 0},
        {hall(30, 5), 0},
        {hall(3, 30) + "\n" + SMALL, 1},
        {SMALL + "Title #2\n" + SMALL, 2},
        {repeated(SMALL + "\n", 1000), 1000},
    };
    for (auto const& [bytes, count] : files) {
        CAPTURE(bytes.substr(0, 40));
        SokobanGroup const set = setOf(bytes);
        REQUIRE(set.levels.size() == count);
        if (count) CHECK(set.levels.back().seq == int(count));
    }
}

TEST_CASE("each level that is left out is told with its number and the reason") {
    SokobanGroup set;
    QTemporaryFile file;
    REQUIRE(file.open());
    file.write(("5#|#@$.#|5#\n\n" + SMALL + "\n#@-$_.#\n\n#$.#\n\n#@$ #\n\n" + hall(30, 5)).c_str());
    file.close();
    auto const line = [](int level, wchar_t const* reason) {
        return L"Level " + std::to_wstring(level) + L": " + mylb::getText(reason);
    };
    CHECK(loadFromFile(set, file.fileName().toStdWString()) ==
          std::vector{line(1, L"sokoban_odd_sign"), line(4, L"sokoban_one_keeper"),
                      line(5, L"sokoban_no_goal"), line(6, L"sokoban_too_large")});
    CHECK(set.levels.size() == 2);
}

TEST_CASE("the solver finds the first of the shortest solutions") {
    std::pair<wchar_t const*, wchar_t const*> const levels[] = {
        {L"#######|#@--$.#|#######", L"rrR"},
        {L"#####|#@--#|#-$-#|#--.#|#####", L"rDldR"},
        {L"#####|#---#|#-@*#|#####", L"u"}, // the start doesn't count
        {L"@$-.", L"RR"},
        {L"-.@$|----", L""}, // neither over the edge nor into the next row
        {L"#######|#@$$..#|#######", L""},
        {L"######|#@$.$#|######", L""},
        {L"######|#@$..#|######", L""},
    };
    for (auto const& [line, steps] : levels) {
        CAPTURE(std::wstring(line));
        Solution const solution = solveSokoban(*Level::fromLine(line));
        CHECK(solution.steps == steps);
        CHECK(solution.outcome == (*steps ? Solution::FOUND : Solution::IMPOSSIBLE));
    }
}

TEST_CASE("the solver gives up at its limit, and stops when told") {
    Level const hard = *Level::fromText(builtInSets().back().levels.back().board);
    constexpr size_t LIMIT = 100'000;
    Solution const solution = solveSokoban(hard, false, LIMIT);
    CHECK(solution.outcome == Solution::GIVEN_UP);
    CHECK(solution.bytes < 2 * LIMIT);
    CHECK(solveSokoban(hard, true).outcome == Solution::STOPPED);
}
