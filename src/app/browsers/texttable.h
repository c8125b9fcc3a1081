// A table of texts that are only read, one row at a time, in the colours of its window's theme.
#pragma once
#include "app/widgets/gridmodel.h"

#include <QTableView>
#include <QVariantMap>
#include <functional>

class TextTable : public QTableView {
public:
    using Cells = std::function<std::wstring(int row, int column)>; // asked only for those on show

    TextTable(MyThemeManager const&, Cells);

    void fill(std::vector<mylb::MyGridCol> columns, int rows); // nothing is selected afterwards
    void applyTheme();
    int selectedRow() const; // -1: none

    QVariantMap m_chosenWidths; // of columns, by title: those that the person has set

protected:
    QModelIndex moveCursor(CursorAction, Qt::KeyboardModifiers) override;

private:
    struct Grid : mylb::MyGridBase {
        std::wstring getData(int row, int column) const override { return cells(row, column); }
        void redraw() override {}

        Cells cells;
    };

    void widenColumns();
    QString title(int column) const { return QString::fromStdWString(m_grid.m_columns[column].m_title); }

    Grid m_grid;
    MyGridModel m_model;
    bool m_isFitting = false;
};
