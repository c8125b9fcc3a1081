#pragma once
#include "paint/grid/grid.h"

namespace mylb {

// A table of a text page, filled cell by cell.
class MyGTextGrid : public MyGridBase {
public:
    explicit MyGTextGrid(int textHeight) {
        m_textHeight = textHeight;
        m_rowHeight = m_headerHeight = textHeight * 7 / 4;
    }

    void addCol(std::wstring const& title);
    void addRow();
    void addData(std::wstring const& text); // a cell behind the last column is dropped
    void setColors(BaseRGB text);           // shades of the text's colour
    int paintedHeight() const { return m_headerHeight + m_rowCount * m_rowHeight; }

    std::wstring getData(int row, int col) const override;
    void redraw() override { m_rowCount = int(m_rows.size()); }

    GridAlign m_align = align_LEFT; // of the next column

private:
    std::vector<std::vector<std::wstring>> m_rows;
};

} // namespace mylb
