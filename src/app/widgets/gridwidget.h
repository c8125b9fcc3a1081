// Shows a grid as the grid paints itself.
#pragma once
#include "paint/grid/grid.h"

#include <QWidget>

class GridWidget : public QWidget {
public:
    explicit GridWidget(mylb::MyGridBase& grid, QWidget* parent = nullptr)
        : QWidget(parent)
        , m_grid(grid) {}

protected:
    void paintEvent(QPaintEvent*) override;
    void mouseDoubleClickEvent(QMouseEvent*) override;

private:
    mylb::MyGridBase& m_grid;
};
