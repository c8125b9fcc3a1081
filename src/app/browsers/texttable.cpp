#include "app/browsers/texttable.h"

#include "app/widgets/tablelook.h"
#include "app/widgets/theme.h"

#include <QHeaderView>
#include <QScrollBar>
#include <algorithm>

namespace {

constexpr int ROWS_FOR_WIDTHS = 100; // those in sight, and some above and below
constexpr int WIDEST_COLUMN = 64;    // in letters; the last one takes what is left

} // namespace

TextTable::TextTable(MyThemeManager const& theme, Cells cells)
    : m_model(&m_grid, &theme) {
    m_grid.cells = std::move(cells);
    setModel(&m_model);
    giveListLook(*this);
    setHorizontalScrollMode(ScrollPerPixel);
    horizontalHeader()->setStretchLastSection(true);
    horizontalHeader()->setResizeContentsPrecision(ROWS_FOR_WIDTHS);
    connect(verticalScrollBar(), &QScrollBar::valueChanged, this, &TextTable::widenColumns);
    connect(horizontalHeader(), &QHeaderView::sectionResized, this, [this](int column, int, int width) {
        if (!m_isFitting && column < m_grid.columnCount() - 1) m_chosenWidths[title(column)] = width;
    });
}

// The same columns keep their widths: a list that is sorted or filtered shouldn't jump.
void TextTable::fill(std::vector<mylb::MyGridCol> columns, int rows) {
    bool const isSameList = std::ranges::equal(columns, m_grid.m_columns, {}, &mylb::MyGridCol::m_title,
                                               &mylb::MyGridCol::m_title);
    std::vector<int> widths(columns.size());
    for (int column = 0; isSameList && column < std::ssize(widths); ++column)
        widths[column] = columnWidth(column);
    m_isFitting = true;
    m_grid.m_columns = std::move(columns);
    m_grid.m_rowCount = rows;
    m_model.refresh();
    for (int column = 0; column < m_grid.columnCount(); ++column)
        setColumnWidth(column, m_chosenWidths.value(title(column), widths[column]).toInt());
    m_isFitting = false;
    widenColumns();
}

// Reading all of a long list for its longest texts would take too long: a column grows when one comes.
void TextTable::widenColumns() {
    m_isFitting = true;
    int const letter = fontMetrics().averageCharWidth();
    for (int column = 0; column < m_grid.columnCount(); ++column) {
        if (m_chosenWidths.contains(title(column))) continue;
        int const texts = std::min(sizeHintForColumn(column) + letter, WIDEST_COLUMN * letter);
        int const needed = std::max(texts, horizontalHeader()->sectionSizeHint(column));
        if (needed > columnWidth(column)) setColumnWidth(column, needed);
    }
    m_isFitting = false;
}

// Home and End lead through the rows: nobody looks for a column that way.
QModelIndex TextTable::moveCursor(CursorAction action, Qt::KeyboardModifiers keys) {
    int const column = std::max(currentIndex().column(), 0);
    if (action == MoveHome) return m_model.index(0, column);
    if (action == MoveEnd) return m_model.index(m_model.rowCount() - 1, column);
    return QTableView::moveCursor(action, keys);
}

void TextTable::applyTheme() {
    constexpr int BRIGHT = 128;
    MyThemeManager const& theme = *m_model.m_pTheme;
    QColor const selected = theme.getGridSelectedBackground();
    theme.apply(this);
    setStyleSheet(styleSheet() +
                  QString("QTableView { selection-background-color: %1; selection-color: %2 }")
                      .arg(selected.name(), qGray(selected.rgb()) > BRIGHT ? "black" : "white"));
}

int TextTable::selectedRow() const {
    QItemSelection const selection = selectionModel()->selection();
    return selection.isEmpty() ? -1 : selection.constFirst().top();
}
