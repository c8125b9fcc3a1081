#include "games/eastern/shogipos.h"
#include "base/text.h"

using nuvik::CellStep;
using Set = ShogiPos::Set;

namespace {

constexpr int CELLS = ShogiPos::CELLS, COLS = ShogiPos::COLS, KINDS = ShogiPos::KINDS;
constexpr int MOST_DROPS = CELLS * std::size(xshogi::HAND_KINDS);

// The single steps of a kind, for Sente.
std::vector<CellStep> stepsOf(STONE_TYPE type) {
    switch (type) {
    case type_SHOGI_KING:
    case type_PROMOTED_BISHOP:
    case type_PROMOTED_ROOK: return {std::begin(nuvik::CELL_STEPS), std::end(nuvik::CELL_STEPS)};
    case type_SHOGI_BISHOP:
    case type_SHOGI_ROOK: return {};
    case type_SHOGI_PAWN:
    case type_LANCE: return {{1, 0}};
    case type_SHOGI_KNIGHT: return {{2, -1}, {2, 1}};
    case type_SILVER: return {{1, -1}, {1, 0}, {1, 1}, {-1, -1}, {-1, 1}};
    default: return {{1, -1}, {1, 0}, {1, 1}, {0, -1}, {0, 1}, {-1, 0}}; // gold
    }
}

class Steps {
public:
    Steps() {
        nuvik::Board128 const& sets = nuvik::Board128::of(ShogiPos::ROWS, COLS);
        for (int kind = 0; kind < KINDS; ++kind) {
            STONE_TYPE const type = STONE_TYPE(type_SHOGI_KING + kind);
            std::vector<CellStep> steps = stepsOf(type);
            for (STONE const side : {STONE_X, STONE_O}) {
                for (int cell = 0; cell < CELLS; ++cell) {
                    m_steps[side][kind][cell] = sets.stepsFrom(cell, steps);
                    if (steps.empty() || !m_steps[side][kind][cell].empty()) m_living[side][kind].add(cell);
                }
                for (CellStep& step : steps) step.row = -step.row;
            }
        }
    }

    Set const& from(STONE side, STONE_TYPE type, int cell) const {
        return m_steps[side][type - type_SHOGI_KING][cell];
    }
    // Where the piece may stand: from there it can move again.
    Set const& living(STONE side, STONE_TYPE type) const { return m_living[side][type - type_SHOGI_KING]; }

private:
    Set m_steps[2][KINDS][CELLS], m_living[2][KINDS];
} const g_steps;

} // namespace

// ----- attacks

Set ShogiPos::reach(STONE owner, STONE_TYPE type, int cell, Set const& occupied) {
    Set const& steps = g_steps.from(owner, type, cell);
    switch (type) {
    case type_SHOGI_BISHOP:
    case type_PROMOTED_BISHOP: return steps | sets().bishopMove(occupied, cell);
    case type_SHOGI_ROOK:
    case type_PROMOTED_ROOK: return steps | sets().rookMove(occupied, cell);
    case type_LANCE:
        return sets().rookMove(occupied, cell) &
               sets().ray(owner == STONE_X ? nuvik::to_S : nuvik::to_N, cell);
    default: return steps;
    }
}

// An enemy attacks the cell if an own piece of its kind on the cell would attack it.
bool ShogiPos::isAttacked(int cell, STONE owner, Set const& occupied, Set const& enemies) const {
    auto const steps = [&](STONE_TYPE type) { return g_steps.from(owner, type, cell); };
    Set const golds = pieces(type_GOLD) | pieces(type_PROMOTED_PAWN) | pieces(type_PROMOTED_SILVER) |
                      pieces(type_PROMOTED_LANCE) | pieces(type_PROMOTED_KNIGHT);
    Set const horses = pieces(type_PROMOTED_BISHOP), dragons = pieces(type_PROMOTED_ROOK);
    Set const lances = pieces(type_LANCE) & sets().ray(owner == STONE_X ? nuvik::to_S : nuvik::to_N, cell);
    Set attackers = (steps(type_GOLD) & golds) |
                    (steps(type_SHOGI_KING) & (pieces(type_SHOGI_KING) | horses | dragons)) |
                    (sets().rookMove(occupied, cell) & (pieces(type_SHOGI_ROOK) | dragons | lances)) |
                    (sets().bishopMove(occupied, cell) & (pieces(type_SHOGI_BISHOP) | horses));
    for (STONE_TYPE const type : {type_SHOGI_PAWN, type_SHOGI_KNIGHT, type_SILVER})
        attackers = attackers | (steps(type) & pieces(type));
    return !(attackers & enemies).empty();
}

bool ShogiPos::isInCheck(STONE owner) const {
    return isAttacked(king(owner), owner, occupied(), pieces(otherSide(owner)));
}

// The king isn't attacked after this move or drop.
bool ShogiPos::isSafe(int from, int to) const {
    Set after = occupied() | Set::of(to);
    if (from >= 0) after.remove(from);
    int const own = king(side);
    return !isAttacked(from == own ? to : own, side, after, pieces(otherSide(side)) - Set::of(to));
}

// The pieces whose moves have to be tested: the king, and those around it if they shield it; in check all.
Set ShogiPos::exposingPieces() const {
    int const own = king(side);
    Set const shields =
        (sets().rookMove(occupied(), own) | sets().bishopMove(occupied(), own)) & pieces(side);
    if (!isAttacked(own, side, occupied() - shields, pieces(otherSide(side)))) return Set::of(own);
    return isInCheck(side) ? pieces(side) : shields | Set::of(own);
}

// ----- moves

int ShogiPos::boardMoves(XMove* list, Set const& targets, Promotion promotion) const {
    Set const exposing = exposingPieces();
    int count = 0;
    for (int const from : pieces(side)) {
        STONE_TYPE const plain = type(from), promoted = xshogi::piece(plain).promoted;
        for (int const to : reach(side, plain, from, occupied()) & targets) {
            if (exposing.has(from) && !isSafe(from, to)) continue;
            bool const promotes = promoted != plain && std::max(rank(side, from), rank(side, to)) >= ZONE;
            if (!promotes || (promotion == Promotion::byChoice && g_steps.living(side, plain).has(to)))
                list[count++] = {from, to, plain};
            if (promotes) list[count++] = {from, to, promoted};
        }
    }
    return count;
}

// The free cells; in check those that shield the king.
Set ShogiPos::dropCells() const {
    if (!isInCheck(side)) return sets().m_all - occupied();
    Set cells;
    int const own = king(side);
    for (int const cell : sets().rookMoveClean(occupied(), own) | sets().bishopMoveClean(occupied(), own))
        if (isSafe(-1, cell)) cells.add(cell);
    return cells;
}

// Never a second pawn in a column, and no mate.
Set ShogiPos::pawnDrops(Set cells) const {
    for (int const pawn : pieces(side, type_SHOGI_PAWN)) cells = cells - sets().m_colMask[pawn % COLS];
    STONE const other = otherSide(side);
    Set const checks = cells & g_steps.from(other, type_SHOGI_PAWN, king(other));
    for (int const cell : checks) {
        ShogiPos after = *this;
        after.make({-1, cell, type_SHOGI_PAWN});
        if (!after.hasMove()) cells.remove(cell);
    }
    return cells;
}

int ShogiPos::drops(XMove* list) const {
    auto const isHeld = [this](STONE_TYPE type) { return inHand(side, type) > 0; };
    if (std::ranges::none_of(xshogi::HAND_KINDS, isHeld)) return 0;
    Set const free = dropCells();
    int count = 0;
    for (STONE_TYPE const type : xshogi::HAND_KINDS) {
        if (!isHeld(type)) continue;
        Set const cells = free & g_steps.living(side, type);
        for (int const to : type == type_SHOGI_PAWN ? pawnDrops(cells) : cells)
            list[count++] = {-1, to, type};
    }
    return count;
}

int ShogiPos::allMoves(XMove* list, Promotion promotion) const {
    int const count = boardMoves(list, sets().m_all - pieces(side), promotion);
    return count + drops(list + count);
}

bool ShogiPos::hasMove() const {
    // The king first: it is the likeliest to have a way out of a check.
    Set const own = Set::of(king(side));
    for (Set const& movers : {own, pieces(side) - own})
        for (int const from : movers)
            for (int const to : reach(side, type(from), from, occupied()) - pieces(side))
                if (isSafe(from, to)) return true;
    XMove list[MOST_DROPS];
    return drops(list) > 0;
}

// The greatest victim, by the least piece.
int ShogiPos::gain(XMove move) const {
    constexpr int VICTIM_WEIGHT = 16;
    return xshogi::piece(type(move.to)).value * VICTIM_WEIGHT - xshogi::piece(type(move.from)).value;
}

// In the key, a number of pieces in hand is such a piece on a cell beyond the board.
void ShogiPos::addToHand(STONE owner, STONE_TYPE type, int count) {
    auto const keyOf = [&](int held) { return held ? hashKey(CELLS + held, owner, type) : 0; };
    uint8_t& held = m_hands[owner][type - type_SHOGI_PAWN];
    m_key ^= keyOf(held) ^ keyOf(held + count);
    held = uint8_t(held + count);
}

void ShogiPos::make(XMove move) {
    if (STONE_TYPE const victim = type(move.to)) {
        take(move.to, otherSide(side));
        addToHand(side, xshogi::piece(victim).plain, 1);
    }
    if (move.from < 0)
        addToHand(side, move.type, -1);
    else
        take(move.from, side);
    put(move.to, side, move.type);
    endTurn();
}

// ----- positions as text

ShogiPos ShogiPos::start() {
    return *fromFEN(L"lnsgkgsnl/1r5b1/ppppppppp/9/9/9/PPPPPPPPP/1B5R1/LNSGKGSNL b");
}

// "2Pb": two pawns for Sente, a bishop for Gote.
bool ShogiPos::readHands(std::wstring_view text) {
    if (text == L"-") return true;
    while (!text.empty()) {
        int count = 0;
        for (; !text.empty() && mylb::isDigit(text[0]) && count < CELLS; text.remove_prefix(1))
            count = count * 10 + (text[0] - L'0');
        count = std::max(count, 1);
        auto const [owner, type] = cutPiece(text);
        if (!xshogi::isHandKind(type) || inHand(owner, type) + count > xshogi::piece(type).limit)
            return false;
        addToHand(owner, type, count);
    }
    return true;
}

std::optional<ShogiPos> ShogiPos::fromFEN(std::wstring const& text) {
    std::vector<std::wstring> const fields = mylb::splitByWords(text, L" ");
    ShogiPos position;
    if (fields.empty() || !position.readRows(fields[0])) return {};
    if (fields.size() > 1 && mylb::lowerCase(fields[1]) != L"b") position.side = STONE_O;
    if (fields.size() > 2 && !position.readHands(fields[2])) return {};
    return position;
}

std::wstring ShogiPos::toFEN(int moveNumber) const {
    std::wstring hands;
    for (STONE_TYPE const type : {type_SHOGI_PAWN, type_SHOGI_KNIGHT, type_LANCE, type_SILVER, type_GOLD,
                                  type_SHOGI_BISHOP, type_SHOGI_ROOK})
        for (STONE const owner : {STONE_O, STONE_X}) {
            int const count = inHand(owner, type);
            if (count > 1) hands += std::to_wstring(count);
            if (count > 0) hands += letters(owner, type);
        }
    return rowsText() + (side == STONE_X ? L" b " : L" w ") + (hands.empty() ? L"-" : hands) + L' ' +
           std::to_wstring(moveNumber);
}

std::wstring ShogiPos::fault() const {
    int counts[2][KINDS] = {};
    for (int const cell : occupied()) {
        STONE const owner = stone(cell);
        xshogi::Piece const& piece = xshogi::piece(type(cell));
        if (++counts[owner][type(cell) - type_SHOGI_KING] > piece.limit) return tooMany(piece.plural, owner);
        if (g_steps.living(owner, type(cell)).has(cell)) continue;
        std::wstring singular = piece.plural;
        singular.pop_back();
        return L"Invalid " + singular + L" location for " + sideName(owner);
    }
    for (STONE const owner : {STONE_X, STONE_O}) {
        Set const pawns = pieces(owner, type_SHOGI_PAWN) | pieces(owner, type_PROMOTED_PAWN);
        if (pawns.count() > xshogi::piece(type_SHOGI_PAWN).limit)
            return tooMany(L"regular and promoted pawns", owner);
        for (STONE_TYPE const type : xshogi::HAND_KINDS)
            if (inHand(owner, type) > xshogi::piece(type).limit)
                return tooMany(xshogi::piece(type).plural, owner);
    }
    for (STONE const owner : {STONE_X, STONE_O})
        if (pieces(owner, type_SHOGI_KING).empty()) return L"king is missing for " + sideName(owner);
    return {};
}
