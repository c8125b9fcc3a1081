#include "app/evaluation/fittingtable.h"

#include "app/widgets/tablelook.h"

#include <QHeaderView>
#include <QScreen>
#include <QScrollBar>

FittingTable::FittingTable(QAbstractItemModel& model) {
    constexpr int NARROWEST_COLUMN = 44;
    setModel(&model);
    setTabKeyNavigation(false);
    setWordWrap(false);
    giveTableLook(*this);
    horizontalHeader()->setMinimumSectionSize(NARROWEST_COLUMN);
}

void FittingTable::fitColumns() {
    resizeColumnsToContents();
    int const spare = viewport()->width() - horizontalHeader()->length();
    if (spare > 0) setColumnWidth(0, columnWidth(0) + spare);
    viewport()->update();
}

void FittingTable::widenWindow() {
    resizeColumnsToContents();
    int const missing =
        horizontalHeader()->length() + verticalScrollBar()->sizeHint().width() - contentsRect().width();
    if (missing > 0)
        window()->resize(std::min(window()->width() + missing, screen()->availableSize().width()),
                         window()->height());
    fitColumns();
}

void FittingTable::resizeEvent(QResizeEvent* event) {
    QTableView::resizeEvent(event);
    fitColumns();
}
