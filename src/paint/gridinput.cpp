// What the mouse does in a table, its selected rows, and its export.
#include "base/files.h"
#include "base/text.h"
#include "paint/grid.h"

#include <algorithm>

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

void MyGridBase::onClickUp(int x, int y, bool leftButton) {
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
