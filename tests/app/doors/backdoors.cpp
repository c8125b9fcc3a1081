// The windows, questions and menus that need more than a command.
#include "doors.h"

#include "app/dialogs/sokobaneditor.h"
#include "app/evaluation/candidates.h"
#include "app/pickers/promotion.h"
#include "app/server/login.h"
#include "app/server/networkbox.h"
#include "app/server/serverwindow.h"
#include "app/window/movegrid.h"

TEST_CASE_FIXTURE(Doors, "the windows that no menu of a new account leads to open and close too") {
    sokoban::LevelSets sets;
    CHECK(isAnswered([&] { SokobanLevelEditor(sets, window.get()).exec(); }));
    CHECK(isAnswered([&] { env.showCalendar(); }));
    CHECK(isAnswered([&] { env.showLog(); }));
}

TEST_CASE_FIXTURE(Doors, "so do the candidate moves, once a game has been counted") {
    base.m_pGame->m_useMoveStatistics = true;
    for (wchar_t const* const move : {L"f2-f3", L"e7-e5", L"g2-g4", L"d8-h4"})
        base.doMoveFromString(move, notation_AN);
    engine.startNewGame();
    settle();
    CHECK(isAnswered([&] { choose("Candidate Moves"); }));
    CHECK(inspected.contains("EvaluateForm"));
}

TEST_CASE_FIXTURE(Doors, "every item of the move list's menu does something") {
    auto const tables = window->findChildren<QTableView*>();
    QTableView& list = **std::ranges::find_if(
        tables, [](QTableView* table) { return qobject_cast<MoveModel*>(table->model()); });
    auto const inItsMenu = [&](std::function<void(QMenu&)> const& deed) {
        QTimer::singleShot(0, [&] { deed(*qobject_cast<QMenu*>(QApplication::activePopupWidget())); });
        emit list.customContextMenuRequested(list.visualRect(list.model()->index(0, 0)).center());
    };
    beginInMidGame(*base.m_pGame);
    QList<QAction*> items;
    inItsMenu([&](QMenu& popup) {
        items = popup.actions();
        sendKey(popup, Qt::Key_Escape);
    });
    REQUIRE_FALSE(items.isEmpty());
    for (QAction* const item : items) {
        CAPTURE(item->text().toStdString());
        CHECK(isAnswered([&] {
            inItsMenu([&](QMenu& popup) { sendClick(popup, popup.actionGeometry(item).center()); });
        }));
    }
}

TEST_CASE_FIXTURE(Doors, "a question about a promotion plays with each of its buttons, and goes by Escape") {
    struct Case {
        GAME_CODE game;
        wchar_t const *position, *from, *to;
        size_t answers;
    };
    for (Case const& c : {Case{game_CHESS, L"8/7P/8/8/k7/p7/8/K7 w", L"h7", L"h8", 4},
                          Case{game_SHOGI, L"4k4/9/9/1S7/9/9/9/9/4K4 b -", L"b6", L"b7", 2}}) {
        auto const ask = [&]() -> QWidget& {
            QApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
            base.setGameForCode(c.game);
            base.onCommand(msg_YOU_PARTNER);
            REQUIRE(base.m_pGame->fromFEN(c.position));
            settle();
            click(c.from);
            click(c.to);
            if (!window->findChild<PromotionQuestion*>()) click(c.to);
            auto* const question = window->findChild<PromotionQuestion*>();
            REQUIRE((question && question->isVisible()));
            return *question;
        };
        std::set<STONE_TYPE> results;
        for (size_t i = 0; i < c.answers; ++i) {
            ask().findChildren<QPushButton*>().at(int(i))->click();
            CHECK(engine.m_moveNumber == 1);
            results.insert(cell(c.to)->m_type);
        }
        CHECK(results.size() == c.answers);
        QPointer const question(&ask());
        type(*question, Qt::Key_Escape);
        CHECK_FALSE((question && question->isVisible()));
        CHECK(engine.m_moveNumber == 0);
    }
}

TEST_CASE_FIXTURE(Doors, "what is offered on a chess server does something, too") {
    commandsOf(menu("Chess Internet Servers")).first()->trigger();
    auto& lobby = window->windows().get<MyFICSDialog>();
    server.watch(*lobby.findChild<MyFICSClient*>());
    pressButton(*window->findChild<LoginToServer*>(), "Play as a guest");
    server.admitGuest();
    server.expect({"sought"});
    pressButton(lobby, "Seek");
    server.expect({"seek 5 2 unrated", "sought"});
    pressButton(lobby, "Puzzle");
    server.expect({"tell puzzlebot getmate"});
    leaveAll();
    CHECK(inspected.contains("MyFICSDialog"));

    server.beginGame("GuestABCD", "Bob");
    server.board(TestServer::START, 1);
    REQUIRE(base.m_mode == mode_ONLINE);
    knockAt(usualCommands(), [&] {
        window->showNote({}, 0);
        window->setPrompt({});
        window->refresh();
    });
    auto& box = *window->findChild<NetworkBox*>();
    for (char const* const button : {"Resign", "Server window"})
        CHECK(isAnswered([&] { pressButton(box, button); }));
    for (auto const& [button, line] : {std::pair{"Draw", "draw"}, {"Abort", "abort"}}) {
        pressButton(box, button);
        while (server.nextLine() != line) {
        } // past the requests for lists
    }
    server.endGame("Bob resigns", "1-0");
    CHECK(isAnswered([&] { pressButton(box, "Back to my game"); }));
    CHECK(base.m_mode == mode_PLAY);
}
