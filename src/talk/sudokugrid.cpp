#include "talk/sudokugrid.h"

#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"

#include <QRegularExpression>
#include <QStringList>

#include <algorithm>

using std::wstring;

namespace chat {

namespace {

constexpr int BOX = 3;
constexpr size_t CELLS = SUDOKU_SIDE * SUDOKU_SIDE;

struct Unit {
    wchar_t const* name;
    int (*of)(CELL const&);
    wchar_t const* others; // that a cell of it belongs to
};
constexpr Unit UNITS[]{
    {L"row", [](CELL const& cell) { return cell.m_row; }, L"column or box"},
    {L"column", [](CELL const& cell) { return cell.m_col; }, L"row or box"},
    {L"box", [](CELL const& cell) { return cell.m_row / BOX * BOX + cell.m_col / BOX; }, L"row or column"}};

wstring nameOf(Unit const& unit, int number) {
    static wchar_t const *const rows[]{L"top", L"middle", L"bottom"}, *const columns[]{L" left", L"",
                                                                                       L" right"};
    bool const isMiddle = number % BOX == 1 && number / BOX != 1;
    if (unit.name == wstring(L"box"))
        return wstring(L"the ") + rows[number / BOX] + (isMiddle ? L" middle" : columns[number % BOX]) +
               L" box";
    return unit.name + (L' ' + std::to_wstring(number + 1));
}

} // namespace

wstring withArticle(int digit) { return (digit == 8 ? L"an " : L"a ") + std::to_wstring(digit); }

wstring digitsIn(Digits digits) {
    wstring list;
    for (; digits; digits &= digits - 1) append(list, L", ", std::to_wstring(lowest(digits)));
    return list.empty() ? L"none" : list;
}

std::array<Digits, CELLS> fittingDigits(BaseGame const& game) {
    std::array<Digits, CELLS> fitting{};
    for (CELL const& cell : board().cells())
        for (int digit = 1; digit <= SUDOKU_SIDE; ++digit)
            if (cell.isFree() && game.isValidFooterValue(&cell, digit - 1))
                fitting[cell.m_index] |= only(digit);
    return fitting;
}

std::vector<Step> certainSteps(BaseGame const& game, Digits among) {
    auto const fitting = fittingDigits(game);
    wstring const solution = solutionOf(game);
    auto const stepOn = [&](CELL const& cell) -> std::optional<Step> {
        Digits const digits = fitting[cell.m_index];
        if (std::has_single_bit(digits) && digits & among)
            return Step{&cell, lowest(digits), L"no other digit fits there",
                        L"Its row, column and box hold all the others."};
        for (auto const& [name, of, others] : UNITS) {
            Digits elsewhere = 0;
            for (CELL const& other : board().cells())
                if (&other != &cell && of(other) == of(cell)) elsewhere |= fitting[other.m_index];
            if (Digits const sole = digits & among & ~elsewhere)
                return Step{&cell, lowest(sole), wstring(L"its ") + name + L" has no other place for it",
                            wstring(L"All the other empty cells of that ") + name + L" have " +
                                withArticle(lowest(sole)) + L" in their " + others + L"."};
        }
        return std::nullopt;
    };
    std::vector<Step> steps;
    for (CELL const& cell : board().cells())
        if (auto const step = stepOn(cell);
            step && (solution.empty() || solution[cell.m_index] == L'0' + step->digit))
            steps.push_back(*step);
    return steps;
}

std::optional<Step> easiestStep(BaseGame const& game, Digits among) {
    if (auto const steps = certainSteps(game, among); !steps.empty()) return steps.front();
    auto const fitting = fittingDigits(game);
    std::optional<Step> fewest;
    for (CELL const& cell : board().cells()) {
        Digits const digits = fitting[cell.m_index];
        if (cell.isFree() &&
            (!fewest || std::popcount(digits) < std::popcount(fitting[fewest->cell->m_index])))
            fewest = Step{&cell, 0, digitsIn(digits)};
    }
    return fewest;
}

std::vector<int> digitsNamedIn(wstring const& sentence) {
    static QStringList const words{"one", "two", "three", "four", "five", "six", "seven", "eight", "nine"};
    static QRegularExpression const named(
        R"((?:(?<!row |column |line |box |which |next )|(?=\w+'?s\b))\b(?:([1-9])(?:'?s)?|)"
        R"(((?<=\ba )one|(?<=\bfor the )one(?=\W*$)|(?<=\bthe |\ball )ones(?! (?:that|i|you)\b)|)"
        R"((?<!\blast )(?:two|three|four|five|six|seven|eight|nine))(?:e?s)?)\b)"
        R"((?! (?:row|column|line|box|by (?:\d|three)|more|of|times|are in|numbers|digits|cells|squares|places)\b))",
        QRegularExpression::CaseInsensitiveOption);
    std::vector<int> digits;
    for (auto found = named.globalMatch(QString::fromStdWString(sentence)); found.hasNext();) {
        auto const match = found.next();
        QString const word = match.captured(2).toLower();
        digits.push_back(word.isEmpty()   ? match.captured(1).toInt()
                         : word == "ones" ? 1
                                          : int(words.indexOf(word)) + 1);
    }
    return digits;
}

int digitNamedIn(wstring const& sentence) {
    std::vector<int> const digits = digitsNamedIn(sentence);
    return digits.empty() ? 0 : digits.front();
}

CELL const* cellNamedIn(wstring const& sentence) {
    auto const cells = cellsNamedIn(sentence);
    if (cells.size() == 1) return cells.front();
    if (!cells.empty() ||
        (sentence.find(L"first") == wstring::npos && sentence.find(L"next") == wstring::npos))
        return nullptr;
    auto const free = std::ranges::find_if(board().cells(), &CELL::isFree);
    return free == board().cells().end() ? nullptr : &*free;
}

wstring nameOf(CELL const& cell) { return cell.toString(game().m_notation); }

int digitOn(CELL const& cell) { return cell.m_mark + cell.m_mark2; }

wstring partPointedAt(wstring const& sentence) {
    static QRegularExpression const pointed( // but "one box" may well be a cell
        R"(\b(?:this|that|(?:one|an?)(?! box))(?: (?:whole|entire|single))? (row|line|column|box|block)\b)",
        QRegularExpression::CaseInsensitiveOption);
    QString const part = pointed.match(QString::fromStdWString(sentence)).captured(1).toLower();
    return part == "line" ? L"row" : part == "block" ? L"box" : part.toStdWString();
}

wstring whichPart(wstring const& sentence) {
    wstring const part = partPointedAt(sentence);
    auto const named = cellsNamedIn(sentence).size();
    bool const isNamed = named > 0 && named < CELLS; // "each cell of this box" names them all
    if (part.empty() || board().m_pSelectedTo || isNamed) return {};
    return L"Which " + part + L" do you mean? Click one of its cells, or name it, as in " +
           (part == L"box" ? L"\"the top left box\"." : L"\"" + part + L" 5\".");
}

std::vector<CELL const*> partAround(CELL const& centre, wstring const& part) {
    auto const of = std::ranges::find(UNITS, part, &Unit::name)->of;
    std::vector<CELL const*> cells;
    for (CELL const& cell : board().cells())
        if (of(cell) == of(centre)) cells.push_back(&cell);
    return cells;
}

std::vector<CELL const*> cellsMeant(wstring const& sentence) {
    auto const named = cellsNamedIn(sentence);
    CELL const* const clicked = board().m_pSelectedTo;
    if (wstring const part = partPointedAt(sentence);
        clicked && !part.empty() && (named.empty() || named.size() == CELLS))
        return partAround(*clicked, part);
    if (named.size() >= SUDOKU_SIDE) return {named.begin(), named.end()};
    if (named.size() == 1) return partAround(*named[0], L"box"); // "in the middle"
    std::vector<CELL const*> cells;
    for (CELL const& cell : board().cells()) cells.push_back(&cell);
    return cells;
}

// The record of a sudoku begins with its digits, cell by cell, and those of its solution.
wstring solutionOf(BaseGame const& game) {
    wstring const solution = game.m_gameSetup.substr(std::min(CELLS, game.m_gameSetup.size()), CELLS);
    return solution.size() == CELLS && solution.find(L'0') == wstring::npos ? solution : L"";
}

std::vector<GridPart> fullestParts() {
    Unit const digit{L"digit", [](CELL const& cell) { return digitOn(cell) - 1; }, L""};
    std::vector<GridPart> parts;
    for (Unit const& unit : {UNITS[0], UNITS[1], UNITS[2], digit}) {
        std::array<int, SUDOKU_SIDE> missing;
        missing.fill(SUDOKU_SIDE);
        for (CELL const& cell : board().cells())
            if (!cell.isFree()) --missing[unit.of(cell)];
        auto const fewest = std::ranges::min_element(
            missing, {}, [](int count) { return count ? count : SUDOKU_SIDE + 1; }); // a full one is done
        if (*fewest == 0) continue;
        int const number = int(fewest - missing.begin());
        Digits digits = (1u << SUDOKU_SIDE) - 1;
        for (CELL const& cell : board().cells())
            if (!cell.isFree() && unit.of(cell) == number) digits &= ~only(digitOn(cell));
        parts.push_back({unit.name, nameOf(unit, number), *fewest, digits});
    }
    return parts;
}

wstring whyDigitIsBarred(CELL const& cell, int digit) {
    for (auto const& [name, of, others] : UNITS)
        for (CELL const& other : board().cells())
            if (&other != &cell && of(other) == of(cell) && digitOn(other) == digit)
                return wstring(L"its ") + name + L" has one on " + nameOf(other);
    return {};
}

} // namespace chat
