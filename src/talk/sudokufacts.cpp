#include "talk/sudokufacts.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"
#include "talk/speaksof.h"
#include "talk/sudokugrid.h"
#include "talk/sudokuhints.h"

#include <QRegularExpression>

#include <algorithm>
#include <functional>

using std::wstring;

namespace chat {

namespace {

wstring namesOf(std::vector<CELL const*> const& cells) {
    constexpr size_t LISTED = 20;
    std::vector<wstring> names;
    for (CELL const* const cell : cells) names.push_back(nameOf(*cell));
    return listOf(names, LISTED);
}

// "What can go there", and not "what goes there".
bool asksForChoice(wstring const& sentence) {
    static QRegularExpression const choice(
        R"(\b((can|could)(?! you|'?t\b|not\b)|may|might|fits?|possible|choices|options|candidates?|digits|numbers|every|all|places|squares|)"
        R"(cells|[1-9]'?s|(two|three|four|five|six|seven|eight|nine)e?s)\b)",
        QRegularExpression::CaseInsensitiveOption);
    return QString::fromStdWString(sentence).contains(choice);
}

// Nothing: its digit isn't seen at a glance.
std::optional<Step> certainStepOn(BaseGame const& game, CELL const& cell) {
    auto const steps = certainSteps(game);
    auto const step = std::ranges::find(steps, &cell, &Step::cell);
    return step == steps.end() ? std::nullopt : std::optional(*step);
}

// "List the candidates", and not "those of this cell".
bool asksForEach(wstring const& sentence) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QRegularExpression const each(
        R"(\b(each|every|all|list|candidates|possibilities|options|order|squares|cells)\b)", ANY_CASE),
        single(R"(\b(here|there|it|(this|that|the) (cell|square|one|field))\b)", ANY_CASE);
    QString const text = QString::fromStdWString(sentence);
    return text.contains(each) && !text.contains(single);
}

// "c1: 4, 5; c2: 1, 7". Of many cells those with the fewest, or row by row all.
wstring fittingInEach(BaseGame const& game, std::vector<CELL const*> cells, bool areAllWanted) {
    auto const fitting = fittingDigits(game);
    std::erase_if(cells, [](CELL const* cell) { return !cell->isFree(); });
    if (cells.empty()) return L"Every cell there is filled.";
    bool const areMany = cells.size() > SUDOKU_SIDE;
    if (areMany && !areAllWanted) {
        std::ranges::stable_sort(cells, {},
                                 [&](CELL const* cell) { return std::popcount(fitting[cell->m_index]); });
        cells.resize(SUDOKU_SIDE);
    }
    wstring list;
    int row = cells.front()->m_row;
    for (CELL const* const cell : cells) {
        bool const isNewRow = areMany && areAllWanted && std::exchange(row, cell->m_row) != cell->m_row;
        append(list, isNewRow ? wstring{NEW_LINE} : L"; ",
               nameOf(*cell) + L": " + digitsIn(fitting[cell->m_index]));
    }
    return (areMany && !areAllWanted ? L"In these cells the fewest digits fit: "
                                     : L"These digits fit there: ") +
           list + L".";
}

// "From a1 to i1: 5, none, 3"
wstring readOut(std::vector<CELL const*> const& cells, std::function<int(CELL const&)> const& digitOf) {
    wstring digits;
    for (CELL const* const cell : cells) {
        int const digit = digitOf(*cell);
        append(digits, L", ", digit ? std::to_wstring(digit) : L"none");
    }
    return L"From " + nameOf(*cells.front()) + L" to " + nameOf(*cells.back()) + L": " + digits + L".";
}

// The names of those with that digit.
wstring standing(std::vector<CELL const*> cells, int digit) {
    std::erase_if(cells, [&](CELL const* cell) { return digitOn(*cell) != digit; });
    return namesOf(cells);
}

// Where it can go in the part that is meant.
wstring whereFits(BaseGame const& game, wstring const& sentence, int digit) {
    auto const fitting = fittingDigits(game);
    std::vector<CELL const*> cells = cellsMeant(sentence);
    wstring const name = std::to_wstring(digit);
    auto const isIt = [&](CELL const* cell) { return digitOn(*cell) == digit; };
    if (std::ranges::count_if(cells, isIt) == std::ssize(cells) / SUDOKU_SIDE)
        return L"The " + name + L" is complete there: it stands on " + standing(cells, digit) + L".";
    std::optional<Step> const step = easiestStep(game, only(digit));
    if (step && step->digit && std::ranges::count(cells, step->cell) && !asksForChoice(sentence))
        return L"The " + name + L" belongs on " + nameOf(*step->cell) + L": " + step->reason + L".";
    std::erase_if(cells, [&](CELL const* cell) { return !(fitting[cell->m_index] & only(digit)); });
    if (cells.empty()) return L"No empty cell there takes " + withArticle(digit) + L" now.";
    std::vector<CELL const*> certain;
    for (Step const& each : certainSteps(game, only(digit)))
        if (std::ranges::count(cells, each.cell)) certain.push_back(each.cell);
    bool const isDoubtful = !certain.empty() && certain.size() < cells.size();
    return L"The " + name + L" still fits here: " + namesOf(cells) + L"." +
           (isDoubtful ? L" It is certain on " + namesOf(certain) + L"." : L"");
}

} // namespace

wstring digitsOfCell(BaseGame const& game, wstring const& sentence) {
    if (wstring const question = whichPart(sentence); !question.empty()) return question;
    auto const named = cellsNamedIn(sentence);
    if (named.size() != 1 && asksForEach(sentence))
        return fittingInEach(game, cellsMeant(sentence), speaksOf(sentence, "each|every|all"));
    if (named.size() == SUDOKU_SIDE || !partPointedAt(sentence).empty())
        return digitNamedIn(sentence) && speaksOf(sentence, "why") ? whereDigitFits(game, sentence)
                                                                   : missingDigits(game, sentence);
    CELL const* cell = cellNamedIn(sentence);
    if (CELL const* const clicked = board().m_pSelectedTo; !cell && clicked && clicked->isFree())
        cell = clicked;
    if (!cell)
        return L"Which cell do you mean? Name it, as in \"What fits e5?\", or click it, "
               L"and the digits that fit it light up below the grid.";
    wstring const name = nameOf(*cell);
    int const asked = digitNamedIn(sentence);
    wstring const digit = std::to_wstring(asked);
    if (wstring const reason = asked && !cell->m_mark ? whyDigitIsBarred(*cell, asked) : L""; !reason.empty())
        return L"No " + digit + L" fits " + name + L": " + reason + L".";
    if (!cell->isFree())
        return name + L" holds the " + std::to_wstring(digitOn(*cell)) +
               (cell->m_mark ? L", which belongs to the puzzle." : L" of yours.");
    wstring const solution = solutionOf(game);
    std::optional<Step> const step = certainStepOn(game, *cell);
    if (!solution.empty() && (!asksForChoice(sentence) || (asked && step))) { // "what goes there"
        wchar_t const right = solution[cell->m_index];
        wstring const reason = step ? L": " + step->reason : L"";
        if (!asked) return wstring(1, right) + L" belongs on " + name + reason + L".";
        return digit[0] == right ? L"Yes, the " + digit + L" belongs on " + name + reason + L"."
                                 : L"No, the " + digit + L" doesn't belong on " + name +
                                       L", though no other " + digit + L" bars it.";
    }
    Digits const digits = fittingDigits(game)[cell->m_index];
    if (std::has_single_bit(digits)) return L"Only one digit fits " + name + L": " + digitsIn(digits) + L".";
    return (asked ? L"Yes, the " + digit + L" still fits there. " : L"") + L"These digits fit " + name +
           L" now: " + digitsIn(digits) +
           (step ? L". But it has to be the " + std::to_wstring(step->digit) + L": " + step->reason + L"."
                 : L". Which of them it is, other cells must tell first.");
}

wstring missingDigits(BaseGame const& game, wstring const& sentence) {
    if (auto const cells = cellsNamedIn(sentence); cells.size() == 1 && cells.front()->isFree())
        return digitsOfCell(game, sentence);
    if (wstring const question = whichPart(sentence); !question.empty()) return question;
    std::vector<CELL const*> const cells = cellsMeant(sentence);
    std::array<int, SUDOKU_SIDE + 1> missing;
    missing.fill(int(cells.size()) / SUDOKU_SIDE);
    for (CELL const* const cell : cells) --missing[digitOn(*cell)];
    auto const named = digitsNamedIn(sentence); // "it has 1, 3 and 4, what's missing"
    int const asked = named.size() == 1 ? named.front() : 0;
    wstring list;
    for (int digit = 1; digit <= SUDOKU_SIDE; ++digit) {
        wstring const times =
            cells.size() > SUDOKU_SIDE ? L" (" + std::to_wstring(missing[digit]) + L"x)" : L"";
        if (missing[digit] > 0 && (!asked || digit == asked))
            append(list, L", ", std::to_wstring(digit) + times);
    }
    if (asked && list.empty())
        return L"No " + std::to_wstring(asked) + L" is missing there: it stands on " +
               standing(cells, asked) + L".";
    if (asked && missing[asked] > 1)
        return L"The " + std::to_wstring(asked) + L" is still missing " + std::to_wstring(missing[asked]) +
               L" times.";
    if (asked) return L"The " + std::to_wstring(asked) + L" is still missing there.";
    if (list.empty()) return L"No digit is missing.";
    std::vector<CELL const*> empty;
    for (CELL const* const cell : cells)
        if (cell->isFree()) empty.push_back(cell);
    if (speaksOf(sentence, "where")) return L"These cells are empty: " + namesOf(empty) + L".";
    Digits complete = 0;
    for (int digit = 1; digit <= SUDOKU_SIDE; ++digit)
        if (missing[digit] == 0) complete |= only(digit);
    bool const isWhole = cells.size() > SUDOKU_SIDE;
    return (isWhole && complete ? L"Complete: " + digitsIn(complete) + L". " : L"") +
           L"These digits are still missing: " + list + L"." +
           (isWhole ? L" Together " + std::to_wstring(empty.size()) + L" cells are empty." : L"");
}

wstring whereDigitFits(BaseGame const& game, wstring const& sentence) {
    std::vector<int> const digits = digitsNamedIn(sentence);
    if (digits.empty() && speaksOf(sentence, "(this|that) (digit|number)"))
        return L"Which digit do you mean? Name it, as in \"Where can the 7 go?\"";
    if (digits.empty()) return nextDigit(game, sentence);
    if (wstring const question = whichPart(sentence); !question.empty()) return question;
    wstring answer;
    for (int const digit : digits) append(answer, L" ", whereFits(game, sentence, digit));
    return answer;
}

wstring whereDigitStands(BaseGame const& game, wstring const& sentence) {
    int const digit = digitNamedIn(sentence);
    auto const meant = cellsMeant(sentence);
    if (!digit && cellsNamedIn(sentence).size() == 1) return digitsOfCell(game, sentence);
    if (!digit && meant.size() == SUDOKU_SIDE) return readOut(meant, digitOn); // "what's in row 5"
    if (!digit) return L"Name a digit, and I tell where it stands, or a row, and I read it out.";
    wstring const name = std::to_wstring(digit), cells = standing(meant, digit);
    return cells.empty() ? L"No " + name + L" stands there yet."
                         : L"The " + name + L" stands on " + cells + L".";
}

wstring givenDigits(BaseGame const&) {
    auto const count =
        std::ranges::count_if(board().cells(), [](CELL const& cell) { return cell.m_mark > 0; });
    return L"This one began with " + std::to_wstring(count) + L" digits.";
}

wstring enteredDigits(BaseGame const& game) {
    if (wstring const full = whyGridIsFull(game); !full.empty()) return full;
    auto const cells = board().cells();
    auto const free = std::ranges::count_if(cells, &CELL::isFree);
    auto const entered = std::ranges::count_if(cells, [](CELL const& cell) { return cell.m_mark2 > 0; });
    auto const all = free + entered;
    return L"You have entered " + std::to_wstring(entered) + L" of the " + std::to_wstring(all) +
           L" digits that were missing, which is " + std::to_wstring(100 * entered / all) + L"%. " +
           std::to_wstring(free) + L" are left.";
}

wstring solutionThere(BaseGame const& game, wstring const& sentence) {
    wstring const solution = solutionOf(game);
    auto const cells = cellsNamedIn(sentence);
    if (solution.empty() || cells.size() < 2) return {};
    return readOut({cells.begin(), cells.end()},
                   [&](CELL const& cell) { return solution[cell.m_index] - L'0'; });
}

wstring mistakes(BaseGame const& game, wstring const& sentence) {
    if (wstring const full = whyGridIsFull(game); !full.empty() && !game.m_isEnded) return full;
    wstring const solution = solutionOf(game);
    auto const called = cellsCalledIn(sentence); // "is the 4 on a1 right"
    std::vector<CELL const*> entered(called.begin(), called.end());
    if (entered.empty()) entered = cellsMeant(sentence);
    std::erase_if(entered, [](CELL const* cell) { return cell->m_mark2 == 0; });
    if (entered.empty())
        return L"You haven't entered a digit there yet; those of the puzzle are right. "
               L"Ask again later, and I tell which are wrong.";
    if (solution.empty()) return L"I don't know the solution of this puzzle.";
    auto const count = std::to_wstring(entered.size());
    std::erase_if(entered, [&](CELL const* cell) { return solution[cell->m_index] == L'0' + cell->m_mark2; });
    if (entered.empty()) return L"All right so far. Digits that you have entered: " + count + L".";
    if (speaksOf(sentence, "don'?t (tell|say|show)|not where|how many"))
        return L"Of the digits that you have entered, " + std::to_wstring(entered.size()) + L" of " + count +
               L" are wrong.";
    return L"These are wrong: " + namesOf(entered) + L".";
}

} // namespace chat
