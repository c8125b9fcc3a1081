#include "talk/movefacts.h"

#include "base/numbers.h"
#include "base/text.h"
#include "core/game/withcheck.h"
#include "core/notation/movetext.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/boardfacts.h"
#include "talk/captures.h"
#include "talk/checkersfacts.h"
#include "talk/chessfacts.h"
#include "talk/facts.h"
#include "talk/gamecopy.h"
#include "talk/namedcells.h"
#include "talk/namedpieces.h"
#include "talk/onboard.h"
#include "talk/piecefacts.h"
#include "talk/piecenames.h"
#include "talk/puzzlefacts.h"
#include "talk/setupboard.h"
#include "talk/setupwords.h"
#include "talk/spelling.h"
#include "talk/typedmove.h"

#include <QRegularExpression>

#include <algorithm>

using mylb::intToText;
using std::wstring;

namespace chat {

namespace {

constexpr size_t MOVES_LISTED = 40;

XEngine& engine() { return XBase::me()->m_engine; }

// The kind of piece that the question is about; nothing: none.
std::optional<STONE_TYPE> kindAskedFor(BaseGame const& game, wstring const& question) {
    for (wstring const& word : mylb::splitByWords(mylb::lowerCase(question), L" ?!.,;:'"))
        if (auto const kind = pieceCalled(game, singularOf(word))) return kind;
    return std::nullopt;
}

} // namespace

wstring legalMoves(BaseGame const& game, wstring const& question) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    if (awaitsDice(game)) return fact(L"turn");
    if (wstring const tiles = tilesToSlide(game); !tiles.empty()) return tiles;
    std::optional<STONE_TYPE> const kind = kindAskedFor(game, question);
    std::vector<CELL*> const cells = cellsCalledIn(question);
    CELL const* const piece = game.m_gameCode == game_CHESS                       ? cellMeantIn(question)
                              : cells.size() == 1 && game.m_moveKind == kind_MOVE ? cells[0]
                                                                                  : nullptr;
    bool const isOnlyOne = piece && piece->m_stone == board().sideToMove(); // "the knight on b1"
    std::vector<wstring> names;
    for (XMove const& move : movetext::legalMoves(board())) {
        if (isOnlyOne && move.from != piece->m_index) continue;
        if (kind && move.from >= 0 && board().m_cells[move.from].m_type != *kind) continue;
        wstring const name = nameOf(board(), move);
        if (std::ranges::count(names, name) == 0) names.push_back(name);
    }
    if (names.empty() && isOnlyOne && game.m_gameCode != game_CHESS)
        return L"What stands on " + piece->toString(game.m_notation) + L" can't move now: " +
               (mustTake() ? dueCaptures(game) : L"its way is barred.");
    if (game.m_allowPass) names.insert(names.begin(), L"pass");
    if (names.empty() && kind) {
        STONE const side = engine().m_sideToMove;
        wstring const name(nameOf(game, *kind));
        bool const hasOne = std::ranges::any_of(
            board().cells(), [&](CELL const& cell) { return cell.m_stone == side && cell.m_type == *kind; });
        if (wstring const why = hindrance(game, question); !why.empty()) return why;
        if (!hasOne) return sideName(side) + L" has no " + name + L" on the board.";
        return L"No " + name +
               L" can move now: its own side's pieces are in the way, or its king would stand in check.";
    }
    if (names.empty())
        return game.m_isPuzzle ? L"I have no list of moves yet. Click the board to begin."
                               : L"I have no list of moves here.";
    if (game.m_boardKind == field_SUDOKU)
        return L"\"e5=7\" puts a 7 in the middle. Open are: " + listOf(names, MOVES_LISTED) + L".";
    wstring const who = game.m_isPuzzle ? L"You" : sideName(engine().m_sideToMove);
    wstring const count = intToText(int(names.size())) + (names.size() == 1 ? L" move: " : L" moves: ");
    return who + L" can play " + count + listOf(names, MOVES_LISTED) + L".";
}

wstring pieceNamedFirst(BaseGame const& game, wstring const& question) {
    std::optional<STONE_TYPE> const kind = kindAskedFor(game, question);
    return kind ? wstring(nameOf(game, *kind)) : wstring();
}

wstring marksOfMoves(BaseGame const& game) {
    if (game.m_isPuzzle || !whyNoPosition().empty()) return {};
    if (game.m_moveKind == kind_MOVE) return L"Click a piece, and the board marks where it can go.";
    return game.m_availableMarkFlags & show_FREE_TARGETS ? L"The dots on the board show them." : L"";
}

// For somebody who thinks that there is no move.
wstring choiceNow(BaseGame const& game, wstring const&) {
    return whyNoPosition().empty() && !game.m_isPuzzle ? legalMoves(game, {}) : L"";
}

// What leaves the side to move little choice.
wstring obstacle(BaseGame const& game) {
    if (game.m_isPuzzle || game.m_flipsStones || awaitsDice(game) || !whyNoPosition().empty()) return {};
    STONE const side = engine().m_sideToMove;
    auto const* const kings = dynamic_cast<WithCheck const*>(&game);
    if (kings && kings->isInCheck(side)) return sideName(side) + L" is in check, and has to end that first.";
    return mustTake() ? sideName(side) + L" has to take a piece now." : L"";
}

// "Why won't my bishop go straight?", "can I take the pawn with my knight?": what is taken doesn't count.
wstring ruleOfNamed(BaseGame const& game, wstring const& question) {
    static QRegularExpression const taking(R"(\b(take|capture|eat|beat|kill|get)\b(.*\bwith\b|.*$))",
                                           QRegularExpression::CaseInsensitiveOption);
    QString const mover = QString::fromStdWString(question).remove(taking);
    std::vector<NamedPieces> const pieces = piecesNamedIn(mover.toStdWString());
    bool const hasOnlyMen = game.m_maxStoneType == type_KING; // and their kings
    if (pieces.empty() || !pieces[0].kind || game.m_isPuzzle || hasOnlyMen) return {};
    return fact(L"piece " + wstring(nameOf(game, *pieces[0].kind)));
}

wstring clicks(BaseGame const& game) {
    bool const hasChains = game.m_sideNaming == pieces_DRAUGHTS || game.m_sideNaming == pieces_TOWERS;
    if (game.m_moveKind == kind_MOVE)
        return wstring(L"Click a piece, then its target, and the target once more; or drag it there.") +
               (hasChains ? L" A longer capture goes jump by jump." : L"");
    if (game.m_moveKind == kind_BOTH)
        return L"Click a free cell to put a piece there. To move one, click it and then its target.";
    return L"Click a free cell, and then once more: the second click puts your piece there.";
}

wstring wayAhead(BaseGame const& game) {
    if (game.m_moveKind != kind_MOVE) return L"Nothing moves in " + game.m_displayName + L".";
    auto const way = [](STONE side) {
        return sideName(side) + (goesUp(board(), side) ? L" up from the bottom" : L" down from the top");
    };
    return L"Forward is towards the other side: " + way(STONE_X) + L", " + way(STONE_O) + L".";
}

// "e5: row 5 from the bottom, column 5 from the left." If none is named, it tells where the first one lies.
wstring placeOfCell(BaseGame const& game, wstring const& question) {
    std::vector<CELL*> cells;
    for (wstring const& text : {question, wstring(L"on 1"), wstring(L"a1")})
        if (cells.empty()) cells = cellsCalledIn(text);
    if (cells.empty()) return {};
    CELL const& cell = *cells[0];
    int const row = board().rowsFromTop() ? board().rowCount() - cell.m_row : cell.m_row + 1;
    int const column = isMirrored(board()) ? board().m_cols - cell.m_col : cell.m_col + 1;
    return cell.toString(game.m_notation) + L": row " + std::to_wstring(row) + L" from the bottom, column " +
           std::to_wstring(column) + L" from the left." +
           (game.m_gameCode != game_CHESS   ? L""
            : (cell.m_row + cell.m_col) % 2 ? L" It is a light square."
                                            : L" It is a dark square.");
}

wstring arrived(BaseGame const&) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    Pieces const start = piecesAtStart();
    auto const stepsFrom = [&](CELL const& cell) {
        int fewest = board().m_rows + board().m_cols;
        for (CELL const& goal : board().cells())
            if (start[goal.m_index].stone == otherSide(cell.m_stone))
                fewest = std::min(
                    fewest, std::max(std::abs(goal.m_row - cell.m_row), std::abs(goal.m_col - cell.m_col)));
        return fewest;
    };
    wstring arrivals, ways;
    for (STONE const side : {STONE_X, STONE_O}) {
        int there = 0, all = 0, steps = 0;
        for (CELL const& cell : board().cells()) {
            if (cell.m_stone != side) continue;
            int const missing = stepsFrom(cell);
            there += missing == 0;
            steps += missing;
            ++all;
        }
        append(arrivals, L", ", sideName(side) + L" " + intToText(there) + L" of " + intToText(all));
        append(ways, L", ", sideName(side) + L" " + intToText(steps));
    }
    return L"In the goal camp: " + arrivals + L". Steps still to go: " + ways + L"; a jump saves several.";
}

wstring jumps(BaseGame const&) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    std::vector<std::pair<int, wstring>> found; // by how far they lead
    for (XMove const& move : movetext::legalMoves(board())) {
        CELL const &from = board().m_cells[move.from], &to = board().m_cells[move.to];
        int const far = std::max(std::abs(from.m_row - to.m_row), std::abs(from.m_col - to.m_col));
        if (far > 1) found.emplace_back(far, nameOf(board(), move));
    }
    std::ranges::stable_sort(found, std::ranges::greater(), &std::pair<int, wstring>::first);
    wstring const who = sideName(engine().m_sideToMove);
    if (found.empty()) return who + L" has no jump now, only steps.";
    std::vector<wstring> names;
    for (auto const& [far, name] : found) names.push_back(name);
    return who + L" can jump, the farthest first: " + listOf(names, MOVES_LISTED) + L".";
}

// Those of the other side first: they are what a move has to heed.
wstring dangers(BaseGame const& game, wstring const& question) {
    if (game.m_isPuzzle) return L"In a puzzle nobody takes anything.";
    bool const isInSetup = board().m_setupState == setup_EDITING;
    if (wstring const reason = isInSetup ? whyNotPlayable() : whyNoPosition(); !reason.empty()) return reason;
    if (awaitsDice(game)) return fact(L"turn");
    STONE const next = board().sideToMove();
    auto const* const kings = dynamic_cast<WithCheck const*>(&game);
    wstring text, endangered;
    for (STONE const side : {otherSide(next), next}) {
        bool const givesCheck =
            kings && side != next && (isInSetup ? isInCheckInSetup(next) : kings->isInCheck(next));
        if (givesCheck) append(text, L" ", isInSetup ? checksInSetup() : check(game));
        auto const [taken, wins] = givesCheck ? Chances() : chancesOf(side);
        if (side != next) endangered = taken + (givesCheck || !wins.empty() ? L" king" : L"");
        if (!wins.empty()) append(text, L" ", sideName(side) + L" could win at once: " + wins + L".");
        if (!taken.empty())
            append(text, L" ",
                   sideName(side) + (game.m_flipsStones ? L" could turn: " : L" could take: ") + taken +
                       L".");
    }
    if (text.empty()) return L"Nothing is in danger: neither side could take anything or win at once.";
    if (endangered.empty()) return L"Nothing of " + sideName(next) + L" is in danger. " + text;
    std::optional<STONE_TYPE> const kind = kindAskedFor(game, question);
    wstring const name = kind ? wstring(nameOf(game, *kind)) : wstring();
    return endangered.find(name) == endangered.npos
               ? L"No " + name + L" of " + sideName(next) + L" is in danger. " + text
               : text;
}

wstring winsAtOnce(BaseGame const& game) {
    if (game.m_isPuzzle || game.m_diceGame || !whyNoPosition().empty()) return {};
    wstring text;
    for (STONE const side : {engine().m_sideToMove, otherSide(engine().m_sideToMove)})
        if (wstring const wins = chancesOf(side).wins; !wins.empty())
            append(text, L" ", sideName(side) + L" could win at once: " + wins + L".");
    return text.empty() ? L"Neither side could win with its next move." : text;
}

wstring takenPieces(BaseGame const& game) {
    if (game.m_isPuzzle) return fact(L"pieces");
    if (engine().m_busy || board().m_setupState == setup_EDITING) return whyNoPosition();
    if (game.m_flipsStones)
        return L"Nothing is taken in " + game.m_displayName + L", only turned. " + fact(L"pieces");
    auto const from = [](STONE side) {
        wstring const taken = takenSoFar(side);
        return L"from " + sideName(side) + L": " + (taken.empty() ? L"nothing" : taken);
    };
    return L"Taken so far " + from(STONE_X) + L"; " + from(STONE_O) + L".";
}

// Of all moves, or of one to a cell that is named.
wstring biggestCapture(BaseGame const& game, wstring const& question) {
    if (wstring const reason = whyNoPosition(); !reason.empty()) return reason;
    if (std::vector<CELL*> const cells = cellsNamedIn(question); cells.size() == 1) {
        wstring const taken = takenByMoveTo(cells[0]->m_index), cell = cells[0]->toString(game.m_notation);
        if (taken.empty())
            return L"A move to " + cell + (game.m_flipsStones ? L" turns" : L" takes") + L" nothing now.";
        return L"A move to " + cell + (game.m_flipsStones ? L" turns " : L" takes ") + taken + L".";
    }
    if (wstring const due = dueCaptures(game); !due.empty()) return due;
    wstring const largest = largestCaptures();
    if (largest.empty()) return sideName(engine().m_sideToMove) + L" can't take anything now.";
    return game.m_flipsStones ? L"Most discs are turned by " + largest + L"." : dangers(game, {});
}

} // namespace chat
