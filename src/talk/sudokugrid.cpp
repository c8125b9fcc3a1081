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
};
constexpr Unit UNITS[]{{L"row", [](CELL const& cell) { return cell.m_row; }},
                       {L"column", [](CELL const& cell) { return cell.m_col; }},
                       {L"box", [](CELL const& cell) { return cell.m_row / BOX * BOX + cell.m_col / BOX; }}};

} // namespace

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
    auto const stepOn = [&](CELL const& cell) -> std::optional<Step> {
        Digits const digits = fitting[cell.m_index];
        if (std::has_single_bit(digits) && digits & among)
            return Step{&cell, lowest(digits), L"no other digit fits there"};
        for (auto const& [name, of] : UNITS) {
            Digits elsewhere = 0;
            for (CELL const& other : board().cells())
                if (&other != &cell && of(other) == of(cell)) elsewhere |= fitting[other.m_index];
            if (Digits const sole = digits & among & ~elsewhere)
                return Step{&cell, lowest(sole), wstring(L"its ") + name + L" has no other place for it"};
        }
        return std::nullopt;
    };
    std::vector<Step> steps;
    for (CELL const& cell : board().cells())
        if (auto const step = stepOn(cell)) steps.push_back(*step);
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
        R"(((?<=\ba )one|(?<=\bthe |\ball )ones(?! (?:that|i|you)\b)|)"
        R"((?<!\blast )(?:two|three|four|five|six|seven|eight|nine))(?:e?s)?)\b)"
        R"((?! (?:row|column|line|box|by|more|of|numbers|digits|cells|squares|places)\b))",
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

int digitOn(CELL const& cell) { return cell.m_mark + cell.m_mark2; }

wstring partPointedAt(wstring const& sentence) {
    static QRegularExpression const pointed(
        R"(\b(?:this|that|one|an?)(?: (?:whole|entire|single))? (row|line|column|box|block)\b)",
        QRegularExpression::CaseInsensitiveOption);
    QString const part = pointed.match(QString::fromStdWString(sentence)).captured(1).toLower();
    return part == "line" ? L"row" : part == "block" ? L"box" : part.toStdWString();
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
    if (named.size() >= SUDOKU_SIDE) return {named.begin(), named.end()};
    if (named.size() == 1) return partAround(*named[0], L"box"); // "in the middle"
    CELL const* const clicked = board().m_pSelectedTo;
    if (wstring const part = partPointedAt(sentence); clicked && !part.empty())
        return partAround(*clicked, part);
    std::vector<CELL const*> cells;
    for (CELL const& cell : board().cells()) cells.push_back(&cell);
    return cells;
}

// The record of a sudoku begins with its digits, cell by cell, and those of its solution.
wstring solutionOf(BaseGame const& game) {
    wstring const solution = game.m_gameSetup.substr(std::min(CELLS, game.m_gameSetup.size()), CELLS);
    return solution.size() == CELLS && solution.find(L'0') == wstring::npos ? solution : L"";
}

wstring fullestParts() {
    Unit const digit{L"digit", [](CELL const& cell) { return digitOn(cell) - 1; }};
    wstring parts;
    for (auto const& [name, of] : {UNITS[0], UNITS[1], UNITS[2], digit}) {
        std::array<int, SUDOKU_SIDE> missing;
        missing.fill(SUDOKU_SIDE);
        for (CELL const& cell : board().cells())
            if (!cell.isFree()) --missing[of(cell)];
        auto const fewest = std::ranges::min_element(
            missing, {}, [](int count) { return count ? count : SUDOKU_SIDE + 1; }); // a full one is done
        if (*fewest)
            append(parts, L", ",
                   name + (L' ' + std::to_wstring(fewest - missing.begin() + 1)) + L" (" +
                       std::to_wstring(*fewest) + L" missing)");
    }
    return parts;
}

wstring whyDigitIsBarred(CELL const& cell, int digit) {
    for (auto const& [name, of] : UNITS)
        for (CELL const& other : board().cells())
            if (&other != &cell && of(other) == of(cell) && digitOn(other) == digit)
                return wstring(L"its ") + name + L" has one on " +
                       other.toString(XBase::me()->m_pGame->m_notation);
    return {};
}

} // namespace chat
