#include "paint/grid/grid.h"
#include "paint/surface/qtgraphics.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <QFile>
#include <QPainter>
#include <QTemporaryDir>

namespace {

class Table : public mylb::MyGridBase {
public:
    Table() {
        m_columns.resize(2);
        m_columns[0].m_title = L"Name";
        m_columns[1].m_title = L"<b>";
        redraw();
    }
    std::wstring getData(int row, int col) const override {
        return col ? std::to_wstring(row) : L"\u00e9 & " + std::to_wstring(row);
    }
    void redraw() override { m_rowCount = 6; }
    void onCellClick(int row, int col, bool wasCurrent) override {
        clicked = std::to_wstring(row) + L"," + std::to_wstring(col) + (wasCurrent ? L" again" : L"");
    }
    void onHeaderClick(int col, bool, bool) override { clicked = L"header " + std::to_wstring(col); }

    std::wstring clicked;
};

} // namespace

TEST_CASE("a table is painted, clicked and scrolled") {
    QImage picture(300, 100, QImage::Format_RGB32);
    QPainter painter(&picture);
    MyQTGraphics surface(&painter);
    Table table;
    table.setSize(300, 100);
    table.paint(surface);
    CHECK(table.m_bottom == 40 + 6 * 20);
    CHECK(table.m_columns[1].m_left + table.m_columns[1].m_width == 300);

    int const second = table.m_columns[1].m_left + 5;
    table.onClickUp(second, 65, true);
    CHECK(table.clicked == L"1,1");
    table.onClickUp(5, 65, true);
    CHECK(table.clicked == L"1,0 again");
    table.onClickUp(second, 10, true);
    CHECK(table.clicked == L"header 1");

    Table linked;
    table.m_linkedGrids = {&linked};
    int const width = table.m_columns[0].m_width;
    for (auto const& [released, expected] : {std::pair(80, width - 20), {101, width - 20}, {500, 270}}) {
        table.onClickDown(100, 10, true);
        table.onClickUp(released, 10, true); // at 101: a click
        CHECK(table.m_columns[0].m_width == expected);
        CHECK(table.m_columns[1].m_left + table.m_columns[1].m_width == 300);
    }
    CHECK(table.m_isActive);
    CHECK_FALSE(linked.m_isActive);

    CHECK(table.goLast(true));
    CHECK(table.m_topRow == 1);
    CHECK_FALSE(table.goNext(true));
    CHECK(table.goFirst(true));
    CHECK(table.m_topRow == 0);
    CHECK_FALSE(table.goPrev(true));
    table.m_isList = true;
    table.paint(surface);
    surface.bind(nullptr);
}

TEST_CASE("a table is written as text or as a page") {
    QTemporaryDir const folder;
    auto const written = [&](char const* name) {
        QString const path = folder.filePath(name);
        REQUIRE(Table().exportToFile(path.toStdWString(), L";"));
        QFile file(path);
        REQUIRE(file.open(QFile::ReadOnly));
        return file.readAll();
    };
    CHECK(written("a.csv").startsWith("Name;<b>;\n\xc3\xa9 & 0;0;\n"));
    QByteArray const page = written("a.HTM");
    CHECK(page.contains("<th>&lt;b&gt;;</th>"));
    CHECK(page.contains("<td>\xc3\xa9 &amp; 5;</td><td>5;</td></tr>"));
    CHECK_FALSE(Table().exportToFile(L"/nowhere/a.csv", L";"));
}
