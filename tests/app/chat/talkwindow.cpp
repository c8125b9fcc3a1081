#include "app/chat/talkwindow.h"
#include "app/chat/chatting.h"
#include "app/chat/quotelabel.h"
#include "app/reading/webbrowser.h"
#include "core/play/netclient.h"
#include "store/quotes.h"

#include <QTextBrowser>

namespace {

struct Talking : Chatting {
    Talking() { choose("&Talk"); }

    MyTalk& chat() { return window->windows().get<MyTalk>(); }
    QString shown() { return chat().findChild<QTextBrowser*>()->toPlainText(); }
    void enter(QString const& line) {
        auto& input = *chat().findChild<MyLineEdit*>();
        input.setText(line);
        type(input, Qt::Key_Return);
    }
    void waitForText(QString const& text) {
        waitFor([&] { return shown().contains(text); });
    }

    // None of these may touch the game now.
    void expectAllRefused(QString const& reason) {
        for (char const* const line : {"why", "advise", "level 1", "Make it harder", "players both",
                                       "search mtdf", "fen 4k3/8/8/8/8/8/8/4K2R w", ".reset db", ".book",
                                       ".select 0:1:0:0:8:8:3:10:0:_:", ".asearch 0:1:0:0:8:8:3:10:0:_:"})
            expect(line, reason);
        CHECK(!say("d2d4").contains("Played"));
        for (char const* const line :
             {"Whose turn is it?", "What can I play?", "Who is winning?", "goal", "players"})
            CHECK(!say(line).contains("didn't understand"));
    }
};

struct OtherPeoplesGame : MyNetClient {
    OtherPeoplesGame() { m_pNetClient = this; }
    ~OtherPeoplesGame() override { m_pNetClient = nullptr; }
    bool isOwnTurn() const override { return false; }
    void doMove(XMoveH const&) override {}
    int getMoveNumber() const override { return 1; }
    std::wstring getPlayersName(STONE) const override { return L"Guest"; }
    bool mayLeave() const override { return false; }
    void leave() override {}
};

} // namespace

TEST_CASE_FIXTURE(Talking, "a game is played by typing, and the bot has a line for its end") {
    choose("&Talk");
    CHECK(shown().count("Hello") == 1);
    base.m_speechOn = true;
    for (char const* const line :
         {"level 1", "fen 4k3/8/8/8/8/8/R7/1R2K3 w", "players first", "<b>(br)", "Ra7"})
        enter(line);
    CHECK(shown().contains("You: <b>(br)"));
    waitForText("I played");
    expect("Who is winning?", "White (you)");
    enter("What should I play?");
    waitForText("I would play");

    int const entries = shown().count("Nuvik: ");
    engine.m_animate = true; // the end comes when the piece has arrived
    enter("b1-b8");
    waitFor([&] { return base.m_mode == mode_GAME_OVER; });
    CHECK(shown().count("Nuvik: ") == entries + 2);
    CHECK(!shown().contains("Game is over."));
    expect("How many games have I won?", "partner: 1");
    expect("e1e2", "over");
    waitFor([&] {
        std::lock_guard const lock(speech->mutex);
        return !speech->said.filter("I would play").isEmpty();
    });

    base.setGameForCode(game_SHOGI);
    CHECK(shown().section("Nuvik: ", -1).contains("Shogi"));
    emit chat().findChild<QTextBrowser*>()->anchorClicked(QUrl("Stack%204"));
    CHECK(window->windows().get<MyWebBrowser>().windowTitle() == "Stack 4");
}

TEST_CASE_FIXTURE(Chatting, "\"undo\" takes back a restart, and nobody is welcomed to the old game") {
    for (char const* const line : {"othello", "chess", "e2e4", "restart"}) say(line);
    QString const answer = say("undo");
    CHECK(answer.contains("old game is back"));
    CHECK(!answer.contains("Chess"));
    CHECK(engine.m_moveNumber == 1);
}

TEST_CASE_FIXTURE(Talking, "a search that was asked for runs beside the window, and its answer follows") {
    enter(".asearch 0:1:0:0:8:8:3:0:0:_:f2-f3,e7-e5,g2-g4");
    waitForText(":d8-h4");
    CHECK(engine.m_moveNumber == 3);
}

TEST_CASE_FIXTURE(Talking, "what is off in the window is off here") {
    say("e2e4");
    SUBCASE("while the computer thinks") {
        say("advise");        // its answer can't arrive before the event loop runs
        if (!engine.m_busy) { // from the book
            engine.m_bookAllowed = false;
            say("advise");
        }
        REQUIRE(engine.m_busy);
        expectAllRefused("thinking");
        for (char const* const line : {"menu", "save", "prev"}) expect(line, "thinking");
        expect("undo", "without a move");
    }
    SUBCASE("in set-up") {
        base.m_pBoard->setSetupMode(setup_EDITING);
        expectAllRefused("set up");
        expect("done", "OK");
    }
    SUBCASE("on the chess server") {
        OtherPeoplesGame const server;
        base.setMode(mode_OBSERVE);
        expectAllRefused("chess server");
        for (char const* const line : {"shogi", "restart", "undo", "What should I do?",
                                       "What does he threaten?", "Is my pawn in danger?", "Who is winning?"})
            expect(line, "chess server");
        CHECK(engine.m_moveNumber == 1);
    }
}

TEST_CASE_FIXTURE(Chatting, "after twenty idle seconds a saying stands in the status bar, as written") {
    CHECK(mylb::MyQuote::size() == 80);
    {
        nuvik::OpenDB const database;
        g_XDB.action("update tblQuotes set author = '<i>'");
    }
    QuoteLabel label(nullptr);
    for (int second = 0; second < 20; ++second) {
        CHECK(label.text().isEmpty());
        label.onIdleSecond(*base.m_pGame);
    }
    CHECK(label.text().contains("&lt;i&gt;"));
}
