#include "app/chat/chatting.h"
#include "core/notation/movetext.h"
#include "talk/boardfacts.h"

#include <QRegularExpression>

TEST_CASE_FIXTURE(Chatting, "each answer holds its fact") {
    char const* const NOT_UNDERSTOOD = "didn't understand";
    // In this order, from 1. e4 e5: a line may change the game for those after it.
    std::pair<char const*, char const*> const lines[] = {
        {"What are we playing?", "Chess"},
        {"about chess", "checkmate"},
        {"How do I win?", "checkmate"},
        {"What are the rules?", "checkmate"},
        {"How do you play chess?", "en passant"},
        {"what are the rules of go", "crossing"},
        {"What are the rules of poker?", "no game of that name"},
        {"Where does this game come from?", "India"},
        {"who invented sokoban", "Imabayashi"},
        {"did the romans play this", "No"},
        {"what does the name mean", "Persian"},
        {"is the queen higher than the king", "more important"},
        {"What is the difference between checkmate and stalemate?", "In both"},
        {"the Sicilian, how does the main line go", "along the c-file"},
        {"teach me a dirty trap", "is mate"},
        {"Whose turn is it?", "White"},
        {"What was your last move?", "e5"},
        {"Where can I go?", "g1-f3"},
        {"How much time have I used?", " s"},
        {"Who is winning?", "about even"},
        {"why is that?", "takes a share of the centre"},
        {"How many games have I won?", "no finished game"},
        {"Which games do you know?", "Shogi"},
        {"Which are like chess?", "Xiangqi"},
        {"Do you have reversi?", "Othello"},
        {"How do I save?", "File, Save"},
        {"Can we finish this on Thursday?", "as you left it"},
        {"How can I set up a position?", "Set Up Position"},
        {"how to add an engine", "Add external engine"},
        {"How do I turn the sound off?", "Preference"},
        {"How do I undo a move?", "Backspace"},
        {"What is castling?", "rook"},
        {"What's en passant?", "pawn"},
        {"What is a fork?", "two"},
        {"what is a ko", "Go"},
        {"What's that move where king and rook swap?", "rook jumps over him"},
        {"Do I have to capture?", "one legal move"},
        {"Can you explain your moves as you go?", "F4"},
        {"What is komi?", "White"},
        {"What is a flying king?", "distance"},
        {"Tell me about mills", "three"},
        {"help me", "\"help\""},
        {"Hi, I'm Ben", "Ben"},
        {"My name is Lucy, can you call me Lucy?", "meet you, Lucy!"},
        {"hi im anna", "meet you, Anna!"},
        {"My name is Rok", "meet you, Rok!"},
        {"my name is quen", "meet you, Quen!"},
        {"how do i castel", "rook"},
        {"Hello. My name is <b>(br)", "<b>(br)"},
        {"What is my name?", "<b>(br)"},
        {"Who are you?", "Nuvik"},
        {"did monks play this", "Monks played it"},
        {"is the french a good opening", "Masters have played it"},
        {"My name is Ole, what's yours?", "I am Nuvik"},
        {"Your name is funny.", ""},
        {"What is my name?", "Ole"},
        {"My name is <b>(br)", "<b>(br)"},
        {"How deep is the sea?", NOT_UNDERSTOOD},
        {"你好", NOT_UNDERSTOOD},
        {"???", NOT_UNDERSTOOD},
        {"Let's play poker", "no game of that name"},
        {"How do I save money?", "underst"}, // a guess at most
        {"Where are my games stored?", "folder"},
        {"What games can I play here?", "Shogi"},
        {"Which game should I play?", "Stack 4"},
        {"Who am I playing?", "both sides"},
        {"how to play chekers", "diagonally forward"},
        {"How do pawns capture?", "diagonally ahead"},
        {"How does the knight move in shogi?", "two squares ahead"},
        {"What do the numbers mean in minesweeper?", "A number tells"},
        {"Is this checkmate?", "still going on"},
        {"Am I in check?", "Nobody"},
        {"Can I castle?", "stand between its king and the rook"},
        {"Don't restart", "change nothing"},
        {"Can I take back my move?", "Backspace"},
        {"can you undo a move?", "Backspace"},
        {"Can I play black?", "Swap sides"},
        {"Can we play go?", "I have Go"},
        {"Make it harder?", "Say \"Make it easier\""},
        {"Can I play against Stockfish?", "Add external engine"},
        {"Which engine am I playing against?", "I play Chess myself"},
        {"Can I pass?", "nobody can choose to pass"},
        {"Can I see the game from the beginning", "First, Prev"},
        {"How many am I ahead?", "Pieces on the board"},
        {"I'm completely confused", "lists my commands"},
        {"Is it easy to play?", "take an evening"},
        {"My eyes are bad. How do I make the board bigger?", "grow with the window"},
        {"What is a pin, and whose turn is it?", "It is the turn of"},
        {"What is castling, and where did I put my glasses?", "only a part"},
        {"Could you tell the penguin whose turn it is?", "It is the turn of"},
        {"Could you please tell me how I can save it for my neighbour", "File, Save"},
        {"What opening is this?", "can become: "},
        {"Where can the knight go?", "play 5 moves: b1-a3, b1-c3, g1-e2, g1-f3, g1-h3."},
        {"How is it different from shogi?", "Shogi is Japanese chess"},
        {"How many moves have we played?", ": 2"},
        {"Any games similar to checkers?", "International Checkers"},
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
        {"level 99", "2-"},
        {"level 1x", "2-"},
        {"What level is this?", "2-"},
        {"e4e6", "not a legal move"},
        {"done", "being set up"},
        {"give up", "has no"},
        {"fen nonsense", "stays as it was"},
        {"fen", "rnbqkbnr/pppp1ppp/8/4p3/4P3/8/PPPP1PPP/RNBQKBNR w"},
        {"horse to f3", "Played: g1-f3"},
        {"Take that back.", "OK: undo"},
        {"2. knight f3", "f3"},
        {"2... b8->c6", "c6"},
        {"Bishop to c4", "c4"},
        {"queen h4", "h4"},
        {"Bishop takes f7", "f7"},
        {"fen 4k3/P7/8/8/8/8/8/4K2R w K - 0 1", "set up"},
        {"undo", "no move"},
        {"Can I castle?", "now: O-O."},
        {"How many pawns do I have?", "3 (pawns 1, rooks 1)"},
        {"O-O", "Played"},
        {"move e8 to e7", "e7"},
        {"a7a8=R", "Played"},
        {"fen", "R7/4k3/8/8/8/8/8/5RK1 b"},
        {"king to e8", "not a legal move"},
        {"Ke6", "Played"},
        {"Ra6", "Played"},
        {"Is that check?", "Black is in check"},
        {".select 0:1:0:0:8:8:3:10:0:_:e2-e4,e7-e5", "................*.*....."},
        {".asearch nonsense", "Fail:"},
        {"You begin", "I play White"},
        {"Play the Sicilian against me.", "Sicilian Defence: e2-e4, c7-c5. It is the turn of White (you)"},
        {"What opening is this?", "Sicilian"},
        {"What colour is a1?", "dark"},
        {"show move 5", "\"next\" and \"prev\" go on"},
        {"Let's play shogi.", "Shogi"},
        {"what is this game called", "Shogi"},
        {"xiangqi", "Xiangqi"},
        {"C2=5", "Played"},
        {"gomoku", "Gomoku"},
        {"h8", "Played"},
        {"Go", "Go"},
        {"d4", "Played"},
        {"What is the score?", "Black 169, White 0"},
        {"draughts", "Checkers"},
        {"11-15", "Played"},
        {"You begin", "I play"},
        {"She wants white.", "You play White"},
        {"I take black and he takes white.", "You play Black"},
        {"Can I have the white pieces, please?", "You play White"},
        {"New game, I'm white.", "You play White"},
        {"a quick game, ten minutes each, medium",
         "10:00 for the game, and I think up to 0:10 a move. Done. In Checkers my level is 7"},
        {"Two players", "People play both sides"},
        {"My wife wants to start this time.", "People play both sides"}};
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
             {"Can I clear the board?", "empties the whole board"},
             {"How do I remove a piece?", "press \"Clear\""},
             {"Remove it", "press \"Clear\""},
             {"Black moves first", "Black moves first"},
             {"Whose turn is it?", "Black"},
             {"Clear the board, but leave the kings", "Empty now: "},
             {"add a white quen on d3", "New on the board: d3"},
             {"Oops, wrong square, take the queen off again", "Done. Empty now: d3"},
             {"Clear the board", "OK: clear"},
             {"I'm done", "can't begin"},
             {"Put the white king on e1 and the black one on e8", "e1, e8"},
             {"Is this position legal?", "is the end of a game"},
             {"white pawn a2", "a2"},
             {"Is this position legal now?", "A game can begin"},
             {"Swap all pieces", "at its own end of the board, and White moves first"},
             {"fen", "4k3/p7/8/8/8/8/8/4K3 w"},
             {"fen 8/8/8/8/8/8/8/8", "no position of Chess"}})
        expect(line, fact);
    CHECK(base.m_pBoard->cellAt(6, 0)->m_stone == STONE_O);
    CHECK(base.m_pBoard->cellAt(7, 4)->m_type == type_CHESS_KING);
    expect("clear", "OK");
    CHECK(base.m_pBoard->m_setupState == setup_EDITING);
    CHECK(std::ranges::all_of(base.m_pBoard->cells(), &CELL::isFree));
    expect("Take me back to my game", "OK: cancel");

    say("Sudoku");
    QString const digit = say("Give me one number").section('"', 1, 1); // "e5=7"
    expect(digit, "Played");
    expect("Is my solution correct so far?", "All right so far");
    expect("Give me an easier one", "\"Beginner\"");
    expect("Do you have harder sudokus?", "Game, Properties has the others");
    expect("Is there a mistake?", "haven't entered");
    expect("New puzzle", "Here is a new one");
    say("Sokoban");
    expect("How do I see the solution?", "Game, Properties, Solve");
    expect("How many boxes are in place?", "0 of");
    expect("Solve", "Game is over");
    expect("Make it easier", "This is the first one. Sokoban: Level 1");
    expect("Next level", "Level 2");
    say("Minesweeper");
    say("flag a1");
    expect("How many mines are left?", "You have flagged 1, so ");
    expect("Which cells are safe?", "Nothing is open yet");
    expect("I lost, new game", "Here is a new one");
    expect("New game", "Here is a new one");
    expect("Another one, please", "Here is a new one"); // and not the one before
    CHECK(engine.m_historyLength == 0);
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
    expect("What are the rules?", "checkmate");
    expect("Who sails the sea?", "didn't understand"); // nobody has told the name
}

TEST_CASE_FIXTURE(Chatting, "every question that is understood has its answer") {
    chat::MyWord words;
    words.load(L":/resources/words.txt");
    std::atomic<bool> const stop = false;
    chat::AIMLParser parser(words, stop);
    parser.init({}, L":/resources/talk.txt");
    chat::Conversation conversation;
    conversation.m_fact = [](std::wstring const&, std::wstring const&) { return L"a fact"; };
    conversation.m_command = [](std::wstring const& line) { return line; };
    chat::Meanings meanings;
    meanings.load(chat::MEANINGS_FILE);
    for (auto const& [question, place, marks] : meanings.m_questions)
        if (!question.empty())
            CHECK_MESSAGE(!conversation.remark(parser, question).empty(),
                          QString::fromStdWString(question).toStdString());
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
        CHECK(!say("What if I can't move?").contains("find nothing"));
        for (char const* const question : {"Am I in check?", "How many pieces do I have?", "Is it over?",
                                           "Who begins?", "How do I capture?", "How does the king move?"})
            CHECK(
                !say(question).contains(QRegularExpression(R"(underst|\((p|br|b|li|board|/?h2)\b|[<{\\])")));
        game->takesClick(); // a puzzle may begin with one
        for (int step = 0; step < 3 && !game->m_isEnded; ++step) {
            if (game->m_diceGame) say("roll");
            STONE const side = engine.m_sideToMove;
            if (!game->m_isPuzzle)
                expect("Whose turn is it?", QString::fromStdWString(game->getStoneName(side)));
            if (movetext::legalMoves(*base.m_pBoard).empty()) continue; // the dice allow none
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
