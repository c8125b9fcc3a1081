#include "games/draughts/field.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>
#include <vector>

namespace draughts {

namespace {

struct Place {
    int row, column; // as CellStep counts them
    int inRow;       // place in the row, from 0
};

struct Shape {
    bool hexagonal;
    int firstRow, lastRow;
    int width; // of the widest row
};

Shape shapeOf(Board board) {
    switch (board) {
    case Board::Square8: return {false, 0, 7, 8};
    case Board::Square10: return {false, 0, 9, 10};
    case Board::Rows8Of10: return {false, 1, 8, 10};
    case Board::Square12: return {false, 0, 11, 12};
    case Board::Hexagon61: return {true, 0, 8, 9};
    case Board::Hexagon91: return {true, 0, 10, 11};
    }
    std::abort();
}

// Rows outside the playing area have cells, too.
std::vector<Place> placesOf(Shape const& shape) {
    std::vector<Place> places;
    for (int row = 0; row < shape.width; ++row) {
        int const indent = shape.hexagonal ? std::abs(row - shape.width / 2) : 0;
        for (int i = 0; i < shape.width - indent; ++i)
            places.push_back({row, shape.hexagonal ? indent + 2 * i : i, i});
    }
    return places;
}

constexpr int AHEAD_OF_X = 1; // south on squares, east on hexagons

bool hasMan(std::string_view picture, Place const& place) {
    for (int row = 0; row < place.row; ++row) {
        size_t const end = picture.find('/');
        if (end == picture.npos) return false;
        picture.remove_prefix(end + 1);
    }
    picture = picture.substr(0, picture.find('/'));
    return picture == "+" || (size_t(place.inRow) < picture.size() && picture[place.inRow] == '#');
}

} // namespace

template<int WORDS>
Field<WORDS>::Field(Rules const& from)
    : rules(from) {
    Shape const shape = shapeOf(rules.board);
    std::vector<Place> const places = placesOf(shape);
    cells = int(places.size());
    directions = shape.hexagonal ? 6 : 8;

    auto const cellAt = [&](int row, int column) {
        if (row < shape.firstRow || row > shape.lastRow) return -1;
        auto const found = std::ranges::find_if(
            places, [=](Place const& place) { return place.row == row && place.column == column; });
        return found == places.end() ? -1 : int(found - places.begin());
    };
    for (int cell = 0; cell < cells; ++cell) {
        Place const& place = places[cell];
        bool const inside = place.row >= shape.firstRow && place.row <= shape.lastRow;
        bool const odd = (place.row + place.column) % 2;
        if (inside && (rules.squares == Squares::All || odd == (rules.squares == Squares::Odd)))
            playing.add(cell);
        for (int d = 0; d < 8; ++d) next[cell][d] = -1;
        for (int d = 0; inside && d < directions; ++d) {
            auto const [row, col] = shape.hexagonal ? nuvik::HEXAGON_STEPS[d] : nuvik::CELL_STEPS[d];
            next[cell][d] = int16_t(cellAt(place.row + row, place.column + col));
            if (next[cell][d] < 0) border.add(cell);
        }
    }

    steps[0] = rules.steps;
    captures[0] = rules.captures;
    steps[1] = captures[1] = 0;
    for (int d = 0; d < directions; ++d) {
        if (steps[0] >> d & 1) steps[1] |= 1 << opposite(d);
        if (captures[0] >> d & 1) captures[1] |= 1 << opposite(d);
    }

    // O mirrors X: each row keeps its columns where all squares are used, else the board is turned by half.
    bool const turned = shape.hexagonal || rules.squares != Squares::All;
    for (int cell : playing) {
        if (hasMan(rules.start, places[cell])) {
            start[0].add(cell);
            start[1].add(turned ? cells - 1 - cell
                                : cellAt(shape.lastRow - places[cell].row, places[cell].column));
        }
        for (int side : {0, 1}) {
            Directions leaving = steps[side];
            if (rules.crownedAt == CrownedAt::FarSide)
                leaving = Directions(1 << (side ? opposite(AHEAD_OF_X) : AHEAD_OF_X));
            bool atTheEnd = rules.crownedAt != CrownedAt::Nowhere;
            for (int d = 0; d < directions; ++d)
                if (leaving >> d & 1 && next[cell][d] >= 0) atTheEnd = false;
            if (atTheEnd) crowning[side].add(cell);
        }
    }
}

template struct Field<1>;
template struct Field<2>;
template struct Field<3>;

} // namespace draughts
