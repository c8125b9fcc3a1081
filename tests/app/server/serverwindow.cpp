#include "app/server/serverwindow.h"

#include "app/server/login.h"
#include "app/server/networkbox.h"
#include "app/server/serverlist.h"
#include "app/testpasswords.h"
#include "app/testwindow.h"
#include "app/widgets/lineedit.h"
#include "app/window/chat.h"
#include "app/window/playersbox.h"
#include "core/files/gamefile.h"
#include "games/settings.h"
#include "store/databasestore.h"
#include "testserver.h"

#include <QAction>
#include <QCheckBox>
#include <QLabel>
#include <QMessageBox>
#include <QPlainTextEdit>
#include <QSettings>
#include <QSpinBox>
#include <QTabWidget>

namespace {

// Fields 1 to 15 of a board line, from a FEN.
QByteArray position(QByteArray const& fen) {
    QByteArrayList const fields = fen.split(' ');
    QByteArray line;
    for (char const c : fields[0])
        line += c == '/' ? " " : c <= '8' ? QByteArray(c - '0', '-') : QByteArray(1, c);
    line += ' ' + fields[1].toUpper() + ' ' + QByteArray::number(fields[3] == "-" ? -1 : fields[3][0] - 'a');
    for (char const right : {'K', 'Q', 'k', 'q'}) line += fields[2].contains(right) ? " 1" : " 0";
    return line + ' ' + fields[4];
}

bool shows(QWidget const& window, QString const& text) {
    TestWindow::settle();
    return std::ranges::any_of(window.findChildren<QLabel*>(), [&](QLabel* label) {
        return label->isVisible() && label->text().contains(text);
    });
}

void answerNextQuestion(QString const& button) {
    QTimer::singleShot(0, [button] { pressButton(*QApplication::activeModalWidget(), button); });
}

QByteArray contents(QString const& path) {
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
}

struct Online : TestWindow {
    Online() {
        GameStore::use(&store);
        nuvik::startDatabase(program.getResourceFile(L"x.db"), program.m_dbVersion);
        QSettings settings(settingsPath(), QSettings::IniFormat);
        settings.setValue("FICS/Address", server.host().address);
        settings.setValue("FICS/Port", server.host().port);
    }
    ~Online() {
        env.m_pWindow = nullptr;
        window.reset();
        GameStore::use(nullptr);
    }

    QString settingsPath() const { return window->windows().mainSettingsPath(); }
    MyFICSDialog& lobby() { return window->windows().get<MyFICSDialog>(); }
    LoginToServer& login() { return *window->findChild<LoginToServer*>(); }
    NetworkBox& box() { return *window->findChild<NetworkBox*>(); }
    QAction* action(QString const& text) {
        for (QAction* const action : window->findChildren<QAction*>())
            if (action->text() == text) return action;
        return nullptr;
    }

    void openLogin() {
        bool const isFirst = !window->windows().find<MyFICSDialog>();
        action("FICS")->trigger();
        if (isFirst) server.watch(*lobby().findChild<MyFICSClient*>());
    }
    void enter() {
        openLogin();
        pressButton(login(), "Play as a guest");
        server.askName("guest");
        server.askReturn("GuestABCD");
        server.beginSession("GuestABCD(U)");
        server.expect({"sought"});
    }
    void board(QByteArray const& fen, QByteArray const& clocks = "300 300") {
        server.board(position(fen), fen.split(' ').last().toInt(), clocks);
    }
    void playWhiteFrom(QByteArray const& fen) {
        enter();
        server.beginGame("GuestABCD", "GuestWXYZ");
        board(fen);
    }
    void doubleClickFirstRow(char const* list) {
        auto* const view = lobby().findChild<ServerList*>(list);
        QPoint const place = view->visualRect(view->model()->index(0, 0)).center();
        for (auto const type :
             {QEvent::MouseButtonPress, QEvent::MouseButtonRelease, QEvent::MouseButtonDblClick}) {
            QMouseEvent event(type, place, Qt::LeftButton, Qt::LeftButton, Qt::NoModifier);
            QApplication::sendEvent(view->viewport(), &event);
        }
    }
    std::wstring moves() { return base.movesToString(false); }
    int archived(char const* where = "1") {
        nuvik::OpenDB const database;
        return g_XDB.getOneIntField(std::string("select count(*) from tblGameArchive where ") + where, {});
    }

    TestServer server;
    TestPasswords passwords;
    DatabaseStore store;
};

QByteArray const START = "rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1";

} // namespace

TEST_CASE_FIXTURE(Online, "a guest seeks, mates with Black, and has their own game back") {
    SUBCASE("whole") {}
    SUBCASE("byte by byte") { server.isByteByByte = true; }
    base.setGameForCode(settings::Breakthrough.code);
    settle();
    move(L"a2", L"a3");
    base.m_pBoard->m_players[0].kind = player_COMPUTER;
    QString const keptPath = QString::fromStdWString(program.getLogFile(L"mv.txt"));
    std::wstring const own = moves(), name = base.m_pBoard->getPlayerName(STONE_O);
    CHECK(!server.isCalled());
    window->resize(780, 580); // with its frame it fits the test's screen, else it would shrink a moment later
    QSize const size = window->size();

    enter();
    server.tell("Challenge: Ann (1500) [white] GuestABCD (++++) unrated blitz 5 0.");
    CHECK(shows(lobby(), "Ann (1500) challenges you: 5 min, unrated, you play Black."));
    pressButton(lobby(), "Decline");
    server.expect({"decline Ann"});
    pressButton(lobby(), "Seek");
    server.expect({"seek 5 2 unrated", "sought"});
    server.tell("Your seek has been posted with index 12.");
    server.beginGame("GuestWXYZ", "GuestABCD");
    board(START);
    QByteArray const kept = contents(keptPath);
    REQUIRE(kept.contains(QString::fromStdWString(own).toUtf8()));
    CHECK((base.m_mode == mode_ONLINE && base.m_pBoard->m_rowsFromTop));
    CHECK(shows(*window, "GuestWXYZ (1685)"));
    move(L"e2", L"e4"); // not the person's turn
    board("rnbqkbnr/pppppppp/8/8/8/5P2/PPPPP1PP/RNBQKBNR b KQkq - 0 1");
    move(L"e7", L"e5");
    server.expect({"e7e5"});
    board("rnbqkbnr/pppp1ppp/8/4p3/8/5P2/PPPPP1PP/RNBQKBNR w KQkq e6 0 2");
    board("rnbqkbnr/pppp1ppp/8/4p3/6P1/5P2/PPPPP2P/RNBQKBNR b KQkq g3 0 2", "290 300");
    CHECK(shows(*window, "00:00:12<br><span style=\"color:red\">290</span>"));
    move(L"d8", L"h4");
    server.expect({"d8h4"});
    board("rnb1kbnr/pppp1ppp/8/4p3/6Pq/5P2/PPPPP2P/RNBQKBNR w KQkq - 1 3");
    CHECK(archived() == 0);
    server.endGame("GuestWXYZ checkmated", "0-1");
    CHECK(shows(box(), "GuestWXYZ checkmated"));
    CHECK(archived(
              "first_player = 'GuestWXYZ' and second_player = 'GuestABCD' and result = 1 and plyCount = 4") ==
          1);
    CHECK(contents(keptPath) == kept);

    pressButton(box(), "Back to my game");
    CHECK((base.m_pGame->m_gameCode == settings::Breakthrough.code && base.m_mode == mode_PLAY &&
           moves() == own));
    CHECK((base.m_pBoard->m_players[0].kind == player_COMPUTER && !base.m_pBoard->m_rowsFromTop));
    settle();
    CHECK(window->size() == size);
    CHECK(base.m_pBoard->getPlayerName(STONE_O) == name);
    CHECK(base.getGame(game_CHESS)->m_movesText.empty());
}

TEST_CASE_FIXTURE(Online, "the server is right, and only it ends a game") {
    playWhiteFrom("r3k3/1P6/8/3pP3/8/8/8/4K2R w Kq d6 99 30");
    move(L"e5", L"d6");
    server.expect({"e5d6"});
    server.tell("Illegal move (e5d6).");
    CHECK(moves().empty());

    move(L"e1", L"g1"); // the fiftieth quiet move
    server.expect({"e1g1"});
    board("r3k3/1P6/8/3pP3/8/8/8/5RK1 b q - 100 30");
    board("r3k3/1P6/8/4P3/3p4/8/8/5RK1 w q - 0 31");
    move(L"b7", L"a8");
    window->findChild<QPushButton*>("cmdKnight")->click();
    server.expect({"b7a8=n"});
    board("N3k3/8/8/4P3/3p4/8/8/5RK1 b - - 0 31");
    CHECK(base.m_engine.m_moveNumber == 3);

    server.tell("GuestWXYZ would like to take back 2 half move(s).");
    pressButton(box(), "Accept");
    server.expect({"takeback 2"});
    board("r3k3/1P6/8/3pP3/8/8/8/5RK1 b q - -2 30"); // counted from a capture that is taken back
    CHECK((moves() == L"e1-g1" && base.m_engine.m_historyLength == 1));

    board("4k3/8/8/8/8/8/8/4K1N1 w - - 0 50"); // nobody can mate
    move(L"g1", L"f3");
    server.expect({"g1f3"});
    CHECK((!base.m_pGame->m_isEnded && base.m_mode == mode_ONLINE));
    board("4k3/8/8/8/8/8/4R3/4K3 w - - 0 50"); // no game has it
    CHECK(moves() == L"g1-f3");
    server.endGame("Game aborted by mutual agreement", "*");
    CHECK((archived() == 0 && !server.heardMore()));
}

TEST_CASE_FIXTURE(Online, "nothing else changes the server's game, and leaving it asks") {
    base.setGameForCode(game_CHESS);
    settle();
    move(L"d2", L"d4");
    playWhiteFrom(START);
    move(L"e2", L"e4");
    server.expect({"e2e4"});
    board("rnbqkbnr/pppp1ppp/8/4p3/4P3/8/PPPP1PPP/RNBQKBNR w KQkq e6 0 2");
    for (char const* const name :
         {"&Undo", "&Advise", "&Restart", "&Open", "Pr&operties", "&Menu", "Cancel,"})
        CHECK(!action(name)->isEnabled());
    XEngine& engine = base.m_engine;
    engine.undo(true);
    engine.startNewGame();
    engine.computer(mtype_PERMANENT);
    base.advise();
    base.onCommand(msg_COMPUTER_YOU);
    base.selectMenu(menu_MAIN);
    base.setGameForCode(settings::Breakthrough.code);
    base.m_pBoard->setSetupMode(setup_EDITING);
    base.m_pGame->fromFEN(L"4k3/8/8/8/8/8/8/4K2R w K - 0 1");
    CHECK(!nuvik::loadGame({}, nuvik::file_NATIVE).empty());
    CHECK((moves() == L"e2-e4,e7-e5" && base.m_mode == mode_ONLINE && base.m_pBoard->m_highlightTo < 0));
    CHECK(base.m_pGame->toFEN() == L"rnbqkbnr/pppp1ppp/8/4p3/4P3/8/PPPP1PPP/RNBQKBNR w KQkq - 0 2");

    server.tell("GuestWXYZ[7] says: <img src=x> {Game 7 (GuestABCD vs. GuestWXYZ) x} 1-0");
    CHECK(shows(box(), "<img src=x>"));
    lobby().close();
    server.tell("Ann tells you: Hello\nfics% \nBob tells you: Hi");
    CHECK(shows(*window, "Ann: Hello<br>Bob: Hi"));
    QTimer::singleShot(0, [] { sendKey(*QApplication::activeModalWidget(), Qt::Key_Return); });
    CHECK(!window->close());
    answerNextQuestion("Yes");
    pressButton(box(), "Resign");
    pressButton(box(), "Draw");
    pressButton(box(), "Abort");
    server.expect({"resign", "draw", "abort"});

    server.hangUp();
    CHECK(comesTrue([&] { return base.m_mode == mode_PLAY; }));
    CHECK(shows(*window, "connection to the server is lost"));
    CHECK((moves() == L"d2-d4" && action("&Undo")->isEnabled()));
}

TEST_CASE_FIXTURE(Online, "an opponent's many words don't make a low window grow") {
    window->resize(800, 1);
    settle();
    int const height = window->height();
    playWhiteFrom(START);
    for (int i = 0; i < 3; ++i) server.tell("GuestWXYZ says: " + QByteArray("so many words ").repeated(12));
    CHECK(shows(box(), "so many words"));
    CHECK(window->height() == height);
}

TEST_CASE_FIXTURE(Online, "two games of the same moves are both in the archive and the summary") {
    base.setGameForCode(game_CHESS);
    enter();
    for (char const* const opponent : {"Ann", "Bob"}) {
        server.beginGame(opponent, "GuestABCD");
        board(START);
        board("rnbqkbnr/pppppppp/8/8/4P3/8/PPPP1PPP/RNBQKBNR b KQkq e3 0 1");
        server.endGame("Game drawn by mutual agreement", "1/2-1/2");
    }
    CHECK(archived() == 2);
    pressButton(box(), "Back to my game");
    CHECK(shows(*window, "<b>2</b>"));
}

TEST_CASE_FIXTURE(Online, "a game is observed from where it stands, and isn't stored") {
    base.setGameForCode(game_CHESS);
    base.m_pBoard->setSetupMode(setup_EDITING);
    cell(L"a1")->clear();
    enter();
    lobby().findChild<QTabWidget*>()->setCurrentIndex(1);
    server.expect({"games"});
    server.tell("  2 2274 PlayerA     ++++ PlayerB  [ bu  2  12]   2:34 -  1:47 (39-39) B:  3\n\n  1 game "
                "displayed.");
    doubleClickFirstRow("Games");
    server.expect({"observe 2"});
    server.tell("You are now observing game 2.\n\n<12> " + position("4k2r/8/8/8/8/8/8/4K3 b k - 0") +
                " 2 PlayerA PlayerB 0 2 12 0 5 154 107 33 K/d1-e1 (0:01) Ke1 0");
    move(L"h8", L"h7");
    CHECK((base.m_mode == mode_OBSERVE && moves().empty() && shows(*window, "Move: 33")));
    server.tell("<12> " + position("5rk1/8/8/8/8/8/8/4K3 w - a6 1") +
                " 2 PlayerA PlayerB 0 2 12 0 5 154 99 34 o-o (0:08) O-O 0");
    CHECK(moves() == L"e8-g8");
    server.tell(
        "{Game 2 (PlayerA vs. PlayerB) PlayerA resigns} 0-1\n\nRemoving game 2 from observation list.");
    CHECK((shows(box(), "PlayerA resigns") && archived() == 0));
    action("Cancel,")->trigger();
    CHECK((base.m_pBoard->m_setupState == setup_EDITING && cell(L"a1")->isFree() && !cell(L"h1")->isFree()));
}

TEST_CASE_FIXTURE(Online, "a puzzle is solved when the robot says so") {
    enter();
    pressButton(lobby(), "Puzzle");
    server.expect({"tell puzzlebot getmate"});
    auto const puzzle = [&](char const* fen, QByteArray const& relation) {
        server.tell("<12> " + position(fen) + " 127 GuestABCD puzzlebot " + relation +
                    " 0 0 5 3 0 0 1 none (0:00) none 0");
    };
    char const* const start = "6k1/5ppp/8/8/8/8/8/R3K3 w - - 0";
    puzzle(start, "-2");
    server.tell("puzzlebot has made you an examiner of game 127.");
    puzzle(start, "2");
    server.tell("puzzlebot(TD)(----)[127] kibitzes: White moves and mates in 1 moves.");
    CHECK((base.m_mode == mode_LOBBY && shows(box(), "White moves and mates")));

    move(L"a1", L"a7");
    puzzle("6k1/R4ppp/8/8/8/8/8/4K3 b - - 1", "2");
    puzzle(start, "2");
    CHECK((moves().empty() && base.m_pPuzzle->m_steps.empty()));
    settle();
    pressButton(box(), "Solution");
    move(L"a1", L"a8");
    server.expect({"a1a7", "tell puzzlebot solve", "a1a8"});
    puzzle("R5k1/5ppp/8/8/8/8/8/4K3 b - - 1", "2");
    server.tell("Game 127: Black checkmated 1-0\nEve(1500)[127] kibitzes: You solved it");
    CHECK(!shows(*window, "Solved"));
    server.tell("puzzlebot(TD)(----)[127] kibitzes: You solved problem number [00655] in 02m01s");
    CHECK((shows(box(), "Solved") && base.m_pPuzzle->solvedSteps() == 1));

    action("Cancel,")->trigger();
    server.expect({"unexamine"});
    CHECK((base.m_mode == mode_PLAY && !base.m_pPuzzle && archived() == 0));
}

TEST_CASE_FIXTURE(Online, "an adjourned game goes on from beside the board, and is stored whole") {
    enter();
    lobby().close();
    server.tell("Challenge: Ben (----) GuestABCD (----) unrated wild 5 0 Loaded from blitz/0 (adjourned).");
    CHECK(shows(box(), "Ben (----) wants to go on with your adjourned game: 5 min, unrated."));
    pressButton(box(), "Accept");
    server.expect({"accept Ben"});
    server.beginGame("GuestABCD", "Ben", "Continuing");
    board("rnbqkbnr/pp1p1ppp/8/2p1p3/3PP3/8/PPP2PPP/RNBQKBNR w KQkq c6 0 3");
    server.expect({"moves"});
    move(L"c2", L"c3");
    server.tell("Move  GuestABCD          Ben\n----  ----------------   ----------------\n"
                "  1.  e4      (0:00)     e5      (0:00)\n  2.  d4      (0:01)     c5      (0:07)\n"
                "      {Still in progress} *");
    CHECK(moves() == L"e2-e4,e7-e5,d2-d4,c7-c5,c2-c3");
    board("rnbqkbnr/pp1p1ppp/8/2p1p3/3PP3/2P5/PP3PPP/RNBQKBNR b KQkq - 0 3");
    server.endGame("Ben resigns", "1-0");
    CHECK(archived("plyCount = 5 and board_setup is null") == 1);
}

TEST_CASE_FIXTURE(Online, "what is typed in the server's window goes to the opponent") {
    playWhiteFrom(START);
    pressButton(box(), "Server window");
    auto* const focused = qobject_cast<QLineEdit*>(lobby().focusWidget());
    REQUIRE(focused);
    focused->setText("say hi");
    sendKey(*focused, Qt::Key_Return);
    server.expect({"say hi"});
}

TEST_CASE_FIXTURE(Online, "the minutes chosen last are there again") {
    lobby().findChild<QSpinBox*>()->setValue(7);
    window->close();
    env.m_pWindow = (window = std::make_unique<MainWindow>(base)).get();
    CHECK(lobby().findChild<QSpinBox*>()->value() == 7);
}

TEST_CASE_FIXTURE(Online, "an old password leaves the settings for good, and no newer one is lost") {
    QSettings(settingsPath(), QSettings::IniFormat).setValue("FICS/FICSLoginPswd", "old");
    passwords.saved = "newer";
    env.m_pWindow = (window = std::make_unique<MainWindow>(base)).get();
    window->close();
    CHECK((passwords.saved == "newer" && !contents(settingsPath()).contains("Pswd")));
}

TEST_CASE_FIXTURE(Online, "a password is in the secret store or nowhere") {
    QSettings(settingsPath(), QSettings::IniFormat).setValue("FICS/FICSLoginPswd", "old");
    env.m_pWindow = (window = std::make_unique<MainWindow>(base)).get();
    CHECK(passwords.saved == "old");

    openLogin();
    auto* const password = login().findChild<QLineEdit*>("password");
    auto* const save = login().findChild<QCheckBox*>();
    CHECK((password->text() == "old" && save->isChecked()));
    login().findChild<QLineEdit*>("name")->setText("Ann");
    pressButton(login(), "Log in");
    server.askName("Ann");
    server.askPassword("Ann", "old");
    server.say("**** Invalid password! ****\n\nlogin: ");
    CHECK(shows(login(), "password is wrong"));

    password->setText("sesame");
    sendKey(*password, Qt::Key_Return);
    server.askName("Ann");
    server.askPassword("Ann", "sesame");
    server.beginSession("Ann");
    CHECK(passwords.saved == "sesame");

    auto* const line = lobby().findChild<MyLineEdit*>();
    for (char const* const command : {"finger", "password sesame barley"}) {
        line->setText(command);
        sendKey(*line, Qt::Key_Return);
    }
    server.expect({"sought", "finger", "password sesame barley"});
    CHECK(line->getLastItem() == L"finger");
    CHECK(
        !(lobby().findChild<QPlainTextEdit*>()->toPlainText() + contents(settingsPath())).contains("sesame"));

    pressButton(lobby(), "Disconnect");
    server.expect({"quit"});
    pressButton(lobby(), "Log in");
    save->click();
    CHECK(passwords.saved.isEmpty());

    pressButton(login(), "Cancel");
    passwords.error = "no store";
    openLogin();
    CHECK((!save->isEnabled() && shows(login(), "can't be saved")));
}

TEST_CASE_FIXTURE(Online, "the chat opens and closes the server's window, and a typed move is sent") {
    Chat const chat(*window, config);
    playWhiteFrom(START);
    nuvik::talk(L"Nf3");
    server.expect({"g1f3"});
    for (wchar_t const* const line : {L"e2e4", L"e7e5", L"undo", L"restart", L"advise", L"shogi"})
        CHECK(nuvik::talk(line).find(L"chess server") != std::wstring::npos);
    CHECK(!server.heardMore());

    server.endGame("GuestWXYZ resigns", "1-0");
    nuvik::talk(L"FICS_close");
    CHECK(!lobby().isVisible());
    answerNextQuestion("OK"); // it is connected already
    nuvik::talk(L"FICS_run");
    CHECK(lobby().isVisible());
}
