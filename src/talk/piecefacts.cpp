#include "talk/piecefacts.h"

#include "core/notation/movetext.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/facts.h"
#include "talk/movewords.h"
#include "talk/namedpieces.h"
#include "talk/namedsides.h"
#include "talk/onboard.h"
#include "talk/piecenames.h"
#include "talk/sight.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t PIECES_TOLD = 2;

Cells piecesOf(STONE side, STONE_TYPE kind) {
    Cells pieces;
    for (CELL const& cell : board().cells())
        if (cell.m_stone == side && cell.m_type == kind) pieces.push_back(&cell);
    return pieces;
}

// On the cells that are named, or else all of that kind; "is my pawn on e4 safe" may name a cell without one.
struct Meant {
    Cells pieces;
    CELL const* missedOn = nullptr;
};

// Of no named side they are the first one's.
Meant meantBy(NamedPieces const& named, STONE side) {
    Cells there;
    for (CELL const* cell : named.cells)
        if (!cell->isFree() && named.means(*cell)) there.push_back(cell);
    if (!there.empty()) return {there};
    CELL const* const missedOn = named.cells.empty() ? nullptr : named.cells.front();
    if (!named.kind) return {{}, missedOn};
    return {piecesOf(named.side != STONE_FREE ? named.side : side, *named.kind), missedOn};
}

wstring safetyOf(CELL const& piece) {
    Cells const takers = looksAt(board(), otherSide(piece.m_stone), piece),
                guards = looksAt(board(), piece.m_stone, piece);
    wstring const title = titleOf(piece);
    if (piece.m_type == type_CHESS_KING)
        return sentence(title +
                        (takers.empty() ? L" isn't in check" : L" is in check by " + titlesOf(takers)));
    if (takers.empty())
        return sentence(title + L" is safe: nothing attacks it" +
                        (guards.empty() ? L", though nothing guards it, either"
                                        : L", and it is guarded by " + titlesOf(guards)));
    if (guards.empty())
        return sentence(title + L" is in danger: " + titlesOf(takers) + L" could take it for nothing");
    bool const isTrade = std::ranges::none_of(
        takers, [&](CELL const* taker) { return isWorthTaking(board(), piece, *taker); });
    return sentence(title + L" is attacked by " + titlesOf(takers) + L", and guarded by " + titlesOf(guards) +
                    (!isTrade                        ? L"; but it is worth more than what could take it"
                     : takers.size() > guards.size() ? L"; more of them attack it than guard it"
                                                     : L""));
}

// "Who attacks e5?", where nothing stands.
wstring controlOf(CELL const& cell) {
    wstring text = cell.toString(game().m_notation) + L" is free";
    for (STONE const side : {STONE_X, STONE_O})
        if (Cells const pieces = looksAt(board(), side, cell); !pieces.empty())
            text += L", and in reach of " + titlesOf(pieces);
    return text + L'.';
}

wstring unguarded(STONE side) {
    Cells pieces;
    for (CELL const& cell : board().cells())
        if (cell.m_stone == side && cell.m_type != type_CHESS_KING && looksAt(board(), side, cell).empty())
            pieces.push_back(&cell);
    return pieces.empty() ? L"All pieces of " + sideName(side) + L" are guarded."
                          : L"Nothing guards " + titlesOf(pieces) + L".";
}

// Why the piece can't go there, though it would be its turn.
wstring reasonAgainst(CELL const& piece, CELL const& target) {
    wstring const title = titleOf(piece), cell = target.toString(game().m_notation);
    if (target.m_stone == piece.m_stone)
        return sentence(title + L" can't go to " + cell + L": " + titleOf(target) + L" stands there");
    Cells const way = wayTo(board(), piece, target).value_or(Cells());
    auto const barrier = std::ranges::find_if(way, [](CELL const* between) { return !between->isFree(); });
    return sentence(title + L" can't go to " + cell + L": " +
                    (barrier == way.end() ? L"your king would stand in check"
                                          : titleOf(**barrier) + L" stands in the way"));
}

wstring reasonsAgainst(Cells const& pieces, Cells const& targets, std::vector<XMove> const& moves) {
    wstring possible, impossible;
    std::vector<wstring> cells;
    for (CELL const* target : targets) {
        cells.push_back(target->toString(game().m_notation));
        for (CELL const* piece : pieces) {
            bool const isLegal = std::ranges::any_of(moves, [&](XMove const& move) {
                return move.from == piece->m_index && move.to == target->m_index;
            });
            if (isLegal)
                append(possible, L" ", sentence(titleOf(*piece) + L" can go to " + cells.back()));
            else if (wayTo(board(), *piece, *target))
                append(impossible, L" ", reasonAgainst(*piece, *target));
        }
    }
    if (!possible.empty()) return possible;
    return impossible.empty() ? sentence(titlesOf(pieces) + L" can't reach " + allOf(cells) + L" like that")
                              : impossible;
}

// What a piece would have to pass or take next; a pawn only what stands right before it.
Cells aroundOf(CELL const& piece) {
    if (piece.m_type != type_PAWN) return sightOf(board(), piece);
    CELL const* const next = board().cellAt(piece.m_row + (piece.m_stone == STONE_X ? 1 : -1), piece.m_col);
    return next ? Cells{next} : Cells(); // set-up may put a pawn on the last row
}

// Those that can't move at all, with what shuts them in, and the others.
wstring whatShutsIn(Cells const& pieces, std::vector<XMove> const& moves) {
    Cells stuck, pinned, free, barriers;
    for (CELL const* piece : pieces) {
        Cells const around = aroundOf(*piece);
        bool const isShutIn = std::ranges::all_of(around, [&](CELL const* cell) {
            return cell->m_stone == piece->m_stone || (piece->m_type == type_PAWN && !cell->isFree());
        });
        bool const canMove = std::ranges::count(moves, piece->m_index, &XMove::from) > 0;
        (canMove ? free : isShutIn ? stuck : pinned).push_back(piece);
        for (CELL const* cell : around)
            if (!canMove && isShutIn && std::ranges::count(barriers, cell) == 0) barriers.push_back(cell);
    }
    wstring text;
    if (!stuck.empty())
        text = sentence(titlesOf(stuck) + L" can't move" +
                        (barriers.empty() ? L"" : L": " + titlesOf(barriers)) +
                        (barriers.size() > 1    ? L" stand in the way"
                         : barriers.size() == 1 ? L" stands in the way"
                                                : L""));
    if (!pinned.empty())
        append(text, L" ", sentence(titlesOf(pinned) + L" can't move: the king would stand in check"));
    for (CELL const* piece : free) {
        if (free.size() > PIECES_TOLD)
            return text.empty() ? L"" : text + L' ' + sentence(titlesOf(free) + L" can");
        std::vector<wstring> targets;
        for (XMove const& move : moves)
            if (move.from == piece->m_index)
                if (wstring const cell = board().m_cells[move.to].toString(game().m_notation);
                    std::ranges::count(targets, cell) == 0) // a pawn may promote in four ways
                    targets.push_back(cell);
        append(text, L" ", sentence(titleOf(*piece) + L" can go to " + allOf(targets)));
    }
    return text;
}

} // namespace

wstring safety(BaseGame const& game, wstring const& question) {
    if (!isChessToSee(game)) return {};
    wstring text;
    bool areAll = false; // "which of my pieces aren't guarded"
    for (NamedPieces const& named : piecesNamedIn(question)) {
        areAll |= !named.kind && named.isNamed;
        if (!named.kind && named.cells.empty()) continue;
        Meant meant = meantBy(named, speaker());
        if (meant.missedOn && meant.pieces.size() > PIECES_TOLD) meant.pieces.clear();
        if (meant.missedOn && named.kind)
            append(text, L" ",
                   L"There is no such " + wstring(nameOf(game, *named.kind)) + L" on " +
                       meant.missedOn->toString(game.m_notation) + L".");
        else if (meant.missedOn)
            append(text, L" ", controlOf(*meant.missedOn));
        else if (meant.pieces.size() > PIECES_TOLD) { // of many pawns only those that somebody could take
            std::erase_if(meant.pieces, [](CELL const* piece) {
                return looksAt(board(), otherSide(piece->m_stone), *piece).empty();
            });
            if (meant.pieces.empty())
                append(text, L" ",
                       L"Nothing attacks any " + wstring(nameOf(game, *named.kind)) + L" of " +
                           sideName(named.side != STONE_FREE ? named.side : speaker()) + L".");
        }
        for (CELL const* piece : meant.pieces) append(text, L" ", safetyOf(*piece));
    }
    static QRegularExpression const guarding("(protect|guard|defend|cover)",
                                             QRegularExpression::CaseInsensitiveOption);
    bool const asksForAll = text.empty() && areAll && QString::fromStdWString(question).contains(guarding);
    return asksForAll ? unguarded(speaker()) : text;
}

wstring aims(BaseGame const& game, wstring const& question) {
    if (!isChessToSee(game)) return {};
    wstring text;
    for (NamedPieces const& named : piecesNamedIn(question)) {
        Cells const pieces = meantBy(named, otherSide(speaker())).pieces; // "what does that horse want?"
        for (CELL const* piece : pieces.size() > PIECES_TOLD ? Cells() : pieces) {
            Cells targets, wards;
            for (CELL const* cell : sightOf(board(), *piece)) {
                if (cell->m_stone == otherSide(piece->m_stone)) targets.push_back(cell);
                bool const isOwn = cell->m_stone == piece->m_stone;
                if (isOwn && !looksAt(board(), otherSide(piece->m_stone), *cell).empty())
                    wards.push_back(cell);
            }
            std::vector<wstring> does;
            if (!targets.empty()) does.push_back(L"attacks " + titlesOf(targets));
            if (!wards.empty()) does.push_back(L"guards " + titlesOf(wards));
            append(text, L" ",
                   sentence(titleOf(*piece) +
                            (does.empty() ? L" attacks nothing just now" : L" " + allOf(does))));
        }
    }
    return text;
}

wstring hindrance(BaseGame const& game, wstring const& question) {
    MoveWords const told = moveWordsIn(question);
    if (!isChessToSee(game) || !told.kind || told.castles) return {};
    STONE const side = board().sideToMove();
    if (wstring const check = fact(L"obstacle"); !check.empty()) return check + L" " + fact(L"moves");
    Cells pieces = piecesOf(side, *told.kind), targets(told.cells.begin(), told.cells.end());
    if (pieces.empty())
        return sideName(side) + L" has no " + wstring(nameOf(game, *told.kind)) + L" on the board.";
    auto const isNamed = [&](CELL const* piece) { return std::ranges::count(told.cells, piece) > 0; };
    if (std::ranges::any_of(pieces, isNamed)) {
        std::erase_if(pieces, std::not_fn(isNamed));
        std::erase_if(targets, [&](CELL const* cell) { return std::ranges::count(pieces, cell) > 0; });
    }
    if (told.taken && targets.empty()) targets = piecesOf(otherSide(side), *told.taken);
    std::vector<XMove> const moves = movetext::legalMoves(board());
    return targets.empty() ? whatShutsIn(pieces, moves) : reasonsAgainst(pieces, targets, moves);
}

CELL const* cellMeantIn(wstring const& question) {
    Cells meant;
    for (NamedPieces const& named : piecesNamedIn(question))
        for (CELL const* piece : meantBy(named, speaker()).pieces)
            if (piece->m_type != type_CHESS_KING) meant.push_back(piece); // he is never guarded
    return meant.size() == 1 ? meant.front() : nullptr;
}

} // namespace chat
