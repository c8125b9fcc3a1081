// What the mouse does in a table, its selected rows, and its export.
#include "base/files.h"
#include "base/text.h"
#include "paint/grid/grid.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace mylb {

int MyGridBase::getColForX(int x) const {
    int found = 0;
    for (int col = m_firstColumn; col < columnCount(); ++col) {
        if (!m_columns[col].m_visible) continue;
        if (m_columns[col].m_left > x) break;
        found = col;
    }
    return found;
}

int MyGridBase::getRowForY(int y) const {
    int const below = y - m_top - m_headerHeight;
    return below < 0 ? -1 : below / m_rowHeight + m_topRow;
}

bool MyGridBase::setActive(bool active) {
    if (canActivate(active)) {
        m_isActive = active;
        redraw();
    }
    return m_isActive;
}

void MyGridBase::onClickDown(int x, int y, bool leftButton) {
    setActive(true);
    for (MyGridBase* grid : m_linkedGrids) grid->setActive(false);
    m_pressX = x;
    m_dragColumn = -1;
    if (!leftButton || !m_resizable || getRowForY(y) >= 0) return;
    auto const isPressed = [x](MyGridCol const& column) {
        return column.m_visible && !column.m_fixed && column.m_left < x && x < column.m_left + column.m_width;
    };
    auto const pressed = std::find_if(m_columns.begin() + m_firstColumn, m_columns.end(), isPressed);
    if (pressed != m_columns.end()) m_dragColumn = int(pressed - m_columns.begin());
}

// Another column takes or gives the difference: the last but one, or the one before it.
void MyGridBase::resizeColumn(int col, int narrower) {
    constexpr int NARROWEST = 30;
    MyGridCol &column = m_columns[col], *other = &m_columns.back();
    for (int i = columnCount() - 2; i >= 0 && other == &m_columns.back(); --i)
        if (i != col && m_columns[i].m_visible && !m_columns[i].m_fixed) other = &m_columns[i];
    if (other == &column) return;
    narrower = std::min(narrower, std::max(column.m_width - NARROWEST, 0));
    narrower = std::max(narrower, std::min(NARROWEST - other->m_width, 0));
    column.m_width -= narrower;
    other->m_width += narrower;
    placeColumns();
}

void MyGridBase::onClickUp(int x, int y, bool leftButton) {
    constexpr int CLICK = 3; // a hand moves that far in a click
    int const dragged = std::exchange(m_dragColumn, -1);
    if (dragged >= 0 && std::abs(m_pressX - x) > CLICK) {
        resizeColumn(dragged, m_pressX - x);
        unselectRows();
        return redraw();
    }
    int const row = getRowForY(y);
    m_col = getColForX(x);
    if (row < 0)
        onHeaderClick(m_col, false, leftButton);
    else if (row >= m_rowCount || !leftButton)
        return;
    else
        onCellClick(row, m_col, row == std::exchange(m_row, row));
    redraw();
}

void MyGridBase::onDoubleClick(int x, int y, bool leftButton) {
    int const row = getRowForY(y), col = getColForX(x);
    if (row < 0)
        onHeaderClick(col, true, leftButton);
    else if (row < m_rowCount)
        leftButton ? onCellLeftDoubleClick(row, col) : onCellRightDoubleClick(row, col);
}

void MyGridBase::onMouseWheel(int delta) {
    if (!delta) return;
    int const before = m_topRow;
    m_topRow = std::clamp(m_topRow + (delta < 0 ? -1 : 1), 0, std::max(m_rowCount - 1, 0));
    if (before || m_topRow) redraw();
}

bool MyGridBase::setRow(int row, bool redraw) {
    if (row < 0 || row >= m_rowCount || !canSetRow(row, m_row)) return false;
    m_row = row;
    int const visible = m_height / m_rowHeight;
    if (row < m_topRow) m_topRow = row;
    if (visible > 0 && row - m_topRow >= visible) m_topRow = row - visible + 1;
    if (redraw) this->redraw();
    return true;
}

void MyGridBase::select(int row, bool on) {
    if (on != isRowSelected(row)) {
        m_selectedCount += on ? 1 : -1;
        on ? selectRow(row) : unselectRow(row);
    }
    redraw();
}

void MyGridBase::changeSelection(int row) {
    if (!m_multiSelection) {
        m_anchorRow = -1;
        unselectRows();
    } else if (!isRowSelected(row)) {
        ++m_selectedCount;
        selectRow(row);
    } else if (row != m_anchorRow) {
        --m_selectedCount;
        unselectRow(row);
    }
}

void MyGridBase::unselectRows() {
    m_selectedCount = 0;
    for (int row = 0; row < m_rowCount; ++row) unselectRow(row);
    onSelectionCleared();
}

bool MyGridBase::exportToFile(std::wstring const& path, std::wstring const& separator) const {
    std::wstring const end = lowerCase(path);
    bool const html = end.ends_with(L".htm") || end.ends_with(L".html");

    std::wstring out;
    auto const line = [&](wchar_t const* tag, auto const& textOf) {
        if (html) out += L"<tr>\n";
        for (int col = 0; col < columnCount(); ++col) {
            QString const text = QString::fromStdWString(textOf(col) + separator);
            out += html ? L'<' + (std::wstring(tag) + L'>') + text.toHtmlEscaped().toStdWString() + L"</" +
                              tag + L'>'
                        : text.toStdWString();
        }
        out += html ? L"</tr>\n" : L"\n";
    };
    if (html) out += L"<html>\n<meta charset=\"utf-8\">\n<table border=\"1\">\n";
    line(L"th", [&](int col) { return m_columns[col].m_title; });
    for (int row = 0; row < m_rowCount; ++row) line(L"td", [&](int col) { return getData(row, col); });
    if (html) out += L"</table>\n</html>\n";
    return saveText(path, out).empty();
}

} // namespace mylb
