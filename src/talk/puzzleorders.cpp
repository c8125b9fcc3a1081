#include "talk/puzzleorders.h"

#include "core/kinds/puzzlegame.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/commands.h"
#include "talk/minefacts.h"
#include "talk/mineproof.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"
#include "talk/puzzlefacts.h"
#include "talk/speaksof.h"
#include "talk/sudokufacts.h"
#include "talk/sudokugrid.h"
#include "talk/sudokuhints.h"
#include "talk/typedmove.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t CELLS_LISTED = 20;

bool isSudoku() { return game().m_boardKind == field_SUDOKU; }

// As if they were typed one after the other; what came of it is what the board shows then.
wstring playAll(std::vector<wstring> const& moves) {
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    int const before = XBase::me()->m_engine.m_moveNumber;
    for (wstring const& move : moves)
        if (!game().m_isEnded) playTyped(move);
    std::vector<wstring> played;
    for (int i = before; i < XBase::me()->m_engine.m_moveNumber; ++i)
        played.push_back(game().moveAsShown(XBase::me()->m_engine.m_history[i]));
    return played.empty() ? L"" : L"Done: " + listOf(played, CELLS_LISTED) + L".";
}

// "The next three", "two more numbers"; 0: none.
int countNamedIn(wstring const& sentence) {
    static QRegularExpression const named(
        R"(\b(?:next|last|first) (\w+)\b|\b(\w+) (?:more|of|numbers|digits|cells|squares)\b)");
    auto const found = named.match(QString::fromStdWString(sentence).toLower());
    return numberCalled(found.captured(1) + found.captured(2));
}

std::vector<CELL const*> easiestCells(size_t count) {
    std::vector<CELL const*> cells;
    for (Step const& step : certainSteps(game())) cells.push_back(step.cell);
    if (auto const step = easiestStep(game()); cells.empty() && step) cells.push_back(step->cell);
    for (CELL const& cell : board().cells())
        if (cell.isFree() && !std::ranges::count(cells, &cell)) cells.push_back(&cell);
    cells.resize(std::min(count, cells.size()));
    return cells;
}

// "The easy ones", "the 7s", "the rest but the top row", or else the next one.
std::vector<CELL const*> cellsToFill(wstring const& sentence, int digit) {
    auto const named = cellsNamedIn(sentence);
    auto const isNamed = [&](CELL const* cell) { return std::ranges::count(named, cell) > 0; };
    if (speaksOf(sentence,
                 "(easy|simple|obvious|certain|sure|safe) (ones|cells|squares|numbers|digits)|"
                 "(everything|all|what|whatever|ones|cells|squares)\\b.*\\b(certain|obvious|sure|only one)|"
                 "(leave|except|but|keep)\\b.*\\b(hard|difficult|tricky)")) {
        std::vector<CELL const*> cells;
        for (Step const& step : certainSteps(game(), digit ? only(digit) : ~0u))
            if (named.empty() || isNamed(step.cell)) cells.push_back(step.cell);
        return cells;
    }
    if (wstring const part = partPointedAt(sentence); named.empty() && !part.empty()) { // "one row"
        auto const step = easiestStep(game());
        CELL const* const clicked = board().m_pSelectedTo;
        return step ? partAround(clicked ? *clicked : *step->cell, part) : std::vector<CELL const*>();
    }
    bool const isRest = speaksOf(sentence, "rest|all|everything|whole|remaining|others?");
    bool const isExcepted = isRest && speaksOf(sentence, "myself|except|but|leave");
    if (named.empty() ? digit || isRest : isExcepted) {
        std::vector<CELL const*> cells = cellsMeant({});
        std::erase_if(cells, isNamed);
        return cells;
    }
    if (!named.empty()) return {named.begin(), named.end()};
    return easiestCells(std::max(countNamedIn(sentence), 1));
}

// Those that hold what the person entered last, perhaps that digit.
std::vector<CELL const*> cellsEnteredLast(size_t count, int digit) {
    XEngine const& engine = XBase::me()->m_engine;
    std::vector<CELL const*> cells;
    for (int i = engine.m_moveNumber - 1; i >= 0 && cells.size() < count; --i) {
        CELL const* const cell = board().cell(engine.m_history[i].to);
        bool const isMeant = cell && cell->m_mark2 && (digit == 0 || cell->m_mark2 == digit);
        if (isMeant && !std::ranges::count(cells, cell)) cells.push_back(cell);
    }
    return cells;
}

// The person leaves the choice to us, and with it the guess.
wstring openNext() {
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    bool const isGuess = mines::prove().safe.empty();
    CELL const* const cell = cellToOpen(game());
    if (!cell) return sweep(L"flag one"); // only mines are left
    wstring const done = playAll({cell->toString(game().m_notation)});
    if (!isGuess) return done;
    return done + (cell->m_type == type_MINE ? L" I guessed, and hit a mine. \"undo\" takes it back."
                                             : L" That was a guess, and it went well.");
}

} // namespace

wstring fillIn(wstring const& sentence) {
    bool const isOfNotes = speaksOf(
        sentence, "notes?|pencil\\w*|marks?|candidates?|possibilities|options|choices|maybes|"
                  "(small|little|tiny|possible) (ones|numbers|digits)|(might|could|may) (be|go|fit)");
    if (!isSudoku() || isOfNotes) return {}; // a cell holds no notes
    wstring const solution = solutionOf(game());
    int const digit = digitNamedIn(sentence);
    if (solution.empty()) { // typed in by somebody
        std::optional<Step> const step = easiestStep(game(), digit ? only(digit) : ~0u);
        return step && step->digit
                   ? playAll({step->cell->toString(game().m_notation) + L'=' + std::to_wstring(step->digit)})
                   : L"I don't know the solution of this puzzle, and see no certain digit.";
    }
    std::vector<CELL const*> const cells = cellsToFill(sentence, digit);
    if (cells.empty()) return nextDigit(game(), {});
    std::vector<wstring> moves;
    for (CELL const* const cell : cells)
        if (wchar_t const right = solution[cell->m_index];
            cell->isFree() && (digit == 0 || right == wchar_t(L'0' + digit)))
            moves.push_back(cell->toString(game().m_notation) + L'=' + right);
    if (moves.empty())
        return cells.size() == 1 ? digitsOfCell(game(), sentence) : L"There is nothing left to fill in.";
    wstring const done = playAll(moves);
    return done.empty() ? L"That doesn't fit, as another digit is wrong. " + mistakes(game(), {}) : done;
}

wstring erase(wstring const& sentence) {
    if (!isSudoku()) return {};
    bool const onlyWrong = speaksOf(sentence, "wrong|mistakes?|incorrect|errors?|false|bad");
    wstring const solution = solutionOf(game());
    int const digit = digitNamedIn(sentence);
    auto const named = cellsNamedIn(sentence);
    std::vector<CELL const*> cells(named.begin(), named.end());
    if (cells.size() == 1 && digit && digitOn(*cells[0]) != digit) // "the 3 at the bottom right"
        cells = partAround(*cells[0], L"box");
    if (cells.empty() && !onlyWrong && speaksOf(sentence, "last|latest|just"))
        cells = cellsEnteredLast(std::max(countNamedIn(sentence), 1), digit);
    if (cells.empty() && (digit || onlyWrong || speaksOf(sentence, "all|everything|every")))
        cells = cellsMeant({});
    if (CELL const* const clicked = board().m_pSelectedTo; cells.empty() && clicked) cells.push_back(clicked);

    std::vector<wstring> moves;
    for (CELL const* const cell : cells) {
        bool const isMeant =
            (digit == 0 || digitOn(*cell) == digit) &&
            (!onlyWrong || solution.empty() || solution[cell->m_index] != L'0' + digitOn(*cell));
        if (cell->m_mark2 && isMeant) moves.push_back(cell->toString(game().m_notation) + L"=0");
    }
    if (!moves.empty()) return playAll(moves);
    if (onlyWrong) return mistakes(game(), {});
    if (cells.empty() && cellsEnteredLast(1, 0).empty()) return L"You haven't entered a digit yet.";
    if (cells.empty()) return L"Which digit? Click it first, or name its cell, as in \"Erase e5\".";
    return cells.size() == 1 && cells.front()->isFree()
               ? cells.front()->toString(game().m_notation) + L" is empty."
               : L"There is no such digit of yours. Those that belong to the puzzle stay.";
}

// "Everything round d4"; nothing: anywhere.
std::optional<mines::Cells> placeToSweep(wstring const& sentence) {
    auto const named = cellsNamedIn(sentence);
    if (named.size() != 1 || !speaksOf(sentence, "around|round|beside|next to|near|touching")) return {};
    mines::Cells cells;
    for (CELL const* const next : named.front()->m_neighbours)
        if (next) cells.insert(next->m_index);
    return cells;
}

wstring sweep(wstring const& sentence) {
    if (game().m_pieceType != type_MINE) return {};
    bool const isOfFlags = speaksOf(sentence, "(take|get)\\b.*\\b(off|away)|remove"); // "take them all off"
    bool const isOfRest =
        speaksOf(sentence, "open|clear\\b.*\\b(rest|others?)"); // "it's flagged, open the rest"
    wstring const order = isOfRest ? L"" : flagOrderIn((isOfFlags ? L"flags: " : L"") + sentence);
    bool const isRemoval = order == L"unflag ";
    bool const isOne = !isRemoval && speaksOf(sentence, "an?|one|it|next");
    auto const place = placeToSweep(sentence);
    mines::Proof const proof = mines::prove();
    std::vector<wstring> moves;
    for (CELL const& cell : board().cells()) {
        if (place && !place->contains(cell.m_index)) continue;
        bool const isMeant = isRemoval              ? mines::hasFlag(cell)
                             : mines::hasFlag(cell) ? false
                             : order.empty()        ? proof.safe.contains(cell.m_index)
                                                    : proof.mines.contains(cell.m_index);
        if (isMeant && !(isOne && !moves.empty())) moves.push_back(order + cell.toString(game().m_notation));
    }
    if (isRemoval && moves.size() > 1 && !speaksOf(sentence, "flags|all|every|them|everything"))
        return L"Which flag? Click it, or name its cell, as in \"" + moves.front() + L"\".";
    if (!moves.empty()) return playAll(moves);
    if (place && order.empty()) return L"The numbers prove no closed cell there safe, so I open none.";
    return order.empty() ? safeCells(game()) : order == L"flag " ? mineCells(game()) : wrongFlags(game());
}

wstring playSeveral(wstring const& sentence) {
    static QRegularExpression const between(R"(\s*(,|\band\b|\bthen\b)\s*)",
                                            QRegularExpression::CaseInsensitiveOption);
    bool const isOfCells = isSudoku() || game().m_pieceType == type_MINE;
    QStringList const parts = QString::fromStdWString(sentence).split(between, Qt::SkipEmptyParts);
    if (!isOfCells || parts.size() < 2) return {};
    std::vector<wstring> moves;
    for (QString const& part : parts) {
        wstring const move = moveNamedIn(part.toStdWString());
        if (move.empty()) return {};
        moves.push_back((flagOrderIn(move).empty() ? flagOrderIn(sentence) : L"") + move);
    }
    wstring answer;
    for (wstring const& move : moves) append(answer, L" ", playTyped(move));
    return answer;
}

wstring stepOn() {
    auto* const puzzle = dynamic_cast<PuzzleGame*>(&game());
    if (!puzzle || isSudoku()) return {};
    if (game().m_pieceType == type_MINE) return openNext();
    if (wstring const reason = whyNoMove(); !reason.empty()) return reason;
    if (game().takesClick()) return L"The tiles are shuffled. " + adviceInPuzzle(game());
    std::optional<XMove> const move = puzzle->nextMove();
    if (!move) return whetherSolvable(game());
    wstring const told = inWords(*move), played = playTyped(nameOf(board(), *move));
    return game().m_isEnded ? played : told + L" That is done; say \"step\" for the next one.";
}

wstring shuffleTiles() {
    if (!game().m_isPuzzle || !game().m_showTags) return {};
    if (wstring const reason = whyNotNow(); !reason.empty()) return reason;
    if (!game().takesClick()) {
        XBase::me()->m_engine.startNewGame();
        game().takesClick();
    }
    return L"The tiles are shuffled. " + tilesToSlide(game());
}

} // namespace chat
