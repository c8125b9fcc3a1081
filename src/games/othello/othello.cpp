#include "games/othello/othello.h"

#include "base/random.h"
#include "core/game/corners.h"
#include "core/play/shownote.h"
#include "games/settings.h"

#include <cstdlib>

template<class Board>
OthelloBase<Board>::OthelloBase(GameSettings const& settings)
    : SkippingGame<Position>(settings) {
    this->m_availableMarkFlags = show_FREE_TARGETS;
    this->m_flipsStones = true;
    this->addWeight(L"Cell weight", m_weights.cell);
    this->addWeight(L"Mobility", m_weights.mobility);
    this->addWeight(L"Frontier", m_weights.frontier);
    this->addWeight(L"Stable", m_weights.stable);
    if (IS_SQUARE) this->addWeight(L"Edge", m_weights.edge);
    this->addWeight(L"Total", m_weights.total);
    this->addWeight(L"Parity", m_weights.parity);
}

template<class Board>
void OthelloBase<Board>::startWith(std::initializer_list<int> x, std::initializer_list<int> o) {
    Position start{&m_board, m_reverse};
    for (int const cell : x) start.discs[STONE_X].add(cell);
    for (int const cell : o) start.discs[STONE_O].add(cell);
    this->startFrom(start);
}

template<class Board>
void OthelloBase<Board>::startInCentre() {
    int const size = this->m_cols, first = (size / 2 - 1) * (size + 1);
    startWith({first + 1, first + size}, {first, first + size + 1});
}

// Nothing can be set up on a hole.
template<class Board>
void OthelloBase<Board>::onNewPosition() {
    for (CELL& cell : this->m_pBoard->cells())
        if (!m_board.m_all.has(cell.m_index)) cell.m_available = available_NEVER;
}

// ----- what a position is worth

template<class Board>
double OthelloBase<Board>::judge(STONE side, Position const&, Position const& after, XMove) {
    STONE const other = otherSide(side);
    auto const own = after.discs[side], enemy = after.discs[other], free = after.free();
    auto const frontier = m_board.around(free);
    // The last cells are played out beyond the depth, unless the board has too many left for that.
    // That is done soonest if the moves that leave the fewest answers go first.
    constexpr int MOST_PLAYED_OUT = 18;
    int const answers = after.targets(other).count();
    if (free.count() < this->m_levelCount && this->m_pBoard->m_totals[STONE_FREE] <= MOST_PLAYED_OUT)
        this->m_moveActive = this->m_levelCount - answers;

    double value =
        m_weights.stable * (m_board.stable(own, enemy).count() - m_board.stable(enemy, own).count()) +
        m_weights.mobility * (after.targets(side).count() - answers) +
        m_weights.cell * (m_board.weightOf(own) - m_board.weightOf(enemy)) +
        (free.count() % 2 ? -m_weights.parity : m_weights.parity) + discValue(after, side);
    if constexpr (IS_SQUARE)
        value += m_weights.edge * (Board::checkEdge(own, enemy) - Board::checkEdge(enemy, own));
    // A disc beside a free cell gives the other side a choice of moves, which helps it in reverse, too.
    double const exposed = m_weights.frontier * ((own & frontier).count() - (enemy & frontier).count());
    return (m_reverse ? -value : value) - exposed;
}

// Discs are a burden at first; once the corners are gone they are what counts.
template<class Board>
double OthelloBase<Board>::discValue(Position const& position, STONE side) const {
    constexpr int CELLS_A_STAGE = 10;
    int const lead = position.lead(side), free = position.free().count();
    if constexpr (IS_SQUARE)
        if ((position.free() & Board::CORNERS).empty())
            return m_weights.total * (m_board.m_all.count() - free) * lead * std::abs(lead);
    int const stagesLeft = free / CELLS_A_STAGE;
    return (m_weights.total - stagesLeft) * lead;
}

template class OthelloBase<SquareBoard>;
template class OthelloBase<CellBoard>;

// ----- the games

Othello::Othello()
    : OthelloBase(settings::Othello) {
    setBeam({15, 15, 15, 15, 8});
}

void Othello::afterPermanentMove(XMoveH const& move) {
    constexpr wchar_t const* TEXTS[] = {L"Corner is taken", L"Move to coner can lead to victory",
                                        L"Corner !!!", L"The corner is the most powerful spot!"};
    if (SquareBoard::CORNERS.has(move.to) && m_pBoard->isManPlaying())
        nuvik::showNote(nuvik::randomMessage(TEXTS));
}

OthelloReverse::OthelloReverse()
    : OthelloBase(settings::OthelloReverse) {
    m_reverse = true;
}

Annexation::Annexation()
    : OthelloBase(settings::Annexation) {
    namePages(L"annexation");
}

void Annexation::onBegin(bool) {
    // clang-format off
    constexpr int WEIGHTS[] = { // 0: not on the board
          0,   0, 0, 500,  1,  1, 500, 0,   0,   0,
          0,   0, 0, -10, -1, -1, -10, 0,   0,   0,
          0,   0, 0,   1,  1,  1,   1, 0,   0,   0,
        500, -10, 1,   1,  1,  1,   1, 1, -10, 500,
          1,  -1, 1,   1,  1,  1,   1, 1,  -1,   1,
          1,  -1, 1,   1,  1,  1,   1, 1,  -1,   1,
        500, -10, 1,   1,  1,  1,   1, 1, -10, 500,
          0,   0, 0,   1,  1,  1,   1, 0,   0,   0,
          0,   0, 0, -10, -1, -1, -10, 0,   0,   0,
          0,   0, 0, 500,  1,  1, 500, 0,   0,   0,
    };
    // clang-format on
    for (CELL& cell : m_pBoard->cells())
        if (WEIGHTS[cell.m_index] == 0) cell.m_stone = STONE_OFF_BOARD;
    m_board = CellBoard(*m_pBoard, STONE_OFF_BOARD);
    m_board.setWeight(WEIGHTS);
    startInCentre();
}

MacBeth::MacBeth()
    : OthelloBase(settings::MacBeth) {}

void MacBeth::onBegin(bool) {
    constexpr int HOLES[] = {7, 9, 11, 22, 24, 26, 28, 41, 43, 45, 47, 49, 62, 64, 66, 68, 79, 81, 83};
    constexpr int CORNER = 500, BESIDE_CORNER = -240, EDGE = 70, INNER = 1;
    for (int const hole : HOLES) m_pBoard->m_cells[hole].m_stone = STONE_BLOCKED;
    m_board = CellBoard(*m_pBoard, STONE_BLOCKED);

    MyCorner corners[6];
    int const length = nuvik::setCorners(corners, *this);
    std::vector<int> weights(m_pBoard->m_cellCount, INNER);
    for (MyCorner const& corner : corners) {
        CellBoard::Set edges;
        for (int const* const edge : {corner.firstEdge, corner.secondEdge})
            for (int i = 0; i < length; ++i) {
                edges.add(edge[i]);
                bool const isBesideCorner = i == 0 || i == length - 2;
                weights[edge[i]] = i == length - 1 ? CORNER : isBesideCorner ? BESIDE_CORNER : EDGE;
            }
        m_board.addCorner(corner.corner->m_index, edges);
    }
    m_board.setWeight(weights);
    startWith({34, 46, 55}, {35, 44, 56});
}
