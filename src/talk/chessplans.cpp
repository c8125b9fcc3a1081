#include "talk/chessplans.h"

#include "core/notation/movetext.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/gamecopy.h"
#include "talk/namedsides.h"
#include "talk/onboard.h"
#include "talk/sight.h"
#include "talk/typedmove.h"

#include <algorithm>
#include <cstdlib>

using std::wstring;

namespace chat {

namespace {

constexpr int FEW_PIECES = 6; // of both sides, beside kings and pawns
constexpr size_t MOVES_LISTED = 5;

bool isOfficer(CELL const& cell) {
    return !cell.isFree() && cell.m_type != type_PAWN && cell.m_type != type_CHESS_KING;
}

// Knights and bishops where they began.
Cells undeveloped(STONE side) {
    Cells pieces;
    for (CELL const& cell : board().cells()) {
        bool const isHome = cell.m_row == (side == STONE_X ? 0 : 7);
        STONE_TYPE const kind = cell.m_col == 1 || cell.m_col == 6   ? type_KNIGHT
                                : cell.m_col == 2 || cell.m_col == 5 ? type_BISHOP
                                                                     : type_STONE;
        if (isHome && cell.m_stone == side && cell.m_type == kind) pieces.push_back(&cell);
    }
    return pieces;
}

bool isKingAtHome(STONE side) {
    CELL const& home = *board().cellAt(side == STONE_X ? 0 : 7, 4);
    return home.m_stone == side && home.m_type == type_CHESS_KING;
}

// The legal moves after which the position passes the test, by their names.
template<class Test>
std::vector<wstring> movesTo(Test const& test) {
    std::vector<wstring> names;
    for (XMove const& move : movetext::legalMoves(board())) {
        GameCopy copy;
        copy.engine().m_chosenType = move.type;
        bool const isOver =
            isEnd(copy.game().doMove(copy.board().cell(move.to), copy.board().cell(move.from)));
        if (!isOver && test(copy.board(), copy.board().m_cells[move.to]))
            names.push_back(nameOf(copy.board(), move));
    }
    return names;
}

// The piece attacks two things that are worth it, and stands where nothing takes it.
bool isForking(BaseBoard& board, CELL const& piece) {
    STONE const other = otherSide(piece.m_stone);
    auto const isVictim = [&](CELL const* cell) {
        return cell->m_stone == other &&
               (cell->m_type == type_CHESS_KING || isWorthTaking(board, *cell, piece));
    };
    return std::ranges::count_if(sightOf(board, piece), isVictim) > 1 && looksAt(board, other, piece).empty();
}

bool isGivingCheck(BaseBoard& board, CELL const& piece) {
    return std::ranges::any_of(board.cells(), [&](CELL const& cell) {
        return cell.m_stone == otherSide(piece.m_stone) && cell.m_type == type_CHESS_KING &&
               !looksAt(board, piece.m_stone, cell).empty();
    });
}

} // namespace

wstring idlePieces(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    size_t fewest = board().m_cellCount;
    Cells idle;
    for (CELL const& piece : board().cells()) {
        if (piece.m_stone != speaker() || piece.m_type == type_PAWN || piece.m_type == type_CHESS_KING)
            continue;
        Cells reached = sightOf(board(), piece);
        std::erase_if(reached, [&](CELL const* cell) { return cell->m_stone == piece.m_stone; });
        if (reached.size() < fewest) idle.clear();
        fewest = std::min(fewest, reached.size());
        if (reached.size() == fewest) idle.push_back(&piece);
    }
    if (idle.empty()) return {};
    wstring const verb = idle.size() == 1 ? L" has " : L" have ";
    return sentence(titlesOf(idle) + verb + (fewest == 0 ? L"nowhere to go yet" : L"the least to do"));
}

wstring passedPawns(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    Cells passed;
    for (CELL const& pawn : board().cells()) {
        if (pawn.isFree() || pawn.m_type != type_PAWN) continue;
        bool const isStopped = std::ranges::any_of(board().cells(), [&](CELL const& other) {
            int const ahead = pawn.m_stone == STONE_X ? other.m_row - pawn.m_row : pawn.m_row - other.m_row;
            return other.m_stone == otherSide(pawn.m_stone) && other.m_type == type_PAWN && ahead > 0 &&
                   std::abs(other.m_col - pawn.m_col) <= 1;
        });
        if (!isStopped) passed.push_back(&pawn);
    }
    return passed.empty() ? L"Just now no pawn is passed." : L"Passed just now: " + titlesOf(passed) + L".";
}

wstring forks(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    std::vector<wstring> const moves = movesTo(isForking);
    wstring const side = sideName(board().sideToMove());
    return moves.empty() ? L"Just now " + side + L" has no fork."
                         : side + L" can fork now, by " + listOf(moves, MOVES_LISTED) + L".";
}

wstring checksNow(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    std::vector<wstring> const moves = movesTo(isGivingCheck);
    wstring const side = sideName(board().sideToMove());
    return moves.empty() ? L"Just now " + side + L" can't give check."
                         : side + L" can give check now, by " + listOf(moves, MOVES_LISTED) + L".";
}

wstring weakSpots(BaseGame const& game, wstring const& question) {
    if (!isChessToSee(game)) return {};
    STONE const side = sideAskedFor(question);
    Cells weak;
    for (CELL const& cell : board().cells()) {
        bool const isAtHome = cell.m_row == (side == STONE_X ? 0 : 7); // far from any attack
        if (cell.m_stone != side || cell.m_type == type_CHESS_KING) continue;
        if (isAtHome && looksAt(board(), otherSide(side), cell).empty()) continue;
        Cells const guards = looksAt(board(), side, cell);
        if (std::ranges::all_of(guards, [](CELL const* guard) { return guard->m_type == type_CHESS_KING; }))
            weak.push_back(&cell);
    }
    return weak.empty()
               ? L"Every piece of " + sideName(side) + L" is guarded."
               : L"At most the king guards " + titlesOf(weak) + L": there " + sideName(side) + L" is weak.";
}

wstring ownPlan(BaseGame const& game) {
    if (!isChessToSee(game)) return {};
    if (Cells const home = undeveloped(speaker()); home.size() > 1)
        return L"First bring " + titlesOf(home) + L" into play, towards the middle" +
               (isKingAtHome(speaker()) ? L", and castle." : L".");
    if (std::ranges::count_if(board().cells(), isOfficer) <= FEW_PIECES)
        return L"Few pieces are left: bring your king to the middle, and lead a pawn to the last row. " +
               passedPawns(game);
    return L"The pieces are out: put the rooks on lines without pawns, and attack what is weakly guarded. " +
           idlePieces(game);
}

} // namespace chat
