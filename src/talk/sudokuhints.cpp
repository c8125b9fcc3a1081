#include "talk/sudokuhints.h"

#include "games/sudoku/solver.h"
#include "talk/answer.h"
#include "talk/namedcells.h"
#include "talk/namednumbers.h"
#include "talk/onboard.h"
#include "talk/speaksof.h"
#include "talk/sudokufacts.h"
#include "talk/sudokugrid.h"

#include <QRegularExpression>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr size_t CELLS_LISTED = 20;

// "Three hints", "two more tips"; 1: it tells none.
size_t hintsWanted(wstring const& sentence) {
    static QRegularExpression const counted(
        R"(\b(\w+) (?:more )?(?:hints|tips|clues|steps|digits|numbers)\b)");
    return std::max(1, numberCalled(counted.match(QString::fromStdWString(sentence).toLower()).captured(1)));
}

// What is certain in the row or box that is named, as in "help with the top row", or else anywhere.
struct Found {
    std::vector<Step> steps;
    wstring remark; // that they lie elsewhere
};
Found stepsMeant(BaseGame const& game, wstring const& sentence) {
    auto const meant = cellsMeant(sentence);
    std::vector<Step> const all = certainSteps(game);
    Found found;
    for (Step const& step : all)
        if (std::ranges::count(meant, step.cell)) found.steps.push_back(step);
    if (!found.steps.empty()) return found;
    found.steps = all;
    if (!all.empty()) found.remark = L"Nothing is certain there yet, but elsewhere. ";
    return found;
}

// Where no digit is certain at a glance.
wstring withoutCertainty(BaseGame const& game) {
    std::optional<Step> const fewest = easiestStep(game);
    if (wstring const wrong = mistakes(game, {}); fewest && wrong.starts_with(L"These"))
        return L"Nothing is certain as it stands. " + wrong + L" \"Erase the wrong ones\" takes them out.";
    return L"No digit is certain at a glance. The fewest fit " + nameOf(*fewest->cell) + L": " +
           fewest->reason + L". " +
           (solutionOf(game).empty()
                ? L""
                : L"\"What goes on " + nameOf(*fewest->cell) + L"?\" tells the right one. ") +
           techniqueNeeded(game);
}

wstring told(Step const& step) {
    return std::to_wstring(step.digit) + L" belongs on " + nameOf(*step.cell) + L": " + step.reason + L".";
}

} // namespace

wstring whyGridIsFull(BaseGame const& game) {
    if (std::ranges::any_of(board().cells(), &CELL::isFree)) return {};
    if (game.m_isEnded) return L"Every cell is filled.";
    return L"You gave up, so the solution is on the board. \"undo\" and then \"next\" bring your own digits "
           L"back, and \"New puzzle\" begins another.";
}

wstring nextDigit(BaseGame const& game, wstring const& sentence) {
    if (wstring const full = whyGridIsFull(game); !full.empty()) return full;
    if (wstring const question = whichPart(sentence); !question.empty()) return question;
    auto const named = cellsNamedIn(sentence);
    bool const isOfCell = speaksOf(sentence, "(this|that) (cell|square|field|spot)");
    if (isOfCell || (named.size() == 1 && named.front()->isFree())) return digitsOfCell(game, sentence);
    auto [steps, remark] = stepsMeant(game, sentence);
    if (steps.empty()) return withoutCertainty(game);
    steps.resize(std::min(steps.size(), hintsWanted(sentence)));
    for (Step const& step : steps) append(remark, L" ", told(step));
    if (steps.size() > 1) return remark;
    wstring const entry = nameOf(*steps[0].cell) + L'=' + std::to_wstring(steps[0].digit);
    return remark + L" \"" + entry + L"\" puts it there.";
}

wstring nextCell(BaseGame const& game, wstring const& sentence) {
    if (wstring const full = whyGridIsFull(game); !full.empty()) return full;
    if (wstring const question = whichPart(sentence); !question.empty()) return question;
    auto const [steps, remark] = stepsMeant(game, sentence);
    if (steps.empty()) return withoutCertainty(game);
    Step const& step = steps.front();
    if (speaksOf(sentence, "(which|what) (number|digit)"))
        return L"Look for the " + std::to_wstring(step.digit) + L" first: one place of it is certain.";
    if (speaksOf(sentence, "(only|just|which|what) (the )?column"))
        return L"Look at column " + wstring(1, wchar_t(L'a' + step.cell->m_col)) + L".";
    if (speaksOf(sentence, "(only|just)\\b.*\\b(row|line|region|area)|the row|the region"))
        return L"Look at row " + std::to_wstring(step.cell->m_row + 1) + L".";
    if (!speaksOf(sentence, "how many|every|all|(which|what) (of|ones|cells|squares)|highlight"))
        return remark + L"Look at " + nameOf(*step.cell) + L": its digit is certain.";
    std::vector<wstring> names;
    for (Step const& each : steps) names.push_back(nameOf(*each.cell));
    return remark + L"Certain at a glance are " + std::to_wstring(names.size()) + L" cells: " +
           listOf(names, CELLS_LISTED) + L".";
}

wstring proofOfDigit(BaseGame const& game, wstring const& sentence) {
    if (wstring const full = whyGridIsFull(game); !full.empty()) return full;
    int const digit = digitNamedIn(sentence);
    CELL const* const clicked = board().m_pSelectedTo;
    std::vector<Step> steps = stepsMeant(game, sentence).steps;
    if (digit) std::erase_if(steps, [digit](Step const& step) { return step.digit != digit; });
    bool const isOfCell = cellsNamedIn(sentence).size() == 1 || (clicked && clicked->isFree());
    if (digit && (isOfCell || steps.empty())) return digitsOfCell(game, sentence);
    return steps.empty() ? withoutCertainty(game) : told(steps.front()) + L' ' + steps.front().proof;
}

wstring nearlyComplete(BaseGame const& game, wstring const& sentence) {
    if (wstring const full = whyGridIsFull(game); !full.empty()) return full;
    std::vector<GridPart> parts = fullestParts();
    static std::pair<wchar_t const*, char const*> const words[]{{L"row", "rows?|lines?"},
                                                                {L"column", "columns?"},
                                                                {L"box", "box(es)?|blocks?"},
                                                                {L"digit", "digits?|numbers?"}};
    for (auto const& [kind, word] : words)
        if (speaksOf(sentence, word)) {
            std::erase_if(parts, [&](GridPart const& part) { return part.kind != kind; });
            break;
        }
    wstring list;
    for (GridPart const& part : parts)
        append(list, L", ", part.name + L" (" + std::to_wstring(part.missing) + L" missing)");
    if (parts.size() != 1) return L"Nearest to complete are " + list + L".";
    wstring const digits = parts[0].digits ? L" It lacks " + digitsIn(parts[0].digits) + L"." : L"";
    return L"Nearest to complete is " + list + L"." + (parts[0].kind == L"digit" ? L"" : digits);
}

wstring techniqueNeeded(BaseGame const& game) {
    using namespace sudoku;
    static wchar_t const* const names[]{L"", // by Technique; singles need no name
                                        L"a naked pair",
                                        L"a naked triple",
                                        L"four cells that share four digits",
                                        L"",
                                        L"a hidden pair",
                                        L"a pointing pair",
                                        L"an X-wing",
                                        L"a trick harder than the X-wing"};
    if (wstring const full = whyGridIsFull(game); !full.empty()) return full;
    Grid grid;
    for (CELL const& cell : board().cells()) grid.digits[cell.m_index] = digitOn(cell);
    Solver solver(grid);
    std::vector<wstring> needed;
    while (solver.m_state.grid.freeCells() > 0) {
        if (solver.takeSingles()) continue;
        if (solver.solve(false) != SOLVABLE) return mistakes(game, {});
        wstring const name = names[solver.m_stepLevel];
        if (!std::ranges::count(needed, name)) needed.push_back(name);
        if (solver.m_stepLevel == GUESS) break; // nothing is harder
    }
    if (needed.empty())
        return L"Singles are enough here, up to the end: a cell that only one digit fits, or a digit that "
               L"has only one place in its row, column or box.";
    wstring const list = listOf(needed, needed.size());
    return certainSteps(game).empty() ? L"You need " + needed.front() + L" now."
                                      : L"A single is enough now, but later you need more: " + list + L".";
}

} // namespace chat
