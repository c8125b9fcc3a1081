// Hands the cells, titles, tips and colours of a grid to a QTableView.
#pragma once
#include "paint/grid/grid.h"

#include <QAbstractTableModel>

class MyThemeManager;

class MyGridModel : public QAbstractTableModel {
public:
    // It owns neither. The theme's colours stand where the grid has none, and in all texts.
    explicit MyGridModel(mylb::MyGridBase* grid = nullptr, MyThemeManager const* theme = nullptr)
        : m_pGrid(grid)
        , m_pTheme(theme) {}

    // After every change of the data or the theme: the grid counts its rows, and the views read all anew.
    void refresh();

    int rowCount(QModelIndex const& parent = {}) const override;
    int columnCount(QModelIndex const& parent = {}) const override;
    QVariant data(QModelIndex const&, int role) const override;
    QVariant headerData(int section, Qt::Orientation, int role) const override;

    mylb::MyGridBase* m_pGrid;
    MyThemeManager const* m_pTheme;

private:
    int m_rowCount = 0; // as the views were last told
};
