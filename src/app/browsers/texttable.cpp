#include "app/browsers/texttable.h"

#include "app/widgets/tablelook.h"
#include "app/widgets/theme.h"

#include <QHeaderView>

namespace {

constexpr int ROWS_FOR_WIDTHS = 60;
constexpr int WIDEST_COLUMN = 30; // in letters; the last one takes what is left

} // namespace

TextTable::TextTable(MyThemeManager const& theme, Cells cells)
    : m_model(&m_grid, &theme) {
    m_grid.cells = std::move(cells);
    setModel(&m_model);
    setSelectionBehavior(SelectRows);
    setSelectionMode(SingleSelection);
    setTabKeyNavigation(false);
    setHorizontalScrollMode(ScrollPerPixel);
    setWordWrap(false);
    giveTableLook(*this);
    horizontalHeader()->setStretchLastSection(true);
    horizontalHeader()->setResizeContentsPrecision(ROWS_FOR_WIDTHS);
}

void TextTable::fill(std::vector<mylb::MyGridCol> columns, int rows) {
    m_grid.m_columns = std::move(columns);
    m_grid.m_rowCount = rows;
    m_model.refresh();
    int const letter = fontMetrics().averageCharWidth();
    for (int column = 0; column < m_grid.columnCount(); ++column) {
        int const texts = std::min(sizeHintForColumn(column) + letter, WIDEST_COLUMN * letter);
        setColumnWidth(column, std::max(texts, horizontalHeader()->sectionSizeHint(column)));
    }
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
