#include "app/chat/chatting.h"
#include "talk/facts.h"

#include <QRegularExpression>

TEST_CASE_FIXTURE(Chatting, "each answer holds its fact") {
    char const* const NOT_UNDERSTOOD = "didn't understand";
    // In this order, from 1. e4 e5: a line may change the game for those after it.
    std::pair<char const*, char const*> const lines[] = {
        {"What are we playing?", "Chess"},
        {"How do I win?", "Checkmate"},
        {"What are the rules?", "En passant"},
        {"How do you play chess?", "En passant"},
        {"what are the rules of go", "crossing"},
        {"Where does this game come from?", "India"},
        {"who invented sokoban", "Imabayashi"},
        {"Whose turn is it?", "White"},
        {"What was your last move?", "e5"},
        {"Where can I go?", "g1-f3"},
        {"How much time have I used?", " s"},
        {"Who is winning?", "can't tell yet"},
        {"why is that?", "human"},
        {"How many games have I won?", "no finished game"},
        {"Which games do you know?", "Shogi"},
        {"Do you have reversi?", "Othello"},
        {"How do I save?", "File, Save"},
        {"How can I set up a position?", "Set Up Position"},
        {"how to add an engine", "Add external engine"},
        {"How do I turn the sound off?", "Preference"},
        {"How do I undo a move?", "Backspace"},
        {"What is castling?", "rook"},
        {"What's en passant?", "pawn"},
        {"What is a fork?", "two"},
        {"help me", "\"help\""},
        {"Hello. My name is <b>(br)", "<b>(br)"},
        {"What is my name?", "<b>(br)"},
        {"Who are you?", "Nuvik"},
        {"How deep is the sea?", NOT_UNDERSTOOD},
        {"你好", NOT_UNDERSTOOD},
        {"???", NOT_UNDERSTOOD},
        {"my dog ate the knight", NOT_UNDERSTOOD},
        {"How do I save money?", "In case you mean"},
        {"I'm stuck", "In case you mean"}, // for a move, or with the mouse
        {"Who am I playing?", "both sides"},
        {"Swap sides", "both sides"},
        {"how do i chnage the dificulty", "Choose another Level"},
        {"How do pawns capture?", "diagonally ahead"},
        {"How does the knight move in shogi?", "two squares ahead"},
        {"What is the river in xiangqi?", "Xiangqi: "},
        {"Is this checkmate?", "still going on"},
        {"Am I in check?", "Nobody"},
        {"Don't restart", "Game, Restart"},
        {"I lost one", "Game, Restart"}, // a piece
        {"I will beat you", "Choose another Level"},
        {"and if I restart", "Game, Restart"},
        {"Can I take back my move?", "Backspace"},
        {"can you undo a move?", "Backspace"},
        {"Can I play black?", "Swap sides"},
        {"Can we play go?", "I have Go"},
        {"Make it harder?", "Choose another Level"},
        {"Make it harder. Or is it hard enough?", "Choose another Level"},
        {"Can I play against Stockfish?", "Add external engine"},
        {"Can I see the game from the beginning", "First, Prev"},
        {"I'm completely confused", "lists my commands"},
        {"My eyes are bad. How do I make the board bigger?", "grow with it"},
        {"What is a pin? Whose turn is it?", "It is the turn of"},
        {"How can I play against my friend?", "Man-Man"},
        {"engineManager", "engine manager"},
        {"closeEngineManager", "closed"},
        {"log foo", "Invalid attribute: "},
        {"log on", "Log is on"},
        {"log off", "Log is off"},
        {"version", "My version is"},
        {"help", "save board as image"},
        {"search negascout", "negascout"},
        {".book", "is on"},
        {".reset openings", "Openings deleted"},
        {".reset db", "Database content deleted"},
        {"level 3", "3-"},
        {"Make it easier.", "2-"},
        {"This is too easy!", "3-"},
        {"level 99", "3-"},
        {"level 1x", "3-"},
        {"What level is this?", "3-"},
        {"e4e6", "not a legal move"},
        {"done", "being set up"},
        {"give up", "has no"},
        {"fen nonsense", "stays as it was"},
        {"fen", "rnbqkbnr/pppp1ppp/8/4p3/4P3/8/PPPP1PPP/RNBQKBNR w"},
        {"nf3", "f3"},
        {"Take that back.", "OK: undo"},
        {"2. knight f3", "f3"},
        {"2... b8->c6", "c6"},
        {"Bishop to c4", "c4"},
        {"queen h4", "h4"},
        {"Bishop takes f7", "f7"},
        {"fen 4k3/8/8/8/8/8/8/4K2R w K - 0 1", "set up"},
        {"undo", "old game is back"},
        {"fen 4k3/P7/8/8/8/8/8/4K2R w K - 0 1", "set up"},
        {"How many pieces do I have?", "White has 3"},
        {"O-O", "Played"},
        {"e8 to e7", "e7"},
        {"a7a8=R", "Played"},
        {"fen", "R7/4k3/8/8/8/8/8/5RK1 b"},
        {"king to e8", "not a legal move"},
        {"Ke6", "Played"},
        {"Ra6", "Played"},
        {"Is that check?", "Black is in check"},
        {".select 0:1:0:0:8:8:3:10:0:_:e2-e4,e7-e5", "................*.*....."},
        {".asearch nonsense", "Fail:"},
        {"Let's play shogi.", "Shogi"},
        {"what is this game called", "Shogi"},
        {"xiangqi", "Xiangqi"},
        {"C2=5", "Played"},
        {"gomoku", "Gomoku"},
        {"h8", "Played"},
        {"draughts", "Checkers"},
        {"11-15", "Played"},
        {"Do I have to jump?", "you have to"},
        {"Can men jump backwards?", "diagonally forward"},
        {"Can kings go backwards?", "all four directions"},
        {"How do I get a king?", "last row"},
        {"players second", "I play"},
        {"Swap sides", "You play"},
        {"bashni", "Russian Towers"},
        {"players white", "You play Blue"},
        {"players black", "You play Orange"}};
    say("e2e4");
    say("e7-e5");
    for (auto const& [line, fact] : lines) expect(line, fact);
    CHECK(say("  ").isEmpty());

    startChat(); // tomorrow
    expect("Do you know my name?", "<b>(br)");
}

TEST_CASE_FIXTURE(Chatting, "a line means what it means in set-up or in a puzzle") {
    base.m_pBoard->setSetupMode(setup_EDITING);
    for (auto const& [line, fact] : std::initializer_list<std::pair<char const*, char const*>>{
             {"Can I clear the board?", "empties the board"},
             {"All pieces are there", "empties the board"},
             {"How do I remove a piece?", "or none"},
             {"Black moves first", "change player"},
             {"Whose turn is it?", "White"},
             {"Clear the board", "OK: clear"},
             {"I'm done", "can't begin"}})
        expect(line, fact);
    CHECK(base.m_pBoard->m_setupState == setup_EDITING);
    CHECK(std::ranges::all_of(base.m_pBoard->cells(), &CELL::isFree));
    expect("cancel", "OK: cancel");

    say("Sudoku");
    expect("Give me an easier one", "Game, Properties");
    expect("How do I write a number?", "Click an empty cell");
    expect("New puzzle", "restart");
    say("Sokoban");
    expect("How do I see the solution?", "Game, Properties, Solve");
    expect("How does the bishop move?", "didn't understand"); // it isn't in these rules
    say("Minesweeper");
    say("flag a1");
    expect("How many mines are left?", "Flags set: 1 of ");
    expect("How many puzzles have I solved?", "no finished game of Minesweeper");
}

TEST_CASE_FIXTURE(Chatting, "\"help\" lists what the game has, and a cancelled command isn't done") {
    CHECK(!say("help").contains("pass"));
    CHECK(!say("help").contains(".reset"));
    say("Go");
    expect("help", "pass");
    say("Knight's Tour");
    for (char const* const absent : {"level", "why", "players"})
        CHECK(!say("help").contains(QString("\u2028%1 ").arg(absent)));

    QTimer::singleShot(0, [] { QApplication::activeModalWidget()->close(); });
    expect("give up", "not carried out");
    CHECK(!base.m_pGame->m_isEnded);
}

TEST_CASE_FIXTURE(Chatting, "other people's sets answer only what the bot doesn't understand") {
    QString const line = "How deep is the sea?";
    expect(line, "didn't understand");
    QFile set(home.filePath("set.aiml"));
    REQUIRE(set.open(QIODevice::WriteOnly));
    set.write(
        "<aiml><category><pattern>_ COMPLETELY</pattern><template>caught</template></category>"
        "<category><pattern>_ RULES</pattern><template>theirs</template></category>"
        "<category><pattern>WHO SAILS *</pattern><template>My <bot name='master'/>.</template></category>"
        "<category><pattern>HOW DEEP *</pattern><template>Very.</template></category></aiml>");
    set.close();
    config.aimlFolder = home.path().toStdWString();
    startChat();
    waitFor([] { return MyTalkEngine::me->hasReadAll(); });
    expect(line, "Very.");
    expect("What are the rules?", "En passant");
    expect("I'm tired", "didn't understand");
    expect("Who sails the sea?", "didn't understand"); // nobody has told the name
}

TEST_CASE_FIXTURE(Chatting,
                  "in every game the board is told truly, and a move that is offered can be typed") {
    for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        QString const name = QString::fromStdWString(game->m_displayName);
        CAPTURE(name.toStdString());
        say(name);
        REQUIRE(base.m_pGame == game);
        for (char const* const question : {"What are we playing?", "How do I win?", "What are the rules?",
                                           "Where does this game come from?", "What level is this?"}) {
            expect(question, name);
            CHECK(!say(question).contains(QRegularExpression(R"(\((p|br|b|li|board)\b|[<{\\]|: \x{2028})")));
        }
        for (char const* const question : {"Am I in check?", "How many pieces do I have?", "Is it over?",
                                           "Who begins?", "How do I capture?", "When is it a draw?"})
            CHECK(!say(question).contains(
                QRegularExpression(R"(underst|\((p|br|b|li|board|/?h2)\b|[<{\\]|\x{2028}\s*\x{2028})")));
        game->takesClick(); // a puzzle may begin with one
        for (int step = 0; step < 3 && !game->m_isEnded; ++step) {
            STONE const side = engine.m_sideToMove;
            if (!game->m_isPuzzle)
                expect("Whose turn is it?", QString::fromStdWString(game->getStoneName(side)));
            QString move =
                say("What can I play?").section(": ", 1).remove("pass, ").section(", ", 0, 0).remove('.');
            if (game->m_boardKind == field_SUDOKU) move += "=";
            int const before = engine.m_moveNumber;
            if (!move.endsWith('=')) expect(move, "Played");
            for (int digit = 1; digit <= 9 && engine.m_moveNumber == before; ++digit)
                say(move + QString::number(digit));
            CHECK(engine.m_moveNumber > before);
            if (engine.m_moveNumber > before)
                expect("What was the last move?", QString::fromStdWString(chat::lastTurnOf(side)));
        }
    }
}
