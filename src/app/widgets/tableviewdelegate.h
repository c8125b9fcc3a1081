// Paints a table's grid with its cells, for a table whose own grid is switched off.
#pragma once
#include <QPainter>
#include <QStyledItemDelegate>
#include <QTableView>

class MyTableViewDelegate : public QStyledItemDelegate {
public:
    explicit MyTableViewDelegate(QTableView* view)
        : QStyledItemDelegate(view) {
        QStyleOptionViewItem const plain;
        QColor const colour(QRgb(view->style()->styleHint(QStyle::SH_Table_GridLineColor, &plain)));
        m_gridPen = QPen(colour, 0, view->gridStyle());
    }

    void paint(QPainter* painter, QStyleOptionViewItem const& option,
               QModelIndex const& index) const override {
        QStyledItemDelegate::paint(painter, option, index);
        QRect const& cell = option.rect;
        painter->save();
        painter->setPen(m_gridPen);
        painter->drawLine(cell.topRight(), cell.bottomRight());
        painter->drawLine(cell.left() - 1, cell.bottom(), cell.right() + 1, cell.bottom());
        painter->restore();
    }

private:
    QPen m_gridPen;
};
