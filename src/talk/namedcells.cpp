#include "talk/namedcells.h"

#include "core/play/xbase.h"
#include "talk/namednumbers.h"

#include <QRegularExpression>

#include <algorithm>
#include <optional>

namespace chat {

namespace {

struct Range {
    int first, last;
    bool holds(int number) const { return first <= number && number <= last; }
};

enum Part { FIRST, MIDDLE, LAST };

Range partOf(int count, Part part, bool isThird) {
    if (isThird) return {part * count / 3, (part + 1) * count / 3 - 1};
    return part == FIRST  ? Range{0, 0}
           : part == LAST ? Range{count - 1, count - 1}
                          : Range{(count - 1) / 2, count / 2};
}

std::vector<CELL*> cellsByName(BaseBoard& board, QString const& text) {
    static QRegularExpression const named(
        R"((?<![a-z\d])(?:[kqrbn]x?(?=[a-h][1-8]))?([a-z]\d{1,2}|\d[a-i])(?![a-z\d]))"),
        numbered(
            R"(\b(?:on|off|from|at|is|square|field|cell|number) (\d{1,3}(?:(?:,? and |, ?| )\d{1,3})*)\b)"),
        number(R"(\d+)");
    std::vector<CELL*> cells;
    auto const add = [&](QString const& name) {
        for (MoveNotation const notation :
             {board.m_pGame->m_notation, notation_AN}) // "c3" on a numbered board
            if (CELL* const cell = board.cell(board.fromString(name.toStdWString(), notation, nullptr)))
                return cells.push_back(cell);
    };
    for (auto found = named.globalMatch(text); found.hasNext();) add(found.next().captured(1));
    for (auto found = numbered.globalMatch(text); found.hasNext();)
        for (auto each = number.globalMatch(found.next().captured(1)); each.hasNext();)
            add(each.next().captured());
    return cells;
}

} // namespace

bool goesUp(BaseBoard const& board, STONE side) { return (side == STONE_X) != board.rowsFromTop(); }
bool isMirrored(BaseBoard const& board) { return board.m_cells[0].m_left > board.m_cells[1].m_left; }

std::vector<CELL*> cellsNamedIn(std::wstring const& sentence) {
    static QRegularExpression const line(
        R"(\b(?:(\d+)(?:st|nd|rd|th)|(\w+th|first|second|third)) (?:row|rank|line|(column|file))\b|)"
        R"(\b(?:row|rank|line|(column|file)) (\d+)\b)"),
        vertical(R"(\b(?:(top|upper)|bottom|lower)\b)"),
        horizontal( // "left" alone is what remains
            R"((?:(?<=top |upper |lower |bottom |middle )|\b(?=\w+(?:-hand)? (?:corner|column|file|side|edge|)"
            R"(box|block|cell|square|one)))(?:(left)|right)\b)"),
        middle(R"(\b(?:middle|cent(?:er|re))\b)"), box(R"(\b(?:box|block)\b)"),
        row(R"(\b(?:row|rank|line)\b)"), column(R"(\b(?:column|file|side|edge)\b)"),
        corner(R"(\bcorners?\b)"), corners(R"(\b(corners|(every|each) corner)\b)");
    // "the first box" of a sudoku, and "the third square" or "the last one" of a row
    static QRegularExpression const place(
        R"(\b(?:(\d)(?:st|nd|rd|th)|(\w+th|first|second|third|last)) (box|block|cell|square|field|place|one)\b|)"
        R"(\b(?:box|block) (\d)\b)");
    BaseBoard& board = *XBase::me()->m_pBoard;
    QString const text = QString::fromStdWString(sentence).toLower();
    std::vector<CELL*> cells = cellsByName(board, text);
    if (!cells.empty() || board.m_dimension == 6) return cells;

    int const rowCount = board.rowCount();
    bool const isBox = board.m_boardKind == field_SUDOKU && text.contains(box);
    bool const isRow = text.contains(row), isColumn = text.contains(column);
    std::optional<Range> rows, columns;
    for (auto found = line.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        int const number = match.captured(2).isEmpty() ? (match.captured(1) + match.captured(5)).toInt()
                                                       : ordinalCalled(match.captured(2));
        bool const isOfColumn = !(match.captured(3) + match.captured(4)).isEmpty();
        (isOfColumn ? columns : rows) = Range{number - 1, number - 1};
    }
    if (auto const found = vertical.match(text); found.hasMatch())
        rows = partOf(rowCount, found.captured(1).isEmpty() == board.rowsFromTop() ? LAST : FIRST, isBox);
    if (auto const found = horizontal.match(text); found.hasMatch())
        columns =
            partOf(board.m_cols, found.captured(1).isEmpty() == isMirrored(board) ? FIRST : LAST, isBox);
    if (auto const found = place.match(text); found.hasMatch() && !columns) {
        QString const digits = found.captured(1) + found.captured(4);
        int const number = found.captured(2) == "last" ? board.m_cols
                           : digits.isEmpty()          ? ordinalCalled(found.captured(2))
                                                       : digits.toInt();
        if (number > 0 && rows)
            columns = Range{number - 1, number - 1};
        else if (number > 0 && isBox) {
            rows = partOf(rowCount, Part((number - 1) / 3), true);
            columns = partOf(board.m_cols, Part((number - 1) % 3), true);
        }
    }
    // "All corners", "a bottom corner"; "the top left corner" is named by its row and column.
    bool const isCorners = !(rows && columns) && text.contains(rows || columns ? corner : corners);
    if (!rows && !columns && !isCorners && !text.contains(middle)) return {};
    if (!rows && !isCorners && (isRow || !isColumn)) rows = partOf(rowCount, MIDDLE, isBox);
    if (!columns && !isCorners && (isColumn || !isRow)) columns = partOf(board.m_cols, MIDDLE, isBox);

    auto const isEnd = [](int number, int count) { return number == 0 || number == count - 1; };
    for (CELL& cell : board.cells()) {
        bool const isCorner = isEnd(cell.m_row, rowCount) && isEnd(cell.m_col, board.m_cols);
        if ((!isCorners || isCorner) && (!rows || rows->holds(cell.m_row)) &&
            (!columns || columns->holds(cell.m_col)))
            cells.push_back(&cell);
    }
    return cells;
}

} // namespace chat
