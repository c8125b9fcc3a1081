#include "online/client.h"

#include "online/lobby.h"
#include "online/table.h"
#include "testserver.h"

using namespace online;

namespace {

// Every script runs whole and byte by byte.
struct Visit {
    Visit() {
        server.watch(client);
        SUBCASE("whole") {}
        SUBCASE("byte by byte") { server.isByteByByte = true; }
        QObject::connect(&client, &MyFICSClient::loginFailed, [this](QString const& why) { told += why; });
        QObject::connect(&client, &MyFICSClient::lost,
                         [this](QString const& reason) { told += "lost " + reason; });
        QObject::connect(&client, &MyFICSClient::said,
                         [this](QStringList const& lines) { console += lines; });
        QObject::connect(&table, &Table::notice, [this](QString const& text) { told += text; });
        QObject::connect(&lobby, &Lobby::notice, [this](QString const& text) { told += text; });
    }
    void enter() {
        client.logInAsGuest(server.host());
        server.admitGuest();
    }
    bool isTold(char const* text) {
        return comesTrue([&] { return !told.isEmpty(); }) && told.takeFirst().contains(text) &&
               told.isEmpty();
    }

    TestServer server;
    QStringList told, console;
    MyFICSClient client;
    Lobby lobby{client};
    Table table{client, lobby};
};

QByteArray observedBoard(char const* numberAndNames) {
    return QByteArray("<12> ") + TestServer::START + ' ' + numberAndNames +
           " 0 5 2 39 39 300 300 1 none (0:00) none 0";
}

} // namespace

TEST_CASE_FIXTURE(Visit, "a login that fails is told and can be tried again") {
    client.logIn(server.host(), "Ann\nquit", "x");
    CHECK(isTold("3 to 17 letters"));

    client.logIn(server.host(), "Ann", "wrong");
    server.askName("Ann");
    server.askPassword("Ann", "wrong");
    server.say("**** Invalid password! ****\n\nlogin: ");
    CHECK(isTold("password is wrong"));
    CHECK(!server.heardMore());

    client.logIn(server.host(), "Ann", "once");
    server.askName("Ann");
    server.askPassword("Ann", "once");
    server.say("password: ");
    CHECK(isTold("needs its password"));
    CHECK(!server.heardMore());

    client.logIn(server.host(), "Root", "");
    server.askName("Root");
    server.say("\nSorry, that name is reserved.  Try again.\nlogin: ");
    CHECK(isTold("reserved"));

    client.logInAsGuest(server.host());
    server.askName("guest");
    server.askReturn("guest");
    server.say("\n*** Sorry guest is already logged in ***\n"); // then another name is tried, once
    server.pickUp();
    server.say("login: ");
    CHECK(server.nextLine().starts_with("Guest"));
    server.say("\n*** Sorry GuestWXYZ is already logged in ***\n");
    CHECK(isTold("already logged in"));

    client.logIn(server.host(), "Ann", "");
    server.pickUp();
    server.say("The server is full.\n");
    server.hangUp();
    CHECK(isTold("The server is full."));

    client.logIn(server.host(), "Nobody", "sesame");
    server.askName("Nobody");
    server.askReturn("Nobody");
    server.beginSession("Nobody(U)");
    CHECK((client.isConnected() && client.isGuest()));

    client.m_patience = std::chrono::milliseconds(20);
    client.logInAsGuest(server.host());
    CHECK(isTold("Cannot connect to server"));
}

TEST_CASE_FIXTURE(Visit, "a server may greet with its prompt alone") {
    client.logInAsGuest(server.host());
    server.askName("guest");
    server.say("\nPress return to enter the FICS as \"guest\":");
    server.expect({""});
    server.say("\nfics% ");
    server.expectSettings();
    CHECK((client.isConnected() && client.isGuest() && client.isMe("Guest")));
}

TEST_CASE_FIXTURE(Visit, "a password goes to the wire and nowhere else") {
    client.logIn(server.host(), "ann", "sesame");
    server.askName("ann");
    server.askPassword("Ann", "sesame");
    server.say("sesame\n"); // an echo
    server.beginSession("Ann");
    CHECK((client.name() == "Ann" && !client.isGuest()));

    server.tell("Eve tells you: password: \npassword: ");
    client.sendTyped("date; PassW sesame barley");
    client.sendTyped("say hi\nresign");
    server.expect({"date; PassW sesame barley", "say hi resign"});
    server.tell("Password changed to \"barley\".");
    CHECK(comesTrue([&] { return console.contains("Password changed to \"***\"."); }));
    CHECK(console.filter(QRegExp("sesame|barley")).isEmpty());
    CHECK(console.contains("> say hi resign"));
}

TEST_CASE_FIXTURE(Visit, "lists fill between other news, and offer only plain chess") {
    enter();
    lobby.seek({5, 2, true, STONE_O});
    server.expect({"seek 5 2 unrated black", "sought"});
    server.say("  0 ++++ GuestABCD 5 2 unrated blitz\nfics% \nEve tells you: hi\nfics% "
               " 37 1927 PlayerB(C)          2  12 rated   suicide                0-9999\n"
               " 14 ++++ GuestWXYZ          15   0 unrated standard   [black]     0-9999 m\n");
    REQUIRE(comesTrue([&] { return lobby.seeks().size() == 2; }));
    CHECK(lobby.isSeeking());
    lobby.play(lobby.seeks()[1].number);
    lobby.unseek();
    server.expect({"play 14", "unseek", "sought"});

    for (int i = 0; i < 2; ++i)
        server.tell("1685^PlayerA            ---- PlayerB(C)         ++++.GuestABCD(U)\n\n"
                    " 3 players displayed (of 3). (*) indicates system administrator.");
    CHECK(lobby.players().size() == 3);

    server.tell(" 15 1500 Ann                5   0 unrated blitz\n\n 1 ad displayed.");
    CHECK((lobby.seeks().size() == 1 && lobby.seeks()[0].number == 15)); // the others have gone
    CHECK(console.filter(QRegExp("Ann  |displayed")).isEmpty());
    client.sendTyped("who");
    server.tell("1685^PlayerA\n\n 1 player displayed (of 1). (*) indicates system administrator.");
    CHECK(!console.filter("PlayerA").isEmpty());
    CHECK(lobby.players().size() == 1);
}

TEST_CASE_FIXTURE(Visit, "a challenge is sent as it was chosen, and answered by its author's name") {
    enter();
    lobby.challenge("Ben", {5, 2, false, STONE_X});
    server.expect({"match Ben 5 2 unrated white"});
    server.tell("Issuing: GuestABCD (++++) [white] Ben (----) unrated blitz 5 2.");
    CHECK(isTold("You have asked Ben"));
    server.tell("Ben declines the match offer.");
    CHECK(isTold("Ben declines"));
    lobby.challenge("Ben", {5, 2, false, STONE_FREE});
    for (char const* const talk : {"Eve shouts: Hello", "--> Eve(C) waves", "Eve(TD)(50): Hello"})
        server.tell(talk);
    server.tell("Player \"Ben\" is involved in another game.");
    CHECK(isTold("another game"));

    server.tell("Challenge: Eve (1500) GuestABCD (++++) unrated atomic 5 0.");
    server.tell("Challenge: Ann (----) GuestABCD (++++) unrated blitz 5 0.");
    server.tell(
        "Challenge: Ben (----) GuestABCD (++++) unrated wild 5 0 Loaded from \n\\   blitz/0 (adjourned).");
    server.tell("Cid updates the match request.\nChallenge: Cid (----) GuestABCD (++++) unrated blitz 1 0.");
    REQUIRE(lobby.challenges().size() == 3);
    CHECK((!lobby.challenges()[0].isResumed && lobby.challenges()[1].isResumed));
    server.tell("Ann, who was challenging you, has joined a match with Eve.");
    CHECK(isTold("Ann"));
    lobby.accept();
    server.expect({"match Ben 5 2 unrated", "accept Ben"});
    server.tell("You have more than one offer to accept.\nUse \"pending\" to see them.");
    CHECK(isTold("more than one offer"));
    server.tell("Cid withdraws the match offer.");
    CHECK(isTold("Cid withdraws"));
    lobby.accept();
    CHECK((lobby.challenges().empty() && !server.heardMore()));
}

TEST_CASE_FIXTURE(Visit, "an offer is answered by its own word") {
    enter();
    server.beginGame("GuestABCD", "Ben");
    server.board(TestServer::START, 9);
    struct {
        char const *offer, *accepts, *declines;
    } const offers[] = {
        {"offers you a draw.", "draw", "decline draw"},
        {"would like to abort the game; type \"abort\" to accept.", "abort", "decline abort"},
        {"would like to adjourn the game; type \"adjourn\" to accept.", "adjourn", "decline adjourn"},
        {"would like to take back 2 half move(s).", "takeback 2", "decline takeback"},
        {"proposes a different number (3) of half-move(s).", "takeback 3", "decline takeback"},
        {"requests to pause the game.", "pause", "decline pause"},
        {"requests to unpause the game.", "unpause", "decline unpause"},
        {"would like to switch sides.\nType \"accept\" to switch sides, or \"decline\" to refuse.", "switch",
         "decline switch"}};
    for (auto const& [offer, accepts, declines] : offers)
        for (int i = 0; i < 2; ++i)
            server.tell(QByteArray("Ben ") + offer), i ? table.accept() : table.decline();
    for (auto const& [offer, accepts, declines] : offers) server.expect({declines, accepts});

    server.tell("Ben offers you a draw.");
    server.tell("Ben would like to take back 1 half move(s).");
    server.tell("Ben withdraws draw request.");
    REQUIRE(table.game()->offers.size() == 1);
    table.move("e2e4");
    CHECK(table.game()->offers.empty());

    table.offerDraw();
    server.expect({"e2e4", "draw"});
    server.tell("Draw request sent.");
    server.tell("Ben declines draw request.");
    CHECK(table.words().mid(1) == QStringList{"Draw request sent.", "Ben declines draw request."});
}

TEST_CASE_FIXTURE(Visit, "the board line tells who sits where and whether the clock runs") {
    enter();
    server.beginGame("GuestABCD", "Ben");
    server.board(TestServer::START, 9);
    CHECK((table.mayMove(STONE_X) && !table.isPaused()));
    server.tell("Ben accepted pause. Game clock paused.");
    CHECK(table.isPaused());
    server.tell("Game clock resumed.");
    CHECK(!table.isPaused());
    server.seat("Ben", "GuestABCD");
    server.board(TestServer::START, 9);
    CHECK((table.mayMove(STONE_O) && table.game()->players[STONE_X].rating == "++++"));
    CHECK(console.filter("<12>").isEmpty());

    server.tell("**** GuestABCD has arrived - you can't both be logged in. ****");
    server.hangUp();
    CHECK(isTold("lost GuestABCD has arrived"));
}

TEST_CASE_FIXTURE(Visit, "one game is on the table, and one's own comes first") {
    enter();
    server.tell("You are now observing game 3.\n\n" + observedBoard("3 Ann Bob"));
    server.expect({"games"});
    server.tell(
        "  3 1500 Ann  1600 Bob  [ zr  2  12]   2:34 -  1:47 (39-39) B:  3\n"
        "  2 2274 PlayerWithL ++++ Bob  [ bu  2  12]   2:34 -  1:47 (39-39) B:  3\n\n  2 games displayed.");
    CHECK(isTold("isn't plain chess"));
    CHECK(!table.game());
    table.observe(2);
    server.expect({"unobserve", "observe 2"});
    server.tell("You are now observing game 2.\n\n" + observedBoard("2 PlayerWithLongName Bob"));
    REQUIRE(comesTrue([&] { return table.game(); }));
    CHECK(table.game()->players[0].rating == "2274");

    server.beginGame("GuestWXYZ", "GuestABCD");
    server.expect({"unobserve"});
    server.board(TestServer::START, 1);
    server.tell("Removing game 2 from observation list.\n" + observedBoard("2 PlayerWithLongName Bob"));
    server.tell("Eve offers you a draw.\nEve tells you: x\n\\   {Game 7 (GuestWXYZ vs. GuestABCD) x} 1-0");
    CHECK(told == QStringList{"Eve: x", "Eve: x {Game 7 (GuestWXYZ vs. GuestABCD) x} 1-0"});
    told.clear();
    REQUIRE(table.game());
    CHECK((table.isPlaying() && table.game()->board->number == 7 && table.game()->offers.empty()));
    CHECK((table.mayMove(STONE_O) && !table.mayMove(STONE_X)));
    table.observe(2);
    CHECK(isTold("your own game"));

    server.tell("{Game 7 (GuestWXYZ vs. GuestABCD) GuestWXYZ forfeits by \n\\   disconnection} 0-1");
    REQUIRE(comesTrue([&] { return table.game()->end.has_value(); }));
    CHECK(table.game()->end->reason == "GuestWXYZ forfeits by disconnection");

    server.tell("{Game 9 (GuestABCD vs. Eve) Creating unrated suicide match.}\n" +
                observedBoard("9 GuestABCD Eve"));
    CHECK(isTold("suicide"));
    CHECK((!table.game() && table.isPlaying()));
    QStringList const boards = console.filter("<12>"); // only of the game that isn't drawn
    CHECK((boards.size() == 1 && boards[0].contains("9 GuestABCD Eve")));
    server.hangUp();
    CHECK(isTold("lost"));
    CHECK(!table.isPlaying());
}

TEST_CASE_FIXTURE(Visit, "the clock of the side to move runs, and a fallen flag is claimed") {
    enter();
    server.beginGame("GuestWXYZ", "GuestABCD");
    server.board(TestServer::START, 9, "0 44");
    server.expect({"flag"});
    CHECK(table.secondsLeft(STONE_X) < 0);
    CHECK(table.secondsLeft(STONE_O) == 44);
}

TEST_CASE_FIXTURE(Visit, "a dead line is noticed, and the clocks are true when it is back") {
    enter();
    table.m_longSilence = 1;
    table.m_timeToAnswer = 0;
    server.beginGame("GuestABCD", "GuestWXYZ");
    server.board(TestServer::START, 9);
    CHECK(!table.isLineDead());
    server.expect({"refresh"});
    CHECK(table.isLineDead());
    server.board(TestServer::START, 9, "290 300");
    CHECK(!table.isLineDead());
    server.expect({"refresh"});

    int boards = 0;
    QObject::connect(&table, &Table::boardCame, [&] { ++boards; });
    table.move("e2e4"); // while the question is on its way
    table.offerDraw();
    server.board(TestServer::START, 9, "280 300");
    CHECK((boards == 0 && table.game()->board->secondsLeft[STONE_X] == 280));
    server.tell("You can't do that now.");
    CHECK(table.words() == QStringList("You can't do that now."));
    server.endGame("GuestWXYZ resigns", "1-0");
    server.tell("You are neither playing, observing nor examining a game.");
    CHECK(console.filter("neither").isEmpty());
}
