#include "talk/puzzlefacts.h"

#include "core/play/xbase.h"
#include "talk/answer.h"

#include <QRegularExpression>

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

// ----- sudoku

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

wstring listOf(Digits digits) {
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
            fewest = Step{&cell, 0, listOf(digits)};
    }
    return fewest;
}

// "e5", "the top left corner", "the cell in the middle", "the first empty one". Null: none is named.
CELL const* cellNamedIn(wstring const& sentence) {
    constexpr auto ANY_CASE = QRegularExpression::CaseInsensitiveOption;
    static QRegularExpression const name(R"(\b([a-i][1-9])\b)", ANY_CASE),
        place(R"(\b(?:(top|upper)|(bottom|lower)|(left)|(right)|(middle|cent(?:re|er)))\b)", ANY_CASE);
    QString const text = QString::fromStdWString(sentence).toLower();
    if (auto const found = name.match(text); found.hasMatch())
        return board().cell(
            board().fromString(found.captured(1).toStdWString(), XBase::me()->m_pGame->m_notation, nullptr));
    if (text.contains("first") || text.contains("next")) {
        auto const free = std::ranges::find_if(board().cells(), &CELL::isFree);
        return free == board().cells().end() ? nullptr : &*free;
    }
    int row = SIDE / 2, column = SIDE / 2, words = 0;
    for (auto found = place.globalMatch(text); found.hasNext(); ++words) {
        int const word = found.next().lastCapturedIndex();
        if (word <= 2) row = word == 1 ? 0 : SIDE - 1;
        if (word == 3 || word == 4) column = word == 3 ? 0 : SIDE - 1;
    }
    return words ? board().cell(board().indexAt(row, column)) : nullptr;
}

// ----- minesweeper

bool isOpened(CELL const& cell) { return cell.m_available == available_NO; }

} // namespace

wstring leftInPuzzle(BaseGame const& game) {
    auto const cells = board().cells();
    if (game.m_pieceType == type_MINE)
        return L"Flags set: " + std::to_wstring(game.BaseGame::getStoneInfo(STONE_O)) + L" " +
               game.getStoneInfoText() + L" mines.";
    if (game.m_boardKind == field_SUDOKU)
        return L"Cells still empty: " + std::to_wstring(std::ranges::count_if(cells, &CELL::isFree)) + L".";
    bool const isTour = game.m_isPuzzle && std::ranges::any_of(cells, [](CELL const& cell) {
                            return cell.m_type == type_KNIGHT;
                        });
    if (isTour)
        return L"Squares still to visit: " + std::to_wstring(std::ranges::count_if(cells, &CELL::isFree)) +
               L".";
    auto const goals = std::ranges::count_if(cells, [](CELL const& cell) { return cell.m_mark > 0; });
    bool const hasBoxes = game.m_isPuzzle && board().m_totals[STONE_BLOCKED] > 0 && goals > 0;
    if (!hasBoxes) return {};
    auto const arrived = std::ranges::count_if(
        cells, [](CELL const& cell) { return cell.m_mark > 0 && cell.m_stone == STONE_O; });
    return L"Goals that have their box: " + std::to_wstring(arrived) + L" of " + std::to_wstring(goals) +
           L".";
}

wstring whatIsSafe(BaseGame const&) {
    return std::ranges::none_of(board().cells(), isOpened)
               ? L"Nothing is open yet. The first click is a guess, and it can hit a mine."
               : L"I don't tell where the mines are, but the numbers do. Where they leave it open, you must "
                 L"guess.";
}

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
    CELL const* const cell = cellNamedIn(sentence);
    if (!cell) return L"Click a cell: the digits that fit it light up in the row below the grid.";
    return cell->isFree() ? L"These digits fit " + nameOf(*cell) + L" now: " +
                                listOf(fittingDigits(game)[cell->m_index]) + L"."
                          : nameOf(*cell) + L" is filled.";
}

wstring missingDigits(BaseGame const&, wstring const& sentence) {
    static QRegularExpression const named(R"(\b([1-9])s?\b)");
    if (auto const found = named.match(QString::fromStdWString(sentence)); found.hasMatch()) {
        int const digit = found.captured(1).toInt();
        Digits rows = (1u << SIDE) - 1;
        for (CELL const& cell : board().cells())
            if (cell.m_mark + cell.m_mark2 == digit) rows &= ~(1u << cell.m_row);
        return found.captured(1).toStdWString() + L" is still missing in these rows: " + listOf(rows) + L".";
    }
    std::array<int, SIDE + 1> missing;
    missing.fill(SIDE);
    for (CELL const& cell : board().cells()) --missing[cell.m_mark + cell.m_mark2];
    wstring list;
    for (int digit = 1; digit <= SIDE; ++digit)
        if (missing[digit] > 0)
            append(list, L", ", std::to_wstring(digit) + L" (" + std::to_wstring(missing[digit]) + L"x)");
    return list.empty() ? L"No digit is missing." : L"These digits are still missing: " + list + L".";
}

// The record of a sudoku begins with its digits, cell by cell, and those of its solution.
wstring mistakes(BaseGame const& game) {
    wstring const solution = game.m_gameSetup.substr(std::min(CELLS, game.m_gameSetup.size()), CELLS);
    auto const entered =
        std::ranges::count_if(board().cells(), [](CELL const& cell) { return cell.m_mark2 > 0; });
    if (entered == 0) return L"You haven't entered a digit yet.";
    if (solution.size() < CELLS || solution.find(L'0') != wstring::npos)
        return L"I don't know the solution of this puzzle.";
    wstring wrong;
    for (CELL const& cell : board().cells())
        if (cell.m_mark2 && solution[cell.m_index] != L'0' + cell.m_mark2) append(wrong, L", ", nameOf(cell));
    return wrong.empty()
               ? L"All right so far. Digits that you have entered: " + std::to_wstring(entered) + L"."
               : L"These are wrong: " + wrong + L".";
}

} // namespace chat
