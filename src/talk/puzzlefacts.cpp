#include "talk/puzzlefacts.h"

#include "core/kinds/puzzlegame.h"
#include "core/notation/movetext.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/movewords.h"
#include "talk/namednumbers.h"
#include "talk/ways.h"

#include <algorithm>

using std::wstring;

namespace chat {

wstring leftInPuzzle(BaseGame const& game) {
    auto const* const puzzle = dynamic_cast<PuzzleGame const*>(&game);
    return puzzle ? puzzle->progress() : L"";
}

wstring whetherSolvable(BaseGame const& game) {
    XBase& base = *XBase::me();
    if (!dynamic_cast<PuzzleGame*>(base.m_pGame)) return game.m_displayName + L" is no puzzle.";
    std::optional<int> const back = movesSinceMistake();
    if (!back) return L"I can't tell. If you get stuck, \"undo\" takes moves back.";
    if (*back == 0) return L"Nothing has gone wrong yet, as far as I see: it can still be solved.";
    int const mistake = base.m_engine.m_moveNumber - *back;
    return L"It can't be solved from here: move " + std::to_wstring(mistake + 1) + L", " +
           game.moveAsShown(base.m_engine.m_history[mistake]) + L", was the mistake. " +
           (*back == 1 ? L"\"undo\" takes it back."
                       : L"\"undo " + std::to_wstring(*back) + L"\" takes you back before it.");
}

wstring whetherSolvableAfter(XMove const& move) {
    auto const* const puzzle = dynamic_cast<PuzzleGame*>(XBase::me()->m_pGame);
    auto const found = puzzle ? puzzle->staysSolvable(move) : std::nullopt;
    if (!found) return {};
    return *found ? L"After that it can still be solved, as far as I see."
                  : L"But after that it can't be solved any more.";
}

std::optional<int> movesSinceMistake() {
    auto* const puzzle = dynamic_cast<PuzzleGame*>(XBase::me()->m_pGame);
    std::optional<int> const sound = puzzle ? puzzle->soundMoves() : std::nullopt;
    int const moves = XBase::me()->m_engine.m_moveNumber;
    return sound ? std::optional(moves - std::min(*sound, moves)) : std::nullopt;
}

wstring adviceInPuzzle(BaseGame const& game) {
    BaseBoard const& board = *XBase::me()->m_pBoard;
    auto* const puzzle = dynamic_cast<PuzzleGame*>(XBase::me()->m_pGame);
    if (puzzle && puzzle->m_isEnded) return L"It is over. \"restart\" begins another.";
    if (puzzle && movetext::legalMoves(board).empty()) return L"Click the board, and the puzzle begins.";
    auto const move = puzzle ? puzzle->nextMove() : std::nullopt;
    return move ? inWords(*move) : whetherSolvable(game);
}

wstring inWords(XMove const& move) {
    BaseBoard const& board = *XBase::me()->m_pBoard;
    BaseGame const& game = *board.m_pGame;
    CELL const &from = board.m_cells[move.from], &to = board.m_cells[move.to];
    if (game.m_showTags) return L"Slide the " + std::to_wstring(from.m_tag) + L".";
    wstring const name = to.toString(game.m_notation);
    if (to.isFree()) return L"Go to " + name + L".";
    Way const way = wayOf(move).direction();
    wstring const direction = way.right ? way.right > 0 ? L"right" : L"left" : way.up > 0 ? L"up" : L"down";
    return L"Push the box on " + name + L" " + direction + L".";
}

wstring placeOfKeeper(BaseGame const& game) {
    CELL const* const cell = XBase::me()->m_pBoard->cell(game.pieceToGoOn());
    return cell ? cell->toString(game.m_notation) : L"";
}

wstring boxesAndGoals(BaseGame const&) {
    if (!isWalk()) return {};
    auto const cells = XBase::me()->m_pBoard->cells();
    auto const boxes = std::ranges::count(cells, STONE_O, &CELL::m_stone);
    auto const goals = std::ranges::count_if(cells, [](CELL const& cell) { return cell.m_mark > 0; });
    return L"Boxes here: " + std::to_wstring(boxes) + L", goals: " + std::to_wstring(goals) +
           (boxes == goals  ? L", so every box is needed."
            : boxes > goals ? L", so not every box is needed."
                            : L", so this level can't be solved.");
}

wstring shortestSolution(BaseGame const& game, bool fromHere) {
    auto const* const puzzle = dynamic_cast<PuzzleGame const*>(&game);
    return puzzle && !(fromHere && game.m_isEnded) ? puzzle->shortestSolution(fromHere) : L"";
}

wstring tilesToSlide(BaseGame const& game) {
    if (!game.m_isPuzzle || !game.m_showTags) return {};
    wstring tiles;
    for (XMove const& move : movetext::legalMoves(*XBase::me()->m_pBoard))
        append(tiles, L", ", std::to_wstring(XBase::me()->m_pBoard->m_cells[move.from].m_tag));
    return tiles.empty() ? L"" : L"These tiles can slide now: " + tiles + L".";
}

wstring placeOfTile(BaseGame const& game, wstring const& question) {
    BaseBoard const& board = *XBase::me()->m_pBoard;
    int const tile = numberNamedIn(question);
    bool const isTile = game.m_isPuzzle && game.m_showTags && tile > 0 && tile < board.m_cellCount;
    if (!isTile) return L"The tiles go in order, row by row, with the 1 at the top left.";
    CELL const& cell = board.m_cells[tile - 1];
    return L"The " + std::to_wstring(tile) + L" belongs on " + cell.toString(game.m_notation) + L": row " +
           std::to_wstring(cell.m_row + 1) + L" from the top, place " + std::to_wstring(cell.m_col + 1) +
           L" from the left." + (cell.m_tag == tile ? L" It is there." : L"");
}

} // namespace chat
