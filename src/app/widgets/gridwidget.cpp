#include "app/widgets/gridwidget.h"

#include "paint/surface/qtgraphics.h"

#include <QMouseEvent>
#include <QPainter>

void GridWidget::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    MyQTGraphics surface(&painter);
    m_grid.setSize(width(), height());
    m_grid.paint(surface);
}

void GridWidget::mouseDoubleClickEvent(QMouseEvent* event) {
    int const row = m_grid.getRowForY(event->y());
    if (row >= 0 && row < m_grid.m_rowCount) m_grid.onCellLeftDoubleClick(row, m_grid.getColForX(event->x()));
}
