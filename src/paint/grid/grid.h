// A table that paints itself, hears the mouse and writes itself to a file. A subclass knows what is in its
// cells.
#pragma once
#include "paint/grid/gridstyle.h"

#include <QColor>
#include <QVariant>
#include <array>
#include <string>
#include <vector>

namespace mylb {

enum GridAlign { align_LEFT = 0, align_CENTER = 1, align_RIGHT = 2 };

struct MyGridCol {
    std::wstring m_title, m_toolTip;
    GridAlign m_align = align_LEFT;
    bool m_fixed = false;    // keeps its width
    bool m_indented = false; // its texts begin further right, each as getCellIndent says
    bool m_visible = true;
    int m_left = 0, m_width = 0, m_titleWidth = 0;
};

class MyGridBase {
public:
    MyGridBase() { applyStyle(MyStyle::DESERT); }
    virtual ~MyGridBase() = default;

    // --- what the table is about
    virtual std::wstring getData(int row, int col) const = 0; // empty for a cell it doesn't have
    virtual void redraw() = 0;                                // takes the number of rows from the data
    virtual void setData(int /*row*/, int /*col*/, std::wstring const&) {}
    virtual int getCellIndent(int /*row*/, int /*col*/) const { return 0; }
    virtual QVariant getCellBackground(int /*row*/, int /*col*/) const { return {}; }
    virtual QVariant getCellForeground(int /*row*/, int /*col*/) const { return {}; }
    virtual QVariant getHeaderBackground(int /*section*/, Qt::Orientation) const { return {}; }
    virtual QVariant getHeaderForeground(int /*section*/, Qt::Orientation) const { return QColor(Qt::black); }
    virtual QVariant getToolTip(int /*row*/, int /*col*/) const { return {}; }

    // --- what the person does
    virtual void onCellClick(int /*row*/, int /*col*/, bool /*wasCurrent*/) {}
    virtual void onHeaderClick(int /*col*/, bool /*doubleClick*/, bool /*leftButton*/) {}
    virtual void onCellLeftDoubleClick(int /*row*/, int /*col*/) {}
    virtual void onCellRightDoubleClick(int /*row*/, int /*col*/) {}
    virtual bool canSetRow(int /*row*/, int /*currentRow*/) { return true; }
    virtual bool canActivate(bool /*active*/) { return true; }

    // --- selected rows, where a table has them
    virtual bool isRowSelected(int /*row*/) const { return false; }
    virtual void selectRow(int /*row*/) {}
    virtual void unselectRow(int /*row*/) {}
    virtual void onSelectionCleared() {}
    void select(int row, bool on);
    void changeSelection(int row); // as a click with a key held does
    void unselectRows();

    int columnCount() const { return int(m_columns.size()); }
    bool setRow(int row, bool redraw); // false: there is no such row, or it is refused
    bool goFirst(bool redraw) { return setRow(0, redraw); }
    bool goPrev(bool redraw) { return setRow(m_row - 1, redraw); }
    bool goNext(bool redraw) { return setRow(m_row + 1, redraw); }
    bool goLast(bool redraw) { return setRow(m_rowCount - 1, redraw); }

    void setSize(int width, int height);
    void applyStyle(std::wstring const& name);
    void autoSize(MyGraphics&, int columns); // as wide as their texts; what is left over is shared
    void paint(MyGraphics&);
    void paintDetail(MyGraphics&); // titles and rows, without the background

    int getColForX(int x) const;
    int getRowForY(int y) const; // -1: above the rows
    bool setActive(bool active); // has it the focus now?
    void onClickDown(int x, int y, bool leftButton);
    void onClickUp(int x, int y,
                   bool leftButton); // a title that was dragged makes its column narrower or wider
    void onDoubleClick(int x, int y, bool leftButton);
    void onMouseWheel(int delta);

    // As HTML when the file is called so, else as text. False: not everything was written.
    bool exportToFile(std::wstring const& path, std::wstring const& separator) const;

    std::vector<MyGridCol> m_columns;
    int m_rowCount = 0;
    int m_row = -1, m_col = -1; // current
    int m_topRow = 0, m_firstColumn = 0;
    int m_sortColumn = -1;
    bool m_sortUp = false;

    MyColorItem m_background, m_header, m_highlight, m_evenRows, m_oddRows;
    std::wstring m_styleName;
    bool m_alternateRows = false, m_multiSelection = false, m_isActive = true, m_isList = false;
    int m_textHeight = 12, m_rowHeight = 20, m_headerHeight = 40, m_indent = 16;
    int m_left = 0, m_top = 0, m_width = 0, m_height = 0;
    int m_bottom = 0; // below the last row painted
    int m_anchorRow = -1, m_selectedCount = 0;
    bool m_resizable = true;
    std::vector<MyGridBase*> m_linkedGrids; // lose the focus when this one takes it

private:
    void paintTitles(MyGraphics&);
    void paintRow(MyGraphics&, int row, int y) const;
    void paintList(MyGraphics&);
    void placeColumns();
    void resizeColumn(int col, int narrower);

    int m_pressX = 0, m_dragColumn = -1;
    bool m_needsAutoSize = true;
};

} // namespace mylb
