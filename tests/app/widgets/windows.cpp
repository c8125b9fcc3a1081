// What the windows beside the main one are made of.
#include "app/testwindow.h"
#include "wide.h"

#include "app/input.h"
#include "app/widgets/gridmodel.h"
#include "app/widgets/gridwidget.h"
#include "app/widgets/lineedit.h"
#include "app/widgets/sidewindow.h"
#include "base/style.h"

#include <QInputDialog>

#include <doctest/doctest.h>

namespace {

struct Listener : SideWindow {
    explicit Listener(Windows& windows)
        : SideWindow(windows.mainWindow(), "listener") {}
    void onNewGame() override { heard += 'g'; }
    void onMove() override { heard += 'm'; }
    void onComputer(bool busy) override { heard += busy ? '(' : ')'; }
    using SideWindow::m_theme;

    std::string heard;
};

struct Squares : mylb::MyGridBase {
    Squares() { m_columns = {{L"n", L"a number"}, {L"square", L""}}; }
    std::wstring getData(int row, int col) const override { return std::to_wstring(col ? row * row : row); }
    void redraw() override { m_rowCount = count; }
    QVariant getCellBackground(int row, int) const override { return row ? QVariant() : QColor(Qt::red); }
    void onCellLeftDoubleClick(int row, int) override { clicked = row; }

    int count = 4, clicked = -1;
};

} // namespace

TEST_CASE_FIXTURE(TestWindow,
                  "a window is made once and hears of the game, but not while the computer thinks") {
    Windows& windows = window->windows();
    CHECK_FALSE(windows.find<Listener>());
    Listener& listener = windows.get<Listener>();
    CHECK(&windows.get<Listener>() == &listener);

    base.setGame(base.getGameForName(L"Breakthrough"));
    settle();
    CHECK(listener.heard.ends_with("gm"));

    listener.heard.clear();
    window->onComputer(base.m_engine.m_busy = true);
    window->refresh();
    window->onComputer(base.m_engine.m_busy = false);
    CHECK(listener.heard == "m()m");
}

TEST_CASE_FIXTURE(TestWindow,
                  "a window comes back with its place, size and colours, unless its screen is gone") {
    QString const path = home.filePath("main.ini");
    QSettings mainSettings(path, QSettings::IniFormat);
    QSize const size(333, 222);
    for (auto const& [place, isKept] : {std::pair{QPoint(40, 50), true}, {QPoint(30000, 50), false}}) {
        Windows before(nullptr, path), after(nullptr, path);
        Listener& old = before.get<Listener>();
        old.show();
        old.move(place);
        old.resize(size);
        old.m_theme.setIndex(3);
        QSettings usual;
        before.writeSettings(mainSettings, usual);

        Listener const& again = after.get<Listener>();
        CHECK((again.pos() == place) == isKept);
        CHECK((again.size() == size) == isKept);
        CHECK(again.m_theme.getIndex() == 3);
    }
}

TEST_CASE("the first theme is dark at night, and a chosen one stays as it is") {
    loadStylesFromResource();
    MyThemeManager plain, chosen;
    chosen.switchTheme();
    QColor const red = chosen.getGridBackground();
    selectStyle(g_night.id);
    CHECK(plain.getGridBackground().lightness() < plain.getGridForeground().lightness());
    CHECK(chosen.getGridBackground() == red);
    selectStyle(g_desert.id);
    CHECK(plain.getGridBackground() == QColor(Qt::white));
}

TEST_CASE("a model shows the grid as it was at its last refresh, in the theme's colours") {
    Squares grid;
    MyGridModel model(&grid);
    CHECK(model.rowCount() == 0);
    model.refresh();
    CHECK(model.rowCount() == 4);
    CHECK(model.index(3, 1).data() == "9");
    CHECK(model.index(3, 1).data(Qt::BackgroundRole) == QColor(Qt::white));
    CHECK(model.headerData(1, Qt::Horizontal, Qt::DisplayRole) == "square");
    CHECK(model.headerData(0, Qt::Horizontal, Qt::ToolTipRole) == "a number");
    CHECK_FALSE(model.headerData(35, Qt::Horizontal, Qt::ToolTipRole).isValid());
    CHECK_FALSE(model.headerData(0, Qt::Vertical, Qt::DisplayRole).isValid());

    MyThemeManager theme;
    theme.setIndex(3);
    model.m_pTheme = &theme;
    CHECK(model.index(0, 0).data(Qt::BackgroundRole) == QColor(Qt::red));
    CHECK(model.index(1, 0).data(Qt::BackgroundRole) == theme.getGridBackground());
    CHECK(model.index(1, 0).data(Qt::ForegroundRole) == theme.getGridForeground());
}

TEST_CASE("a double click reaches the grid only on one of its rows") {
    Squares grid;
    grid.redraw();
    GridWidget widget(grid);
    widget.resize(200, 300);
    widget.grab();
    for (auto const& [y, row] : {std::pair{10, -1}, {290, -1}, {grid.m_headerHeight + 25, 1}}) {
        QMouseEvent click(QEvent::MouseButtonDblClick, QPointF(20, y), Qt::LeftButton, Qt::LeftButton, {});
        QApplication::sendEvent(&widget, &click);
        CHECK(grid.clicked == row);
    }
}

TEST_CASE("a line brings back the last ten that were entered") {
    struct Host : MyLineEditContainer {
        void onKey(int key) override { last = key; }
        int last = 0;
    } host;
    MyLineEdit line(&host);
    auto const press = [&](Qt::Key key, int times = 1) {
        while (times--) sendKey(line, key);
        return line.text().toStdString();
    };
    press(Qt::Key_Up);
    CHECK(host.last == 0);
    CHECK(line.getLastItem() == L"");

    for (int i = 1; i <= 11; ++i) {
        line.setText(QString(" %1 ").arg(i));
        press(Qt::Key_Enter);
    }
    CHECK(host.last == Qt::Key_Return);
    CHECK(line.getLastItem() == L"11");
    CHECK(press(Qt::Key_Up) == "11");
    CHECK(press(Qt::Key_Down) == "11");
    CHECK(press(Qt::Key_Up, 20) == "2");
    CHECK(press(Qt::Key_Down) == "3");

    line.showHistory();
    line.findChild<QInputDialog*>()->accept();
    CHECK(line.text() == "2");
}
