#include "talk/sight.h"

#include "core/board/board.h"
#include "talk/boardfacts.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"
#include "talk/pieceworth.h"

#include <algorithm>
#include <cwctype>

using std::wstring;

namespace chat {

namespace {

using Steps = std::vector<std::pair<int, int>>; // rows and columns

Steps stepsOf(CELL const& piece) {
    static Steps const straight{{0, 1}, {0, -1}, {1, 0}, {-1, 0}},
        diagonal{{1, 1}, {1, -1}, {-1, 1}, {-1, -1}},
        jumps{{1, 2}, {1, -2}, {-1, 2}, {-1, -2}, {2, 1}, {2, -1}, {-2, 1}, {-2, -1}};
    static Steps const all = [] {
        Steps steps = straight;
        steps.insert(steps.end(), diagonal.begin(), diagonal.end());
        return steps;
    }();
    int const ahead = piece.m_stone == STONE_X ? 1 : -1;
    switch (piece.m_type) {
    case type_PAWN: return {{ahead, -1}, {ahead, 1}};
    case type_KNIGHT: return jumps;
    case type_BISHOP: return diagonal;
    case type_ROOK: return straight;
    case type_QUEEN:
    case type_CHESS_KING: return all;
    default: return {};
    }
}

bool goesFar(STONE_TYPE kind) { return kind == type_BISHOP || kind == type_ROOK || kind == type_QUEEN; }

wstring ownerOf(STONE side) {
    if (!isAgainstComputer()) return game().getStoneName(side) + L"'s";
    return isPerson(side) ? L"your" : L"my";
}

} // namespace

bool isChessToSee(BaseGame const& game) { return game.m_gameCode == game_CHESS && whyNoPosition().empty(); }

Cells sightOf(BaseBoard& board, CELL const& piece) {
    Cells cells;
    for (auto const& [up, right] : stepsOf(piece)) {
        CELL const* next = &piece;
        do {
            next = board.cellAt(next->m_row + up, next->m_col + right);
            if (next) cells.push_back(next);
        } while (next && next->isFree() && goesFar(piece.m_type));
    }
    return cells;
}

Cells looksAt(BaseBoard& board, STONE side, CELL const& target) {
    Cells pieces;
    for (CELL const& cell : board.cells())
        if (cell.m_stone == side && std::ranges::count(sightOf(board, cell), &target) > 0)
            pieces.push_back(&cell);
    return pieces;
}

std::optional<Cells> wayTo(BaseBoard& board, CELL const& piece, CELL const& target) {
    Steps steps = stepsOf(piece);
    bool const isPawn = piece.m_type == type_PAWN;
    int const ahead = piece.m_stone == STONE_X ? 1 : -1, home = piece.m_stone == STONE_X ? 1 : 6;
    if (isPawn) steps = target.isFree() ? Steps{{ahead, 0}} : steps;
    int const longest = goesFar(piece.m_type) ? board.m_rows : isPawn && piece.m_row == home ? 2 : 1;
    for (auto const& [up, right] : steps) {
        Cells between;
        CELL const* next = board.cellAt(piece.m_row + up, piece.m_col + right);
        for (int i = 0; next && i < longest; ++i) {
            if (next == &target) return between;
            between.push_back(next);
            next = board.cellAt(next->m_row + up, next->m_col + right);
        }
    }
    return std::nullopt;
}

bool isWorthTaking(BaseBoard& board, CELL const& piece, CELL const& taker) {
    return worthOf(piece.m_type) > worthOf(taker.m_type) || looksAt(board, piece.m_stone, piece).empty();
}

wstring sentence(wstring text) {
    text[0] = std::towupper(text[0]);
    return text + L'.';
}

wstring allOf(std::vector<wstring> const& items) {
    wstring text;
    for (size_t i = 0; i < items.size(); ++i)
        text += (i == 0 ? L"" : i + 1 == items.size() ? L" and " : L", ") + items[i];
    return text;
}

wstring titleOf(CELL const& piece) {
    return ownerOf(piece.m_stone) + L' ' + wstring(nameOf(game(), piece.m_type)) + L" on " +
           piece.toString(game().m_notation);
}

wstring titlesOf(Cells pieces) {
    std::ranges::sort(pieces, {}, &CELL::m_index);
    std::vector<wstring> groups;
    while (!pieces.empty()) {
        CELL const& first = *pieces.front();
        auto const others = std::ranges::stable_partition(pieces, [&](CELL const* cell) {
            return cell->m_stone == first.m_stone && cell->m_type == first.m_type;
        });
        std::vector<wstring> cells;
        for (auto same = pieces.begin(); same != others.begin(); ++same)
            cells.push_back((*same)->toString(game().m_notation));
        groups.push_back(ownerOf(first.m_stone) + L' ' + wstring(nameOf(game(), first.m_type)) +
                         (cells.size() > 1 ? L"s on " : L" on ") + allOf(cells));
        pieces.erase(pieces.begin(), others.begin());
    }
    return allOf(groups);
}

} // namespace chat
