#include "talk/sudokufacts.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/namedcells.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>
#include <array>
#include <bit>
#include <optional>

using std::wstring;

namespace chat {

namespace {

constexpr int SIDE = 9, BOX = 3;
constexpr size_t CELLS = SIDE * SIDE;

BaseBoard const& board() { return *XBase::me()->m_pBoard; }
wstring nameOf(CELL const& cell) { return cell.toString(XBase::me()->m_pGame->m_notation); }

using Digits = unsigned; // bit 0 is the 1
int lowest(Digits digits) { return std::countr_zero(digits) + 1; }

// The digits that fit each cell.
std::array<Digits, CELLS> fittingDigits(BaseGame const& game) {
    std::array<Digits, CELLS> fitting{};
    for (CELL const& cell : board().cells())
        for (int digit = 0; digit < SIDE; ++digit)
            if (cell.isFree() && game.isValidFooterValue(&cell, digit)) fitting[cell.m_index] |= 1u << digit;
    return fitting;
}

wstring digitsIn(Digits digits) {
    wstring list;
    for (; digits; digits &= digits - 1) append(list, L", ", std::to_wstring(lowest(digits)));
    return list.empty() ? L"none" : list;
}

struct Step {
    CELL const* cell;
    int digit; // 0: none is certain
    wstring reason;
};

struct Unit {
    wchar_t const* name;
    int (*of)(CELL const&);
};
constexpr Unit UNITS[]{{L"row", [](CELL const& cell) { return cell.m_row; }},
                       {L"column", [](CELL const& cell) { return cell.m_col; }},
                       {L"box", [](CELL const& cell) { return cell.m_row / BOX * BOX + cell.m_col / BOX; }}};

// A digit that is certain at a glance, else the cell with the fewest. Null: every cell is filled.
std::optional<Step> easiestStep(BaseGame const& game) {
    auto const fitting = fittingDigits(game);
    std::optional<Step> fewest;
    for (CELL const& cell : board().cells()) {
        Digits const digits = fitting[cell.m_index];
        if (!cell.isFree()) continue;
        if (std::has_single_bit(digits)) return Step{&cell, lowest(digits), L"no other digit fits there"};
        for (auto const& [name, of] : UNITS) {
            Digits elsewhere = 0;
            for (CELL const& other : board().cells())
                if (&other != &cell && of(other) == of(cell)) elsewhere |= fitting[other.m_index];
            if (Digits const only = digits & ~elsewhere)
                return Step{&cell, lowest(only), wstring(L"its ") + name + L" has no other place for it"};
        }
        if (!fewest || std::popcount(digits) < std::popcount(fitting[fewest->cell->m_index]))
            fewest = Step{&cell, 0, digitsIn(digits)};
    }
    return fewest;
}

// "the 7s", "nines", "can the five go there". 0: none.
int digitNamedIn(wstring const& sentence) {
    static QStringList const words{"one", "two", "three", "four", "five", "six", "seven", "eight", "nine"};
    static QRegularExpression const named(
        R"((?<!row |column |line |box |which )\b(?:([1-9])(?:'?s)?|)"
        R"((ones|two|three|four|five|six|seven|eight|nine)(?:e?s)?)\b)"
        R"((?! (?:row|column|line|box|by|numbers|digits|cells|squares|places)\b))",
        QRegularExpression::CaseInsensitiveOption);
    auto const found = named.match(QString::fromStdWString(sentence));
    QString const word = found.captured(2).toLower();
    return word.isEmpty() ? found.captured(1).toInt() : word == "ones" ? 1 : int(words.indexOf(word)) + 1;
}

// Nothing: no single cell is named.
CELL const* cellNamedIn(wstring const& sentence) {
    auto const cells = cellsNamedIn(sentence);
    if (cells.size() == 1) return cells.front();
    if (!cells.empty() ||
        (sentence.find(L"first") == wstring::npos && sentence.find(L"next") == wstring::npos))
        return nullptr;
    auto const free = std::ranges::find_if(board().cells(), &CELL::isFree);
    return free == board().cells().end() ? nullptr : &*free;
}

int digitOn(CELL const& cell) { return cell.m_mark + cell.m_mark2; }

wstring namesOf(std::vector<CELL const*> const& cells) {
    constexpr size_t LISTED = 20;
    std::vector<wstring> names;
    for (CELL const* const cell : cells) names.push_back(nameOf(*cell));
    return listOf(names, LISTED);
}

// Of the row, column or box that is named, else of the whole grid.
std::vector<CELL const*> cellsMeant(wstring const& sentence) {
    auto const named = cellsNamedIn(sentence);
    std::vector<CELL const*> cells(named.begin(), named.end());
    if (cells.size() < SIDE) {
        cells.clear();
        for (CELL const& cell : board().cells()) cells.push_back(&cell);
    }
    return cells;
}

// The record of a sudoku begins with its digits, cell by cell, and those of its solution. Empty: it is
// unknown.
wstring solutionOf(BaseGame const& game) {
    wstring const solution = game.m_gameSetup.substr(std::min(CELLS, game.m_gameSetup.size()), CELLS);
    return solution.size() == CELLS && solution.find(L'0') == wstring::npos ? solution : L"";
}

} // namespace

wstring nextDigit(BaseGame const& game) {
    std::optional<Step> const step = easiestStep(game);
    if (!step) return L"Every cell is filled.";
    wstring const name = nameOf(*step->cell);
    if (step->digit == 0)
        return L"No digit is certain at a glance. The fewest fit " + name + L": " + step->reason + L".";
    wstring const digit = std::to_wstring(step->digit);
    return digit + L" belongs on " + name + L": " + step->reason + L". \"" + name + L"=" + digit +
           L"\" puts it there.";
}

wstring nextCell(BaseGame const& game) {
    std::optional<Step> const step = easiestStep(game);
    if (!step) return L"Every cell is filled.";
    return L"Look at " + nameOf(*step->cell) +
           (step->digit ? L": its digit is certain." : L": no cell has fewer digits that fit.");
}

wstring digitsOfCell(BaseGame const& game, wstring const& sentence) {
    if (cellsNamedIn(sentence).size() == SIDE) return missingDigits(game, sentence); // of a row or a box
    CELL const* cell = cellNamedIn(sentence);
    if (CELL const* const clicked = board().m_pSelectedTo; !cell && clicked && clicked->isFree())
        cell = clicked;
    if (!cell) return L"Click a cell: the digits that fit it light up in the row below the grid.";
    if (!cell->isFree()) return nameOf(*cell) + L" is filled.";
    static QRegularExpression const choice(
        R"(\b(can|could|may|might|fits?|possible|candidates?|digits|numbers)\b)",
        QRegularExpression::CaseInsensitiveOption);
    wstring const solution = solutionOf(game);
    if (!solution.empty() && !QString::fromStdWString(sentence).contains(choice)) // "what goes in the middle"
        return wstring(1, solution[cell->m_index]) + L" belongs on " + nameOf(*cell) + L".";
    Digits const digits = fittingDigits(game)[cell->m_index];
    return std::has_single_bit(digits)
               ? L"Only one digit fits " + nameOf(*cell) + L": " + digitsIn(digits) + L"."
               : L"These digits fit " + nameOf(*cell) + L" now: " + digitsIn(digits) +
                     L". Which of them it is, other cells must tell first.";
}

wstring missingDigits(BaseGame const&, wstring const& sentence) {
    std::vector<CELL const*> const cells = cellsMeant(sentence);
    std::array<int, SIDE + 1> missing;
    missing.fill(int(cells.size()) / SIDE);
    for (CELL const* const cell : cells) --missing[digitOn(*cell)];
    int const asked = digitNamedIn(sentence);
    wstring list;
    for (int digit = 1; digit <= SIDE; ++digit) {
        wstring const times = cells.size() > SIDE ? L" (" + std::to_wstring(missing[digit]) + L"x)" : L"";
        if (missing[digit] > 0 && (!asked || digit == asked))
            append(list, L", ", std::to_wstring(digit) + times);
    }
    if (asked && list.empty()) return L"No " + std::to_wstring(asked) + L" is missing there.";
    if (asked) return L"Still missing: " + list + L".";
    return list.empty() ? L"No digit is missing."
                        : L"These digits are still missing: " + list + L". Together " +
                              std::to_wstring(std::ranges::count_if(board().cells(), &CELL::isFree)) +
                              L" cells are empty.";
}

wstring whereDigitFits(BaseGame const& game, wstring const& sentence) {
    int const digit = digitNamedIn(sentence);
    if (!digit) return L"Name the digit, as in \"Where can the 7 go?\"";
    auto const fitting = fittingDigits(game);
    std::vector<CELL const*> cells = cellsMeant(sentence);
    std::erase_if(cells, [&](CELL const* cell) { return !(fitting[cell->m_index] & 1u << (digit - 1)); });
    wstring const name = std::to_wstring(digit);
    return cells.empty() ? L"No empty cell there takes a " + name + L" now."
                         : L"The " + name + L" still fits here: " + namesOf(cells) + L".";
}

wstring whereDigitStands(BaseGame const&, wstring const& sentence) {
    int const digit = digitNamedIn(sentence);
    if (!digit) return L"Name a digit, and I tell where it stands.";
    std::vector<CELL const*> cells = cellsMeant(sentence);
    std::erase_if(cells, [&](CELL const* cell) { return digitOn(*cell) != digit; });
    wstring const name = std::to_wstring(digit);
    return cells.empty() ? L"No " + name + L" stands in the grid yet."
                         : L"The " + name + L" stands on " + namesOf(cells) + L".";
}

wstring mistakes(BaseGame const& game) {
    wstring const solution = solutionOf(game);
    auto const entered =
        std::ranges::count_if(board().cells(), [](CELL const& cell) { return cell.m_mark2 > 0; });
    if (entered == 0) return L"You haven't entered a digit yet.";
    if (solution.empty()) return L"I don't know the solution of this puzzle.";
    wstring wrong;
    for (CELL const& cell : board().cells())
        if (cell.m_mark2 && solution[cell.m_index] != L'0' + cell.m_mark2) append(wrong, L", ", nameOf(cell));
    return wrong.empty()
               ? L"All right so far. Digits that you have entered: " + std::to_wstring(entered) + L"."
               : L"These are wrong: " + wrong + L".";
}

} // namespace chat
