#include "games/puzzles/slidesearch.h"

#include <algorithm>
#include <deque>

namespace puzzle15 {

namespace {

using Cells = std::vector<int>;

// The cells that are filled together, in their order.
std::vector<Cells> stagesOf(int rows, int cols) {
    std::vector<Cells> stages;
    for (int row = 0; row < rows - 2; ++row) {
        int const first = row * cols, last = first + cols - 1;
        for (int cell = first; cell < last - 1; ++cell) stages.push_back({cell});
        stages.push_back({last - 1, last});
    }
    int const upper = (rows - 2) * cols, lower = upper + cols;
    for (int col = 0; col < cols - 2; ++col) stages.push_back({upper + col, lower + col});
    stages.push_back({lower - 2, lower - 1, lower + cols - 2});
    return stages;
}

// Breadth first over where the tiles of the stage and, as the last, the empty place stand.
int firstSlide(int rows, int cols, Cells const& begin, Cells const& goal, std::vector<bool> const& settled) {
    struct Node {
        Cells places;
        int first; // slide
    };
    int const count = rows * cols;
    auto const numberOf = [&](Cells const& places) {
        int number = 0;
        for (int const place : places) number = number * count + place;
        return number;
    };
    std::vector<bool> seen(numberOf(Cells(begin.size(), count - 1)) + 1);
    seen[numberOf(begin)] = true;
    std::deque<Node> open{{begin, -1}};
    for (; !open.empty(); open.pop_front()) {
        auto const& [places, first] = open.front();
        if (std::equal(goal.begin(), goal.end(), places.begin())) return first;
        int const empty = places.back(), col = empty % cols;
        for (int const next :
             {col > 0 ? empty - 1 : -1, col < cols - 1 ? empty + 1 : -1, empty - cols, empty + cols}) {
            if (next < 0 || next >= count || settled[next]) continue;
            Cells after = places;
            std::ranges::replace(after, next, empty);
            after.back() = next;
            if (std::vector<bool>::reference isSeen = seen[numberOf(after)]; !isSeen) {
                isSeen = true;
                open.push_back({after, first < 0 ? next : first});
            }
        }
    }
    return -1;
}

} // namespace

int nextSlide(int rows, int cols, std::vector<int> const& tiles) {
    auto const placeOf = [&](int tile) { return int(std::ranges::find(tiles, tile) - tiles.begin()); };
    std::vector<bool> settled(tiles.size());
    for (Cells const& stage : stagesOf(rows, cols)) {
        Cells places;
        for (int const cell : stage) places.push_back(placeOf(cell + 1));
        if (places != stage) {
            places.push_back(placeOf(rows * cols));
            return firstSlide(rows, cols, places, stage, settled);
        }
        for (int const cell : stage) settled[cell] = true;
    }
    return -1;
}

} // namespace puzzle15
