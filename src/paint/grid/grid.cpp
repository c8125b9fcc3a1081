#include "paint/grid/grid.h"

#include <algorithm>

namespace mylb {

namespace {

constexpr unsigned CENTRED = 0x80; // between the upper and the lower edge
constexpr int ARROW = 5;           // half the width of the triangle in the header of the sorted column

// Where a text of this width begins in its column.
int startOf(MyGridCol const& column, int width) {
    if (column.m_align == align_LEFT) return 0;
    return (column.m_width - width) / (column.m_align == align_CENTER ? 2 : 1);
}

} // namespace

void MyGridBase::setSize(int width, int height) {
    if (width == m_width && height == m_height) return;
    m_width = width;
    m_height = height;
    m_needsAutoSize = true;
}

void MyGridBase::applyStyle(std::wstring const& name) {
    MyStyle const& style = MyStyle::getStyle(name);
    m_styleName = name.empty() ? MyStyle::DESERT : name;
    m_background = style.background;
    m_header = style.header;
    m_highlight = style.selection;
    m_evenRows = style.evenRows;
    m_oddRows = style.oddRows;
}

void MyGridBase::autoSize(MyGraphics& g, int columns) {
    int sum = 0, count = 0;
    for (int col = 0; col < columns; ++col) {
        MyGridCol& column = m_columns[col];
        if (!column.m_visible) continue;
        if (!column.m_fixed) {
            ++count;
            column.m_width = column.m_titleWidth = g.getTextWidth(column.m_title);
            for (int row = 0; row < m_rowCount; ++row)
                column.m_width = std::max(column.m_width, g.getTextWidth(getData(row, col)) +
                                                              (column.m_indented ? m_indent : 0));
        }
        sum += column.m_width;
    }
    int const share = count ? (m_width - sum) / count : 0;
    int rest = 0;
    MyGridCol* untitled = nullptr;
    for (int col = 0; col < columns; ++col) {
        MyGridCol& column = m_columns[col];
        if (!column.m_visible || column.m_fixed) continue;
        if (column.m_width + share < column.m_titleWidth)
            rest += share;
        else
            column.m_width += share;
        if (!untitled && !column.m_titleWidth) untitled = &column;
    }
    if (untitled) untitled->m_width += rest;
    placeColumns();
}

void MyGridBase::placeColumns() {
    int x = m_left;
    for (MyGridCol& column : m_columns) {
        column.m_left = x;
        x += column.m_width;
    }
    if (!m_columns.empty()) m_columns.back().m_width = m_left + m_width - m_columns.back().m_left;
}

void MyGridBase::paint(MyGraphics& g) {
    g.setTextHeight(m_textHeight);
    if (m_height) g.drawRectangle(0, 0, m_width, m_height, m_background);
    if (m_isList)
        paintList(g);
    else
        paintDetail(g);
}

void MyGridBase::paintDetail(MyGraphics& g) {
    if (std::exchange(m_needsAutoSize, false)) autoSize(g, columnCount());
    g.drawRectangle(m_left, m_top, m_width, m_headerHeight, m_header);
    paintTitles(g);

    int right = m_left;
    for (int col = m_firstColumn; col < columnCount(); ++col)
        if (m_columns[col].m_visible) right += m_columns[col].m_width;
    int y = m_top + m_headerHeight;
    for (int row = m_topRow; row < m_rowCount; ++row, y += m_rowHeight) {
        paintRow(g, row, y);
        g.drawLine(m_left, y, right, y);
    }

    int x = m_left;
    for (int col = m_firstColumn; col < columnCount(); ++col) {
        if (!m_columns[col].m_visible) continue;
        g.drawLine(x, m_top, x, y);
        x += m_columns[col].m_width;
    }
    g.drawLine(x, m_top, x, y);
    g.drawLine(m_left, y, x, y);
    g.drawLine(m_left, m_top, x, m_top);
    m_bottom = y;
}

void MyGridBase::paintTitles(MyGraphics& g) {
    int const baseline = m_top + (m_headerHeight + m_textHeight) / 2 - 1;
    int left = m_left;
    for (int col = m_firstColumn; col < columnCount(); ++col) {
        MyGridCol& column = m_columns[col];
        if (!column.m_visible) continue;
        column.m_left = left;
        int x = left + startOf(column, g.getTextWidth(column.m_title)) + (column.m_indented ? m_indent : 0);
        if (col == m_sortColumn) {
            g.drawTr(x + ARROW, baseline - 2 * ARROW, ARROW, m_sortUp);
            x += 2 * ARROW;
        }
        g.drawText(x, baseline, column.m_title);
        left += column.m_width;
    }
}

void MyGridBase::paintRow(MyGraphics& g, int row, int y) const {
    if (row == m_row ? m_isActive : isRowSelected(row))
        g.drawRectangle(m_left, y, m_width, m_rowHeight, m_highlight);
    else if (row != m_row && m_alternateRows)
        g.drawRectangle(m_left, y, m_width, m_rowHeight, row % 2 ? m_oddRows : m_evenRows);

    int x = m_left;
    for (int col = m_firstColumn; col < columnCount() && x <= m_left + m_width; ++col) {
        MyGridCol const& column = m_columns[col];
        if (!column.m_visible) continue;
        std::wstring const text = getData(row, col);
        int const start =
            startOf(column, g.getTextWidth(text)) + (column.m_indented ? getCellIndent(row, col) : 0);
        g.drawText(x + start, y, column.m_width - start, m_rowHeight, text, CENTRED);
        x += column.m_width;
    }
}

// The texts one after the other, as many in a line as fit.
void MyGridBase::paintList(MyGraphics& g) {
    if (m_columns.empty()) return;
    autoSize(g, 1);
    int const inLine = std::max(m_width / std::max(m_columns[0].m_width, 1), 1), width = m_width / inLine;
    int x = m_left, y = m_top, col = 0;
    for (int row = m_topRow; row < m_rowCount; ++row) {
        g.drawText(x, y, getData(row, col));
        x += width;
        if (++col < columnCount()) continue;
        col = 0;
        x = m_left;
        y += m_rowHeight;
    }
}

} // namespace mylb
