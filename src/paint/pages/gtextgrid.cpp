#include "paint/pages/gtextgrid.h"

namespace mylb {

// Blanks keep the texts off the lines.
static std::wstring padded(std::wstring const& text) { return L' ' + text + L' '; }

void MyGTextGrid::addCol(std::wstring const& title) {
    MyGridCol& column = m_columns.emplace_back();
    column.m_title = padded(title);
    column.m_align = m_align;
}

void MyGTextGrid::addRow() {
    if (m_rows.empty() || !m_rows.back().empty()) m_rows.emplace_back(); // the row of the titles is none
    redraw();
}

void MyGTextGrid::addData(std::wstring const& text) {
    if (m_rows.empty()) addRow();
    if (int(m_rows.back().size()) < columnCount()) m_rows.back().push_back(padded(text));
}

void MyGTextGrid::setColors(BaseRGB text) {
    m_header = {};
    m_header.setRGBa(text.red, text.green, text.blue, 0.12);
}

std::wstring MyGTextGrid::getData(int row, int col) const {
    if (row < 0 || row >= int(m_rows.size()) || col < 0 || col >= int(m_rows[row].size())) return {};
    return m_rows[row][col];
}

} // namespace mylb
