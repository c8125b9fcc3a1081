// The person adds, chooses, changes and deletes an engine.
#include "app/dialogs/dialogs.h"
#include "scriptedengine.h"
#include "wide.h"

#include "app/engines/enginedialog.h"
#include "app/engines/enginemanager.h"
#include "app/reading/readingwindow.h"
#include "app/sound/speech.h"
#include "engines/catalogue.h"
#include "store/engines.h"
#include "store/lifecycle.h"

#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QPlainTextEdit>
#include <QTableView>
#include <QTimer>

namespace {

struct Engines : Dialogs {
    Engines() {
        nuvik::startDatabase(home.filePath("x.db").toStdWString(), 6);
        nuvik::loadEngineCatalogue();
        window->refresh();
    }
    ~Engines() {
        base.onStop();
        base.m_pGame->setExternalEngine(nullptr);
        ExternalEngine::all.clear();
    }

    MyExternalEngine& dialog() { return window->windows().get<MyExternalEngine>(); }
    MyEngineManager& manager() { return window->windows().get<MyEngineManager>(); }
    QComboBox& inPanel() { return *window->findChild<QComboBox*>("engine"); }

    // Why it is refused; empty: it is taken.
    std::string enter(QString const& name, QString const& program, QString const& arguments) {
        dialog().findChild<QLineEdit*>("name")->setText(name);
        dialog().findChild<QLineEdit*>("program")->setText(program);
        dialog().findChild<QLineEdit*>("arguments")->setText(arguments);
        dialog().accept();
        waitFor([&] { return dialog().findChild<QLineEdit*>("name")->isEnabled(); });
        return dialog().isVisible() ? dialog().findChild<QLabel*>("status")->text().toStdString() : "";
    }

    QToolButton& button(int row, QString const& tip) {
        auto& table = *manager().findChild<QTableView*>();
        table.setCurrentIndex(table.model()->index(row, 0));
        auto const buttons = manager().findChildren<QToolButton*>();
        return **std::ranges::find(buttons, tip, &QToolButton::toolTip);
    }

    ScriptedEngine script;
    QString const path = QString::fromStdWString(script.path());
};

constexpr int STOCKFISH = 1, OWN = 5; // rows

} // namespace

TEST_CASE_FIXTURE(Engines, "an engine is added, played, explained, changed and deleted") {
    choose("Add external engine");
    CHECK(enter("", path, "") == "The engine needs a name.");
    CHECK(enter("Stockfish", path, "") == "This game has an engine of that name already.");
    CHECK(enter("Mine", QString::fromStdWString(ExternalEngine::all[0]->m_path), "")
              .starts_with("This game has that program already, as Stockfish. "));
    CHECK(enter("Mine", path + "x", "").starts_with("There is no file "));
    CHECK(enter("Mine", "true", "") == "Mine has ended without an answer.");
    REQUIRE(enter("<b>(br)", path, "e7e5") == "");

    REQUIRE(inPanel().itemText(OWN) == "<b>(br)");
    emit inPanel().activated(OWN);
    base.m_pBoard->m_players[STONE_O].kind = player_COMPUTER;
    move(L"e2", L"e4");
    waitFor([&] { return engine.m_moveNumber == 2; });
    QString const why = nuvik::textOnly(QString::fromStdWString(base.decode(engine.why())));
    CHECK(why.contains("<b>(br) did move"));
    CHECK(why.contains("Score: -1.25\nForecast: (br) <b> {king} [game]\nDepth: 7\nNodes: 4321"));
    base.setMode(mode_PLAY);

    choose("Engine Manager");
    CHECK_FALSE(button(STOCKFISH, "Edit engine").isEnabled());
    CHECK_FALSE(button(STOCKFISH, "Delete engine").isEnabled());
    button(OWN, "About").click();
    waitFor([&] { return window->windows().find<MyTextViewer>(); });
    CHECK(window->windows().get<MyTextViewer>().findChild<QPlainTextEdit*>()->toPlainText() ==
          "A banner\nname <b>Script</b>\n");
    button(OWN, "Edit engine").click();
    REQUIRE(enter("Mine", path, "d7d5 \"two words\"") == "");
    CHECK(inPanel().currentText() == "Mine");

    // As at the next start.
    base.onStop();
    nuvik::loadEngines();
    base.m_pGame->setExternalEngine(ExternalEngine::all.back().get());
    CHECK(base.m_pGame->externalEngine()->m_arguments == L"d7d5 \"two words\"");
    window->refresh();

    QTimer::singleShot(
        0, [] { qobject_cast<QMessageBox*>(QApplication::activeModalWidget())->buttons().front()->click(); });
    button(OWN, "Delete engine").click();
    settle();
    CHECK(inPanel().count() == OWN);
    CHECK(inPanel().currentText() == "Nuvik");
    button(STOCKFISH, "Select").click();
    settle();
    CHECK(inPanel().currentText() == "Stockfish");
}

TEST_CASE_FIXTURE(Engines, "only games with engines show them") {
    CHECK(inPanel().isVisible());
    choose("Engine Manager");
    base.setGameForName(L"Breakthrough");
    settle();
    CHECK_FALSE((inPanel().isVisible() || manager().isVisible() || command("Engine Manager").isVisible()));
    CHECK_FALSE(command("Add external engine").isEnabled());
    base.setGameForCode(game_GO);
    settle();
    CHECK(inPanel().count() == 1);
    base.setGameForCode(game_CHESS);
}
