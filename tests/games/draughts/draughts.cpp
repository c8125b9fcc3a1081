#include "games/draughts/evaluator.h"
#include "games/settings.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <sstream>
#include <vector>

using namespace draughts;
using namespace settings;

namespace {

// Calls visit with every whole turn of the side, a capture step by step.
template<class Position, class Visit>
void forEachTurn(Position const& position, int side, Visit visit, std::vector<Step> path = {}) {
    StepList steps;
    position.moves(side, steps);
    for (Step const& step : steps) {
        Position after = position;
        MoveCode const code = after.play(side, step);
        path.push_back(step);
        if (code == move_AGAIN)
            forEachTurn(after, side, visit, path);
        else
            visit(after, path, code);
        path.pop_back();
    }
}

// Turns that end in the same position count once.
template<class Position>
long countTurns(Position const& position, int side, int depth) {
    std::vector<Position> ends;
    forEachTurn(position, side, [&](Position const& after, auto&, MoveCode) {
        if (std::ranges::find(ends, after) == ends.end()) ends.push_back(after);
    });
    if (depth == 1) return long(ends.size());
    long sum = 0;
    for (Position const& next : ends) sum += countTurns(next, 1 - side, depth - 1);
    return sum;
}

template<int WORDS>
long countFromStart(int gameCode, int depth) {
    Field<WORDS> const field(rulesOf(gameCode));
    return countTurns(Position<WORDS>::start(field), 0, depth);
}

// Cells by name, "c3"; on hexagons by number.
int width(Board board) { return board == Board::Square8 ? 8 : board == Board::Square12 ? 12 : 10; }

int cellOf(Board board, std::string const& name) {
    if (name[0] < 'a') return std::stoi(name);
    return (std::stoi(name.substr(1)) - 1) * width(board) + name[0] - 'a';
}

std::string nameOf(Board board, int cell) {
    if (board == Board::Hexagon61) return std::to_string(cell);
    return char('a' + cell % width(board)) + std::to_string(cell / width(board) + 1);
}

// "c3 Kd4": a man and a king.
template<class Position>
void put(Position& position, int side, char const* pieces) {
    std::istringstream in(pieces);
    for (std::string name; in >> name;) {
        bool const king = name[0] == 'K';
        position.put(side, king, cellOf(position.field->rules.board, name.substr(king)));
    }
}

template<class Position>
std::string turnsOf(Field<Position::words> const& field, char const* x, char const* o) {
    Position position(field);
    put(position, 0, x);
    put(position, 1, o);
    std::vector<std::string> texts;
    forEachTurn(position, 0, [&](Position const& after, std::vector<Step> const& path, MoveCode code) {
        std::string text = nameOf(field.rules.board, path[0].from);
        int at = path[0].from;
        for (Step const& step : path) {
            if (step.from != at) text += ' ' + nameOf(field.rules.board, step.from);
            text += (step.taken < 0 ? '-' : 'x') + nameOf(field.rules.board, step.to);
            at = step.to;
        }
        if (after.kings.has(at) && !position.kings.has(path[0].from)) text += 'K';
        if (code == move_WIN) text += '+';
        if (code == move_LOSE) text += '#';
        texts.push_back(text);
    });
    std::ranges::sort(texts);
    std::string all;
    for (std::string const& text : texts) all += (all.empty() ? "" : " ") + text;
    return all;
}

std::string turnsOf(Rules const& rules, char const* x, char const* o) {
    if (rules.taken == Taken::GoUnder) return turnsOf<Position<1, true>>(Field<1>(rules), x, o);
    return turnsOf<Position<3>>(Field<3>(rules), x, o); // large enough for every board
}

} // namespace

TEST_CASE("turns from the start") {
    CHECK(countFromStart<1>(AmericanCheckers.code, 7) == 179740);
    CHECK(countFromStart<2>(InternationalCheckers.code, 6) == 167140);
    CHECK(countFromStart<1>(RussianCheckers.code, 7) == 190146);
    CHECK(countFromStart<1>(BrazilianCheckers.code, 7) == 187302);
    CHECK(countFromStart<1>(ItalianCheckers.code, 7) == 177532);
    CHECK(countFromStart<1>(TurkishCheckers.code, 5) == 85090);
    CHECK(countFromStart<2>(Checkers80GiveAwayCells.code, 6) == 167140);
    CHECK(countFromStart<3>(CanadaCheckers.code, 5) == 79049);
}

TEST_CASE("one position for each rule") {
    struct Case {
        char const* rule;
        int gameCode;
        char const *x, *o, *turns;
    };
    constexpr Case cases[] = {
        {"men take only forwards", AmericanCheckers.code, "d4", "c3 h8", "d4-c5 d4-e5"},
        {"men take backwards", RussianCheckers.code, "d4", "c3 h8", "d4xb2"},
        {"a man crowned by taking goes on as a king", RussianCheckers.code, "b6", "c7 e7 h8",
         "b6xd8xf6K b6xd8xg5K b6xd8xh4K"},
        {"or stops", PoolCheckers.code, "b6", "c7 e7 h8", "b6xd8K"},
        {"or goes on as a man", BrazilianCheckers.code, "b6", "c7 e7 h8", "b6xd8xf6"},
        {"a king lands where it can take across", RussianCheckers.code, "Ka1", "c3 e7 h2", "a1xf6xd8"},
        {"else anywhere behind", RussianCheckers.code, "Ka1", "f6 h2", "a1xg7 a1xh8"},
        {"or right behind only", GermanCheckers.code, "Ka1", "c3 f8", "a1xd4"},
        {"free choice", RussianCheckers.code, "c3 h2", "d4 f6 g3", "c3xe5xg7 h2xf4"},
        {"most pieces", BrazilianCheckers.code, "c3 h2", "d4 f6 g3", "c3xe5xg7"},
        {"most kings among equals", SpanishCheckers.code, "c2 g2", "d3 Kf3 a8", "g2xe4"},
        {"kings take first", ItalianCheckers.code, "c2 Kh1", "d3 f5 g2", "h1xf3"},
        {"men don't take kings", ItalianCheckers.code, "c2", "Kd3 a8", "c2-b3"},
        {"taken pieces block until the end", InternationalCheckers.code, "Ke3", "f4 f6 d6 d4 i7",
         "e3xc5xe7xg5xc1 e3xc5xe7xg5xd2 e3xc5xe7xg5xe3 e3xc5xe7xg5xj8 e3xg5xe7xc5xe3 e3xg5xe7xc5xf2 "
         "e3xg5xe7xc5xg1"},
        {"two moves", Russian2StepCheckers.code, "c3", "h8 a7", "c3-b4-a5 c3-b4-c5 c3-d4-c5 c3-d4-e5"},
        {"no second move: lost", Russian2StepCheckers.code, "g5", "f6 e7 g7 f8", "g5-h6#"},
        {"give-away: who takes the last piece loses", RussianGiveAwayCheckers.code, "c3", "d4", "c3xe5#"},
        {"a blocked side loses", AmericanCheckers.code, "b2 c1 g3", "a3", "b2-c3 c1-d2 g3-f4+ g3-h4+"},
        {"kings don't turn back", TurkishCheckers.code, "Kc4", "d4 b4 h8", "c4xa4 c4xe4 c4xf4 c4xg4 c4xh4"},
        {"pieces that leave at once open the way", TurkishCheckers.code, "Ka2", "c2 e4 d6 c4 h8",
         "a2xe2xe6xc6xc1 a2xe2xe6xc6xc2 a2xe2xe6xc6xc3"},
        {"crowned by taking along a column", CrodaCheckers.code, "d6", "d7 f8", "d6xd8K"},
        {"over an own piece", OssetianCheckers.code, "d4 d5", "a8", "d4-c4 d4-d6 d4-e4 d5-c5 d5-d6 d5-e5"},
        {"along a line of men", DameoCheckers.code, "a1 b2 c3", "h8",
         "a1-a2 a1-d4 b2-a3 b2-b3 b2-d4 c3-b4 c3-c4 c3-d4"},
        {"hexagons: crowned at the end of a row", HexDame.code, "33", "60", "33-25K 33-34K 33-42K"},
        {"in the corner only", PskovCheckers.code, "33", "60", "33-25 33-34K 33-42"},
        {"short kings", CrowdedCheckers.code, "Kd4", "f6 j10", "d4-c3 d4-c5 d4-e3 d4-e5"},
        {"the outer rows are out of play", Checkers80Cells.code, "c8 Kb3", "h4",
         "b3-a2 b3-a4 b3-c2 b3-c4 b3-d5 b3-e6 b3-f7 b3-g8 b3-h9 c8-b9K c8-d9K"},
    };
    for (Case const& test : cases) {
        CAPTURE(test.rule);
        CHECK(turnsOf(rulesOf(test.gameCode), test.x, test.o) == test.turns);
    }
    Rules killer = rulesOf(InternationalCheckers.code);
    killer.killer = true;
    CHECK(turnsOf(killer, "Kb2", "Kd4 j8") == "b2xe5");
    CHECK(turnsOf(killer, "Kb2", "Kd4 g5 j10") == "b2xe5"); // though f6 would let it go on
}

TEST_CASE("what becomes of taken pieces") {
    Field<1> const northern(rulesOf(NorthCheckers.code));
    Position<1> position(northern);
    put(position, 0, "c3");
    put(position, 1, "Kd4 d6 h8");
    CHECK(position.play(0, position.stepBetween(0, 18, 36)) == move_AGAIN); // c3xe5
    CHECK(position.play(0, position.stepBetween(0, 36, 50)) == move_OK);    // e5xc7
    Position<1> expected(northern);
    put(expected, 0, "c7");
    put(expected, 1, "d4 h8");
    CHECK(position == expected);

    // A man takes the top of a tower: O's king, which stood on X's man.
    Field<1> const towers(rulesOf(RussianTowerCheckers.code));
    Position<1, true> stacks(towers);
    put(stacks, 0, "c3");
    put(stacks, 1, "Kd4 h8");
    stacks.towers[27] = {0b10, 0b10, 1};
    CHECK(stacks.play(0, stacks.stepBetween(0, 18, 36)) == move_OK);
    CHECK(stacks.pieces[0].has(27));
    CHECK(!stacks.kings.has(27));
    CHECK(stacks.towers[27] == Tower{0, 0, 0});
    CHECK(stacks.towers[36] == Tower{0b01, 0b01, 1});
}

TEST_CASE("towers that differ only in their height have different keys") {
    Field<1> const field(rulesOf(RussianTowerCheckers.code));
    Position<1, true> low(field);
    put(low, 0, "c3");
    Position<1, true> high = low;
    low.towers[18].below = 1;
    high.towers[18].below = 2;
    CHECK(low.key() != high.key());
}

TEST_CASE("a board of odd squares is judged like its mirror image, endings of kings included") {
    Field<1> const even(rulesOf(RussianCheckers.code)), odd(rulesOf(SpanishCheckers.code));
    Evaluator<Position<1>> const russian(RussianCheckers.code, even), spanish(SpanishCheckers.code, odd);
    Position<1> a(even), b(odd);
    auto const add = [&](int side, bool king, int cell) {
        a.put(side, king, cell);
        b.put(side, king, cell ^ 7);
    };
    for (int cell : {18, 20, 43}) add(0, true, cell);
    add(1, true, 59);
    CHECK(russian.value(a, 4, 0) == spanish.value(b, 4, 0));
    CHECK(russian.value(a, 4, 0) > 20000);
    CHECK(russian.value(a, 4, 1) == -russian.value(a, 4, 0));
    for (int cell : {0, 2, 9, 22}) add(0, false, cell);
    for (int cell : {34, 50, 61}) add(1, false, cell);
    CHECK(russian.value(a, 2, 0) == spanish.value(b, 2, 0));
}
