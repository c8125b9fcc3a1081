#include "talk/namedcells.h"

#include "core/play/xbase.h"
#include "talk/namednumbers.h"

#include <QRegularExpression>

#include <algorithm>

namespace chat {

namespace {

using Lines = uint64_t; // a bit for each row or column that is named

Lines linesFrom(int first, int last) {
    Lines lines = 0;
    for (int line = std::max(first, 0); line <= last; ++line) lines |= Lines(1) << line;
    return lines;
}

enum Part { FIRST, MIDDLE, LAST };

Lines partOf(int count, Part part, bool isThird) {
    if (isThird) return linesFrom(part * count / 3, (part + 1) * count / 3 - 1);
    return part == FIRST  ? linesFrom(0, 0)
           : part == LAST ? linesFrom(count - 1, count - 1)
                          : linesFrom((count - 1) / 2, count / 2);
}

// "The middle of the top box", "the top row of box 5" of a sudoku, whose cells are given.
std::vector<CELL*> withinBox(std::vector<CELL*> box, QString const& words) {
    static QRegularExpression const top(R"(\b(top|upper)\b)"), bottom(R"(\b(bottom|lower)\b)"),
        left(R"((?<=the |top |upper |middle |bottom |lower |far )left\b|\bleft (?=top|bottom|upper|lower))"),
        right(R"(\bright\b(?! (number|digit|one|answer)))"), middle(R"(\b(middle|cent(er|re))\b)"),
        row(R"(\b(row|line)\b)"), column(R"(\bcolumn\b)");
    int const down = words.contains(top) ? FIRST : words.contains(bottom) ? LAST : MIDDLE;
    int const across = words.contains(left) ? FIRST : words.contains(right) ? LAST : MIDDLE;
    if (down == MIDDLE && across == MIDDLE && !words.contains(middle)) return box;
    bool const isRow = words.contains(row), isColumn = words.contains(column);
    std::erase_if(box, [&](CELL const* cell) {
        return (!isColumn && cell->m_row % 3 != down) || (!isRow && cell->m_col % 3 != across);
    });
    return box;
}

} // namespace

QString withLetteredCells(QString text) {
    static QRegularExpression const numbered(R"(\br([1-9])c([1-9])\b)",
                                             QRegularExpression::CaseInsensitiveOption);
    if (XBase::me()->m_pBoard->m_boardKind != field_SUDOKU) return text;
    for (auto found = numbered.match(text); found.hasMatch(); found = numbered.match(text))
        text.replace(found.capturedStart(), found.capturedLength(),
                     QChar('a' + found.captured(2).toInt() - 1) + found.captured(1));
    return text;
}

std::vector<CELL*> cellsCalledIn(std::wstring const& sentence) {
    BaseBoard& board = *XBase::me()->m_pBoard;
    QString const text = withLetteredCells(QString::fromStdWString(sentence)).toLower();
    static QRegularExpression const named(
        R"((?<![a-z\d])(?:[kqrbnp]x?(?=[a-h][1-8]))?([a-z]\d{1,2}|\d[a-i])(?![a-z\d]))"),
        numbered(
            R"(\b(?:on|off|from|to|at|is|square|field|cell|number|(?:take|remove|delete|clear|empty|move)(?= \d+ (?:off|away|to)\b|)"
            R"( \d+$)) (\d{1,3}(?:(?:,? and |, ?| )\d{1,3})*)\b)"),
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

bool goesUp(BaseBoard const& board, STONE side) { return (side == STONE_X) != board.rowsFromTop(); }
bool isMirrored(BaseBoard const& board) { return board.m_cells[0].m_left > board.m_cells[1].m_left; }

std::vector<CELL*> cellsNamedIn(std::wstring const& sentence) {
    static QRegularExpression const line(
        R"(\b(?:(\d+)(?:st|nd|rd|th)|(\w+th|first|second|third)) (?:row|rank|line|(column|file))\b|)"
        R"(\b(?:row|rank|line|(column|file)) (\d+|one|two|three|four|five|six|seven|eight|nine)\b|\b(?:on|along|from|off) the (\d)(?:st|nd|rd|th)\W*$)"),
        several( // "the top two rows", "three lowest rows"
            R"(\b(?:(top|upper|highest|first|last|bottom|lower|lowest|back) (\w+)|(\w+) )"
            R"((top|upper|highest|first|last|bottom|lower|lowest|back)(?:most)?) (?:row|rank|line)s\b)"),
        lettered(
            R"(\b([a-z])(?:(?:,| and| or|,? ?&) ([a-z]))?(?:\W| )(?:columns?|files?|(?<=the \w.)pawns?)\b|)"
            R"(\b(?:column|file) ([a-z])\b(?! \w))"),
        vertical(R"(\b(?:(top|upper|highest)|bottom|lower|lowest)(?:most)?\b)"),
        horizontal( // "left" alone is what remains
            R"((?:(?<=top |upper |lower |bottom |middle |column on the |box on the |corner on the )|)"
            R"(\b(?=\w+(?:-hand)? (?:(?:top|upper|middle|lower|bottom) )?(?:corner|column|file|side|edge|box|block|cell|square|one))))"
            R"((?:(left)|right|last(?= column| file))\b)"),
        middle(R"(\b(?:middle|cent(?:er|re))\b)"), box(R"(\b(?:box|block)(?:e?s)?\b)"),
        row(R"(\b(?:row|rank|line)s?\b|\b(?:along|across) the (?:top|bottom)\b)"),
        column(R"(\b(?:columns?|files?|side|edge)\b)"), corner(R"(\bcorners?\b)"),
        back(R"(\b(?:back|home|last) (?:row|rank|line)s?\b)"),
        everywhere(
            R"(\b(?:every|each|all(?: the)?|any|an?(?= (?:dark|black|light|white|free|empty))) (?:(dark|black)|(light|white)|free|empty|single)? ?)"
            R"((?:squares?|cells?|fields?|points?)\b|\beverywhere\b|\bthe whole board\b)");
    // "the first box" of a sudoku, and "the third square" or "the last one" of a row
    static QRegularExpression const place(
        R"(\b(?:(\d)(?:st|nd|rd|th)|(\w+th|first|second|third|last)) (box|block|cell|square|field|place|one|from the left)\b|)"
        R"(\b(?:box|block|place|square|cell) (\d|one|two|three|four|five|six|seven|eight|nine)\b)");
    BaseBoard& board = *XBase::me()->m_pBoard;
    QString const text = QString::fromStdWString(sentence).toLower();
    std::vector<CELL*> cells = cellsCalledIn(sentence);
    if (!cells.empty() || board.m_dimension == 6) return cells;

    int const rowCount = board.rowCount();
    bool const isBox = board.m_boardKind == field_SUDOKU && text.contains(box);
    static QRegularExpression const namedBox(
        R"(\b(?:(?:top|upper|middle|cent(?:er|re)|bottom|lower|left|right|first|second|third|\w+th)(?:-hand)?[ -])+)"
        R"((?:box|block)\b|\b(?:box|block) \d\b)");
    if (auto const found = namedBox.match(text); isBox && found.hasMatch() && text.count(box) == 1)
        if (QString const name = found.captured(); name != text)
            return withinBox(cellsNamedIn(name.toStdWString()), QString(text).remove(name));
    bool const areBoxes = isBox && text.contains(QRegularExpression(R"(\b(boxes|blocks)\b)"));
    static QRegularExpression const atEnd(
        R"(\b(?:at|on) the (?:very )?(?:top|bottom)\b(?! ?(?:left|right|corner|middle)))");
    bool const isRow = text.contains(row) || (!board.m_pGame->m_isPuzzle && text.contains(atEnd));
    bool const isColumn = text.contains(column);
    Lines rows = 0, columns = 0;
    for (auto found = line.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        int const number = match.captured(2).isEmpty()
                               ? numberCalled(match.captured(1) + match.captured(5) + match.captured(6))
                               : ordinalCalled(match.captured(2));
        bool const isOfColumn = !(match.captured(3) + match.captured(4)).isEmpty();
        if (number > 0) (isOfColumn ? columns : rows) |= linesFrom(number - 1, number - 1);
    }
    for (auto found = lettered.globalMatch(text); found.hasNext();) {
        auto const match = found.next();
        for (QString const& letter : {match.captured(1), match.captured(2), match.captured(3)})
            if (int const number = letter.isEmpty() ? -1 : letter[0].unicode() - 'a'; number >= 0)
                columns |= linesFrom(number, number);
    }
    bool const isTopLast = !board.rowsFromTop();
    if (auto const found = several.match(text); found.hasMatch()) {
        QString const end = found.captured(1) + found.captured(4);
        int const count = numberCalled(found.captured(2) + found.captured(3));
        bool const isTop = end == "top" || end == "upper" || end == "highest";
        bool const isLast = isTop ? isTopLast : end == "last" || (end != "first" && !isTopLast);
        if (count > 0 && count <= rowCount)
            rows = isLast ? linesFrom(rowCount - count, rowCount - 1) : linesFrom(0, count - 1);
    }
    if (auto const found = vertical.match(text); found.hasMatch() && !rows)
        rows = partOf(rowCount, found.captured(1).isEmpty() == isTopLast ? FIRST : LAST, isBox);
    if (!rows && text.contains(back)) // each side has one, but a puzzle only ends
        rows = board.m_pGame->m_isPuzzle ? partOf(rowCount, isTopLast ? FIRST : LAST, false)
                                         : linesFrom(0, 0) | linesFrom(rowCount - 1, rowCount - 1);
    if (auto const found = horizontal.match(text); found.hasMatch())
        columns =
            partOf(board.m_cols, found.captured(1).isEmpty() == isMirrored(board) ? FIRST : LAST, isBox);
    static QRegularExpression const half(
        R"(\b(?:on|from|off) (?:the|my) (?:(left)|right)(?! ?(?:hand|side|most|\w* ?(?:corner|edge|column|file)))\b)");
    bool isHalf = false;
    if (auto const found = half.match(text); found.hasMatch() && !columns && !board.m_pGame->m_isPuzzle) {
        isHalf = true;
        bool const isFirst = found.captured(1).isEmpty() == isMirrored(board);
        columns = isFirst ? linesFrom(0, board.m_cols / 2 - 1)
                          : linesFrom((board.m_cols + 1) / 2, board.m_cols - 1);
    }
    if (auto const found = place.match(text); found.hasMatch() && !columns) {
        QString const digits = found.captured(1) + found.captured(4);
        int const number = found.captured(2) == "last" ? board.m_cols
                           : digits.isEmpty()          ? ordinalCalled(found.captured(2))
                                                       : numberCalled(digits);
        if (number > 0 && rows)
            columns = linesFrom(number - 1, number - 1);
        else if (number > 0 && isBox) {
            rows = partOf(rowCount, Part((number - 1) / 3), true);
            columns = partOf(board.m_cols, Part((number - 1) % 3), true);
        }
    }
    static QRegularExpression const halfOfRows(R"(\b(?:(top|upper)|bottom|lower) half\b)");
    if (auto const found = halfOfRows.match(text); found.hasMatch() && !isBox) {
        bool const isFirst = found.captured(1).isEmpty() == isTopLast;
        rows = isFirst ? linesFrom(0, rowCount / 2 - 1) : linesFrom((rowCount + 1) / 2, rowCount - 1);
        isHalf = true;
    }
    static QRegularExpression const edge(R"(\b(?:the|an) edges?\b)");
    if (!rows && !columns && text.contains(edge) && !board.m_pGame->m_isPuzzle) {
        for (CELL& cell : board.cells())
            if (cell.m_row == 0 || cell.m_row == rowCount - 1 || cell.m_col == 0 ||
                cell.m_col == board.m_cols - 1)
                cells.push_back(&cell);
        return cells;
    }
    static QRegularExpression const stars(R"(\bstar points?\b)");
    if (text.contains(stars) && rowCount == board.m_cols) { // of Go
        int const edge = rowCount >= 13 ? 3 : 2;
        rows = columns = linesFrom(edge, edge) | linesFrom(rowCount / 2, rowCount / 2) |
                         linesFrom(rowCount - 1 - edge, rowCount - 1 - edge);
    }
    // "All corners", "a bottom corner"; "the top left corner" is named by its row and column.
    bool const isCorners = !(rows && columns) && text.contains(corner);
    auto const all = everywhere.match(text);
    bool const isEverywhere = !rows && !columns && !isCorners && all.hasMatch();
    if (!rows && !columns && !isCorners && !isEverywhere && !text.contains(middle)) return {};
    if (!rows && !isHalf && !isCorners && !isEverywhere && (isRow || !isColumn))
        rows = partOf(rowCount, MIDDLE, isBox);
    if (!columns && !isHalf && !isCorners && !isEverywhere && !areBoxes && (isColumn || !isRow))
        columns = partOf(board.m_cols, MIDDLE, isBox);

    auto const isEnd = [](int number, int count) { return number == 0 || number == count - 1; };
    auto const isOf = [](Lines lines, int number) { return !lines || (lines >> number & 1); };
    for (CELL& cell : board.cells()) {
        bool const isCorner = isEnd(cell.m_row, rowCount) && isEnd(cell.m_col, board.m_cols);
        bool const isDark = (cell.m_row + cell.m_col) % 2 == 0;
        bool const hasColour = all.captured(isDark ? 2 : 1).isEmpty() || !isEverywhere;
        if ((!isCorners || isCorner) && hasColour && isOf(rows, cell.m_row) && isOf(columns, cell.m_col))
            cells.push_back(&cell);
    }
    return cells;
}

} // namespace chat
