#include "app/evaluation/evaluation.h"
#include "app/evaluation/weightseditor.h"
#include "app/evaluation/weightsfile.h"
#include "store/lifecycle.h"
#include "store/sqllite.h"

#include <QClipboard>
#include <QHeaderView>
#include <QMenu>
#include <QScrollBar>

namespace {

struct Editing : Evaluating {
    std::string shown(int row, int col) {
        return table.model()->index(row, col).data().toString().toStdString();
    }
    QPoint middle(int row, int col) { return table.visualRect(table.model()->index(row, col)).center(); }
    void enter(int row, int col, char const* value) {
        toEnter = value;
        clickAt(*table.viewport(), middle(row, col));
    }
    bool chooseForColumn(int col, char const* title) {
        emit table.customContextMenuRequested(middle(0, col));
        QWidget* const menu = QApplication::activePopupWidget();
        if (!menu) return false;
        for (QAction* const action : menu->actions())
            if (action->text() == title) action->trigger();
        return menu->close();
    }

    BaseGame& game = begin(L"Chad"); // four weights
    MyEVGridDialog& editor = open<MyEVGridDialog>("&Evaluation Attributes");
    QTableView& table = *editor.findChild<QTableView*>();
};

} // namespace

TEST_CASE_FIXTURE(Editing, "weights are edited, swapped, copied, stored and reset") {
    std::string const usual = shown(0, 1);
    pressTool(editor, "Load from DB");
    CHECK(takeTold() == "No weights are stored for this game");
    enter(0, 1, "12.5");
    CHECK(*game.m_vecEAttributes[0].used == 12.5);
    enter(0, 1, "");
    enter(0, 3, "none");
    CHECK(shown(0, 3) == "0");
    CHECK(*game.m_vecEAttributes[0].used == 12.5);

    pressTool(editor, "Save to DB");
    pressTool(editor, "Swap");
    CHECK(shown(0, 1) == usual);
    CHECK(shown(0, 2) == "12.5");
    CHECK_FALSE(chooseForColumn(0, "Set to 0"));
    chooseForColumn(2, "Set to 0");
    chooseForColumn(2, "Copy");
    CHECK(QApplication::clipboard()->text() == "0\n0\n0\n0\n");
    chooseForColumn(2, "Set to default");
    CHECK(shown(0, 2) == usual);
    pressTool(editor, "Load from DB");
    CHECK(shown(0, 1) == "12.5");
    pressTool(editor, "Default values");
    CHECK(shown(0, 1) == usual);
    CHECK(takeTold() == "");
}

TEST_CASE_FIXTURE(Editing, "a locked database is told of") {
    mylb::SQLLite other;
    REQUIRE(other.connectToFile(nuvik::getPathToDB(), mylb::role_WRITE));
    REQUIRE(other.action("begin exclusive"));
    pressTool(editor, "Save to DB");
    CHECK(takeTold() == "The weights can't be saved in the database");
    pressTool(editor, "Load from DB");
    CHECK(takeTold() == "The database can't be read: database is locked");
    game.m_useMoveStatistics = true;
    choose("Candidate Moves");
    CHECK(takeTold() == "The database can't be read: database is locked");
}

TEST_CASE_FIXTURE(Editing, "only the values that a file has are taken") {
    using namespace std::string_literals;
    struct {
        std::string file;
        wchar_t const* values;
    } const cases[] = {
        {"1,0.5,250,1e+06,", L"1,0.5,250,1e+06,"},
        {"1,-2,", L"1,-2,7,7,"},
        {"1,2,3,4,5,6,", L"1,2,3,4,"},
        {"\xEF\xBB\xBF"
         "1, 2,,nan\r\n5",
         L"1,2,7,7,"},
        {std::string(300, '0') + "1,1e308", L"1,1e+308,7,7,"},
        {"", nullptr},
        {"weights,", nullptr},
        {"\x89PNG\0,5,"s, nullptr},
    };
    QString const path = home.filePath("weights");
    for (auto const& c : cases) {
        CAPTURE(c.file);
        QFile file(path);
        REQUIRE(file.open(QFile::WriteOnly));
        file.write(QByteArray::fromStdString(c.file));
        file.close();
        game.setEATo(3, 7);
        editor.loadSet(3, path);
        CHECK(nuvik::weightsToString(game, 3, L',') == (c.values ? c.values : L"7,7,7,7,"));
        CHECK(takeTold().empty() == bool(c.values));
    }
    editor.saveSet(3, path);
    CHECK(contents(path) == "7,7,7,7,");
    editor.saveSet(3, "/no such folder/weights");
    CHECK(takeTold().starts_with("The file can't be written"));
    editor.loadSet(3, "/no such folder/weights");
    CHECK(takeTold().starts_with("The file can't be read"));
}

TEST_CASE_FIXTURE(Editing, "the editor follows the game, cuts no name and keeps its place") {
    editor.close();
    CHECK(env.onCommand(L".EV", {}));
    CHECK(editor.isVisible());
    begin(L"Chess");
    CHECK(table.model()->rowCount() == 0);

    BaseGame const& towers = begin(L"Russian Towers");
    int const last = table.model()->rowCount() - 1;
    REQUIRE(last == 69);
    for (EAttribute const& weight : towers.m_vecEAttributes)
        CHECK(table.fontMetrics().horizontalAdvance(QString::fromStdWString(weight.name)) <
              table.columnWidth(0));
    table.scrollToBottom();
    int const place = table.verticalScrollBar()->value();
    enter(last, 1, "3");
    CHECK(towers.m_vecEAttributes[last].values[0] == 3);
    CHECK(table.verticalScrollBar()->value() == place);
}
