#include "games/sokoban/sokoban.h"
#include "app/dialogs/sokobaneditor.h"
#include "app/dialogs/sokobanmanager.h"
#include "app/reading/readingwindow.h"
#include "app/testwindow.h"
#include "base/files.h"
#include "base/messages.h"
#include "core/play/store.h"
#include "wide.h"

#include <QLineEdit>
#include <QMessageBox>
#include <QPlainTextEdit>
#include <QTableView>
#include <QTimer>
#include <doctest/doctest.h>

namespace {

struct Manager : TestWindow, GameStore {
    Manager() {
        GameStore::use(this);
        base.setGame(&game);
        game.onCommand(msg_SOKOBAN_LEVEL_MNG, nullptr);
        QObject::connect(&answerer, &QTimer::timeout, [this] {
            auto* const box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
            if (!box) return;
            said = box->text().toStdWString();
            box->buttons().front()->click();
        });
        answerer.start(0);
    }
    ~Manager() override { GameStore::use(nullptr); }

    bool saveSokobanLevel(SokobanGroup&) override { return stores; }
    bool deleteSokobanSet(int) override { return stores; }

    MySokobanManager& manager() { return window->windows().get<MySokobanManager>(); }
    QTableView& table() { return *manager().findChild<QTableView*>(); }

    // These return what a message box said.
    std::wstring press(char const* tip) {
        for (QToolButton* const button : manager().findChildren<QToolButton*>())
            if (button->toolTip() == tip) button->click();
        return std::exchange(said, {});
    }
    std::wstring addFile(std::wstring const& text) {
        std::wstring const path = home.filePath("levels.txt").toStdWString();
        REQUIRE(mylb::saveText(path, text) == L"");
        manager().addFile(path);
        return std::exchange(said, {});
    }
    std::wstring name(char const* name) {
        auto* const editor = manager().findChild<SokobanLevelEditor*>();
        REQUIRE(editor->isVisible());
        editor->findChild<QLineEdit*>()->setText(name);
        editor->accept();
        return std::exchange(said, {});
    }

    Sokoban& game = Sokoban::me();
    bool stores = true;
    QTimer answerer;
    std::wstring said;
};

} // namespace

TEST_CASE_FIXTURE(Manager, "a person's own set is added, looked at, played, renamed and deleted") {
    CHECK(manager().isVisible());
    CHECK(press("Edit level").ends_with(L"cannot be updated"));
    CHECK(press("Delete level").ends_with(L"cannot be deleted"));
    CHECK(addFile(L"no levels") == L"Invalid file");
    CHECK(addFile(L"5#|#@$.#|5#\n").ends_with(L"Level 1: " + mylb::getText(L"sokoban_odd_sign")));

    CHECK(addFile(L"@website=file:///bin/sh\n#@ $.#\n") == L"");
    CHECK(name("") == L"Enter Name");
    CHECK(name("ab") == L"Name too short");
    stores = false;
    CHECK(name("Mine") != L"");
    CHECK(game.sets().count() == 5);
    stores = true;
    CHECK(name("Mine") == L"");
    CHECK(table().currentIndex().data().toString() == "Mine");
    CHECK(press("Open web page") == L"Web Page missing");
    press("Level");
    CHECK(window->windows().get<MyTextViewer>().findChild<QPlainTextEdit*>()->toPlainText() == "#@ $.#\n\n");

    press("Select");
    CHECK_FALSE(manager().isVisible());
    click(L"d1");
    CHECK(game.m_isEnded);

    manager().start();
    press("Edit level");
    CHECK(name("Ours") == L"");
    CHECK(table().currentIndex().data().toString() == "Ours");
    CHECK(press("Delete level") == L"Delete ?");
    CHECK(table().model()->rowCount() == 5);
    CHECK_FALSE(game.m_isEnded);
}
