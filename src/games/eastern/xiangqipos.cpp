#include "games/eastern/xiangqipos.h"

using nuvik::CellStep;
using Set = XiangqiPos::Set;

namespace {

constexpr int CELLS = XiangqiPos::CELLS, COLS = XiangqiPos::COLS;
constexpr int RIVER = 5; // the first rank beyond it

// Points that are reached over a neighbour, as long as that is free. One beyond the board leads nowhere.
struct Way {
    int over = 0;
    Set to;
};
using Ways = std::array<Way, 4>;

Set passing(Ways const& ways, Set const& occupied) {
    Set reached;
    for (Way const& way : ways)
        if (!occupied.has(way.over)) reached = reached | way.to;
    return reached;
}

struct Steps {
    Set palace[2], half[2];
    Set soldier[2][CELLS], soldiersAt[2][CELLS]; // where it goes; from where it comes
    Ways horse[CELLS], horsesAt[CELLS], elephant[CELLS];

    Steps() {
        nuvik::Board128 const& sets = nuvik::Board128::of(XiangqiPos::ROWS, COLS);
        for (int cell = 0; cell < CELLS; ++cell) {
            for (STONE const side : {STONE_X, STONE_O}) addSide(sets, side, cell);
            auto const way = [&](CellStep over, std::initializer_list<CellStep> steps) {
                Set const to = sets.stepsFrom(cell, steps);
                return to.empty() ? Way{} : Way{cell + over.row * COLS + over.col, to};
            };
            for (int i = 0; i < 4; ++i) {
                auto const [r, c] = nuvik::CELL_STEPS[nuvik::to_N + i];
                horse[cell][i] = way({r, c}, {{2 * r + c, 2 * c + r}, {2 * r - c, 2 * c - r}});
                auto const [row, col] = nuvik::CELL_STEPS[nuvik::to_NW + i];
                horsesAt[cell][i] = way({row, col}, {{2 * row, col}, {row, 2 * col}});
                elephant[cell][i] = way({row, col}, {{2 * row, 2 * col}});
            }
        }
    }

    void addSide(nuvik::Board128 const& sets, STONE side, int cell) {
        int const rank = XiangqiPos::rank(side, cell), col = cell % COLS;
        if (rank < RIVER) half[side].add(cell);
        if (rank <= 2 && col >= 3 && col <= 5) palace[side].add(cell);
        CellStep const steps[] = {{side == STONE_X ? 1 : -1, 0}, {0, -1}, {0, 1}};
        soldier[side][cell] = sets.stepsFrom(cell, std::span(steps).first(rank < RIVER ? 1 : 3));
        for (int const to : soldier[side][cell]) soldiersAt[side][to].add(cell);
    }
} const g_steps;

} // namespace

// ----- moves

Set XiangqiPos::reach(int cell, STONE owner) const {
    switch (type(cell)) {
    case type_XQ_PAWN: return g_steps.soldier[owner][cell];
    case type_XQ_ELEPHANT: return passing(g_steps.elephant[cell], occupied()) & g_steps.half[owner];
    case type_XQ_ADVISOR: return sets().m_diagonalBits[cell] & g_steps.palace[owner];
    case type_XQ_HORSE: return passing(g_steps.horse[cell], occupied());
    case type_XQ_CANNON: return sets().cannonMove(occupied(), cell);
    case type_XQ_ROOK: return sets().rookMove(occupied(), cell);
    default: return sets().m_orthogonalBits[cell] & g_steps.palace[owner];
    }
}

// For a general on the cell. The other general counts as a chariot, since the two may not see each other.
bool XiangqiPos::isAttacked(int cell, STONE owner, Set const& occupied, Set const& enemies) const {
    auto const hits = [](Set const& a, Set const& b) { return !(a & b).empty(); };
    Set const inLine = enemies & (sets().m_rowMask[cell / COLS] | sets().m_colMask[cell % COLS]);
    Set const chariots = inLine & (pieces(type_XQ_ROOK) | pieces(type_XQ_KING));
    Set const cannons = inLine & pieces(type_XQ_CANNON);
    Set const horses = enemies & pieces(type_XQ_HORSE) & sets().m_knightBits[cell];
    return (!chariots.empty() && hits(chariots, sets().rookMove(occupied, cell))) ||
           (!cannons.empty() && hits(cannons, sets().cannonMove(occupied, cell))) ||
           (!horses.empty() && hits(horses, passing(g_steps.horsesAt[cell], occupied))) ||
           hits(enemies & pieces(type_XQ_PAWN), g_steps.soldiersAt[otherSide(owner)][cell]);
}

bool XiangqiPos::isInCheck(STONE owner) const {
    return isAttacked(general(owner), owner, occupied(), pieces(otherSide(owner)));
}

bool XiangqiPos::isSafe(int from, int to) const {
    Set after = occupied();
    after.move(from, to);
    int const cell = type(from) == type_XQ_KING ? to : general(side);
    return !isAttacked(cell, side, after, pieces(otherSide(side)) - Set::of(to));
}

int XiangqiPos::generate(XMove* list, Set const& targets) const {
    // Out of check, only what happens on the general's lines or on a horse's leg beside it can expose it.
    int const own = general(side);
    Set const sensitive = isInCheck(side) ? sets().m_all
                                          : sets().m_rowMask[own / COLS] | sets().m_colMask[own % COLS] |
                                                sets().m_diagonalBits[own];
    int count = 0;
    for (int const from : pieces(side))
        for (int const to : reach(from, side) & targets)
            if (!(sensitive.has(from) || sensitive.has(to)) || isSafe(from, to))
                list[count++] = {from, to, type(from)};
    return count;
}

bool XiangqiPos::hasMove() const {
    for (int const from : pieces(side))
        for (int const to : reach(from, side) - pieces(side))
            if (isSafe(from, to)) return true;
    return false;
}

// The greatest victim, by the least piece.
int XiangqiPos::gain(XMove move) const {
    return xiangqi::piece(type(move.to)).value * KINDS - type(move.from);
}

void XiangqiPos::count(int cell, STONE owner, int sign) {
    if (owner == STONE_O) sign = -sign;
    m_material += sign * xiangqi::piece(type(cell)).value;
    m_points += sign * xiangqi::pointValue(owner, type(cell), cell);
}

void XiangqiPos::put(int cell, STONE owner, STONE_TYPE type) {
    PieceBoard::put(cell, owner, type);
    count(cell, owner, 1);
}

void XiangqiPos::make(XMove move) {
    auto const lift = [this](int cell, STONE owner) {
        count(cell, owner, -1);
        take(cell, owner);
    };
    if (type(move.to)) lift(move.to, otherSide(side));
    put(move.to, side, type(move.from));
    lift(move.from, side);
    endTurn();
}

// ----- positions as text

XiangqiPos XiangqiPos::start() {
    return *fromFEN(L"rnbakabnr/9/1c5c1/p1p1p1p1p/9/9/P1P1P1P1P/1C5C1/9/RNBAKABNR w");
}

std::optional<XiangqiPos> XiangqiPos::fromFEN(std::wstring const& text) {
    std::vector<std::wstring> const fields = mylb::splitByWords(text, L" ");
    std::wstring const mover = fields.size() > 1 ? mylb::lowerCase(fields[1]) : L"w";
    XiangqiPos position;
    if (fields.empty() || !position.readRows(fields[0]) || mover.size() != 1 ||
        std::wstring_view(L"wrb").find(mover) == std::wstring_view::npos)
        return {};
    for (int const cell : position.occupied()) position.count(cell, position.stone(cell), 1);
    position.side = mover == L"b" ? STONE_O : STONE_X; // "w" and "r" are Red
    return position;
}

std::wstring XiangqiPos::toFEN(int moveNumber) const {
    return rowsText() + (side == STONE_X ? L" w" : L" b") + L" - - 0  " + std::to_wstring(moveNumber);
}

std::wstring XiangqiPos::fault() const {
    int counts[2][KINDS] = {};
    for (int const cell : occupied()) {
        STONE const owner = stone(cell);
        STONE_TYPE const kind = type(cell);
        if (++counts[owner][kind - type_XQ_PAWN] > xiangqi::piece(kind).limit)
            return std::wstring(L"Too many ") + xiangqi::piece(kind).plural;
        bool const isItsPoint = xiangqi::pointValue(owner, kind, cell) != 0;
        if (isItsPoint && rank(owner, cell) < RIVER) continue;
        if (kind == type_XQ_ELEPHANT) return L"Invalid position of elephants";
        if (kind == type_XQ_ADVISOR) return L"Invalid position of advisor";
        if (kind == type_XQ_KING)
            return isItsPoint ? L"Invalid position of general" : L"Invalid  position of general";
    }
    return pieces(type_XQ_KING).count() == 2 ? L"" : L"General is missing";
}
