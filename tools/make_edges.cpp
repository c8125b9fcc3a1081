// Works out what an edge of the Othello board is worth: make_edges > src/games/othello/edgevalues.inc
//
// The eight cells are played out. A move that turns a disc of the edge is always possible; any other depends
// on the rest of the board, and is possible by chance. A side plays its best possible move, or waits by
// playing elsewhere, but now and then it can't wait. The value is the lead in discs that the owner may expect
// on the full edge, less the lead in stable discs that it has already, which the evaluation counts by itself.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <functional>
#include <utility>
#include <vector>

namespace {

constexpr int CELLS = 8, EDGES = 6561;
constexpr int FREE = 0, OWN = 1, ENEMY = 2;
constexpr double CHANCE[CELLS] = {0.05, 0.4, 0.6, 0.6,
                                  0.6,  0.6, 0.4, 0.05}; // of a move that turns nothing here
constexpr double CANNOT_WAIT = 0.02;
constexpr int ROUNDS = 300; // moves ahead, waiting ones too
constexpr int LOWEST = -300, HIGHEST = 200;
constexpr std::pair<int, int> FIXED[] = {{0, 0}, {1, -7}, {2, 5}, {3280, 0}, {6560, -100}};

using Edge = std::array<int, CELLS>;

Edge edgeOf(int index) {
    Edge edge;
    for (int& cell : edge) {
        cell = index % 3;
        index /= 3;
    }
    return edge;
}

// As the other side sees it.
int indexForEnemy(Edge const& edge) {
    int index = 0;
    for (int i = CELLS - 1; i >= 0; --i) index = index * 3 + (3 - edge[i]) % 3;
    return index;
}

// Own corners, and own discs beyond them as far as the first enemy; less the same for the enemy.
int stableLead(Edge const& edge) {
    std::array<int, CELLS> signs{};
    for (auto const& [corner, step] : {std::pair(0, 1), {CELLS - 1, -1}}) {
        int const side = edge[corner];
        for (int i = corner; side != FREE && i >= 0 && i < CELLS && edge[i] != 3 - side; i += step)
            if (edge[i] == side) signs[i] = side == OWN ? 1 : -1;
    }
    int lead = 0;
    for (int const sign : signs) lead += sign;
    return lead;
}

// Places an own disc. True: it has turned some.
bool play(Edge& edge, int cell) {
    bool turned = false;
    edge[cell] = OWN;
    for (int const step : {-1, 1}) {
        int end = cell + step;
        while (end >= 0 && end < CELLS && edge[end] == ENEMY) end += step;
        if (end < 0 || end >= CELLS || edge[end] != OWN) continue;
        for (int i = cell + step; i != end; i += step) {
            edge[i] = OWN;
            turned = true;
        }
    }
    return turned;
}

// For the side to move, from the values of the round before.
double expectedLead(Edge const& edge, std::vector<double> const& values) {
    struct Move {
        double value, chance;
    };
    std::vector<Move> moves;
    for (int cell = 0; cell < CELLS; ++cell) {
        if (edge[cell] != FREE) continue;
        Edge after = edge;
        bool const turned = play(after, cell);
        moves.push_back({-values[indexForEnemy(after)], turned ? 1 : CHANCE[cell]});
    }
    if (moves.empty()) return 2.0 * double(std::ranges::count(edge, OWN)) - CELLS;

    std::ranges::stable_sort(moves, std::greater(), &Move::value);
    double const waiting = -values[indexForEnemy(edge)];
    double expected = 0, noBetterMove = 1;
    for (auto const [value, chance] : moves) {
        double const taken = noBetterMove * chance * (value >= waiting ? 1 : CANNOT_WAIT);
        expected += taken * value;
        noBetterMove -= taken;
    }
    return expected + noBetterMove * waiting;
}

} // namespace

int main() {
    std::vector<double> toMove(EDGES);
    for (int round = 0; round < ROUNDS; ++round) {
        std::vector<double> const before = toMove;
        for (int i = 0; i < EDGES; ++i) toMove[i] = expectedLead(edgeOf(i), before);
    }

    std::vector<double> gains(EDGES); // whoever is to move
    for (int i = 0; i < EDGES; ++i)
        gains[i] = (toMove[i] - toMove[indexForEnemy(edgeOf(i))]) / 2 - stableLead(edgeOf(i));
    double const most = std::ranges::max(gains);
    std::vector<long> table;
    for (double const gain : gains)
        table.push_back(std::lround(gain / most * (gain < 0 ? -LOWEST : HIGHEST)));
    for (auto const& [index, value] : FIXED) table[index] = value;

    constexpr int IN_A_LINE = 27;
    std::printf("// Written by tools/make_edges.cpp.\n");
    for (int i = 0; i < EDGES; ++i) std::printf("%ld,%s", table[i], (i + 1) % IN_A_LINE ? "" : "\n");
}
