#include "app/chat/chatting.h"
#include "talk/captures.h"
#include "talk/facts.h"
#include "talk/hints.h"

#include <QRegularExpression>

#include <random>

TEST_CASE_FIXTURE(Chatting, "what is taken, and what could be, is told for every way of taking") {
    struct Position {
        char const *game, *moves, *last, *next; // by the last turn; by the next: first of the other side
    };
    Position const positions[] = {
        {"Chess", "e2-e4 d7-d5", "", "White could take: pawn d5 (protected)"},
        {"Chess", "e2-e4 d7-d5 e4-d5", "pawn d5", "Black could take: pawn d5."},
        {"Chess", "e2-e4 f7-f6 d1-h5", "", "Black is in check. It comes from here: queen h5."},
        {"Checkers", "11-15 22-18 15-22", "man 18", "White could take: man 22."},
        {"Othello", "d3", "d4", "White could turn: d4, e4, d5."},
        {"Nine Men Morris", "a1 d2 a4 d3 a7", "", "could take: d2, d3."},
        {"Halma", "", "", "Nothing is in danger"},
        {"Stack 4", "d1 e1 d2 e2 d3", "", "Black could win at once: d4."},
    };
    for (auto const& [game, moves, last, next] : positions) {
        CAPTURE(moves);
        play(game, moves);
        CHECK(chat::takenByLastTurn() == QString(last).toStdWString());
        bool const isAnyTaken = !chat::takenSoFar(STONE_X).empty() || !chat::takenSoFar(STONE_O).empty();
        CHECK(isAnyTaken == (*last != '\0'));
        QString const danger = QString::fromStdWString(chat::fact(L"danger"));
        CHECK_MESSAGE(danger.contains(next), danger.toStdString());
    }
}

TEST_CASE_FIXTURE(Chatting, "looking for dangers leaves every game as it was, and each has its hints") {
    std::mt19937 random(1);
    for (BaseGame* const game : std::span(BaseGame::m_pGames, BaseGame::m_totalGames)) {
        QString const name = QString::fromStdWString(game->m_displayName);
        CAPTURE(name.toStdString());
        std::wstring const hint = chat::hintOn(*game);
        CHECK(hint != chat::hintOn(*game));
        CHECK(!QString::fromStdWString(hint).contains(QRegularExpression(R"([<{[]|&\w+;)")));
        say(name);
        say("players both");
        for (int i = 0; i < 6 && !game->m_isEnded && !game->m_isPuzzle; ++i) {
            std::vector<XMove> const moves = game->legalMoveList(engine.m_sideToMove);
            if (moves.empty()) break;
            XMove const move = moves[random() % moves.size()];
            engine.m_chosenType = move.type;
            game->doMove(base.m_pBoard->cell(move.to), base.m_pBoard->cell(move.from));
            std::wstring const before = base.m_pBoard->saveToString(engine.m_sideToMove);
            CHECK(!chat::fact(L"danger").empty());
            CHECK(!chat::fact(L"last_move").empty());
            CHECK(base.m_pBoard->saveToString(engine.m_sideToMove) == before);
        }
    }
}

TEST_CASE_FIXTURE(Chatting, "orders change the settings, and questions tell them") {
    std::pair<char const*, char const*> const lines[] = {
        {"Can you turn off the sound?", "File, Preference, Sound"},
        {"Turn off the sound.", "Done. The sounds are off."},
        {"set sound on", "Done. The sounds are on."},
        {"set sound", "The sounds are on. To change that"},
        {"Too noisy, everyone in the office can hear.", "Done. The sounds are off."},
        {"I can't hear anything when you move.", "Done. The sounds are on."},
        {"Read the moves out loud, please.", "Done. My voice is on."},
        {"Voice off", "Done. My voice is off."},
        {"set colours make the board green", "\"Forest\""},
        {"set colours the green hurts my eyes", "\"Orange\""},
        {"set colours put the old colours back", "\"Forest\""},
        {"set colours this green is dull, another one", "\"Orange\""},
        {"set colours make the orange blue", "\"Sea\""},
        {"set colours it's too bright for me", "\"Night\""},
        {"set colours I can't tell the squares apart", "\"Wood\""},
        {"set colours normal ones please", "\"Desert\""},
        {"set colours can the lines be thicker", "The lines can't be changed"},
        {"set sound not so loud", "set in your system, not here. The sounds are"},
        {"set speech speak up, I'm a bit deaf", "louder, softer or slower. My voice is on."},
        {"set size 9x9", "There is no such board. The board is 8x8."},
        {"Five minutes each.", "Each side has 5:00"},
        {"set time ten seconds a move", "up to 0:10 a move."},
        {"set time without a clock", "The game has no time limit"},
        {"set time half an hour", "Each side has 30:00"},
        {"set time my bus goes in a quarter of an hour, five minutes each", "Each side has 5:00"},
        {"set time a game that lasts ten minutes", "Each side has 5:00"},
        {"set time five minutes for me, one for you", "Both sides have the same time."},
        {"set time 10+5", "nothing is added per move. Each side has 10:00"},
        {"set time five more minutes", "Each side has 15:00"},
        {"set time turn the clock off", "The game has no time limit"},
        {"set time no clock", "The game has no time limit"},
        {"set time we don't need a clock", "The game has no time limit"},
        {"set time forty moves in two hours", "A number of moves can't have a time of its own"},
        {"set time ? can he have more time than me", "Both sides have the same time."},
        {"set time ? five minutes each", "The game has no time limit, and I think up to"},
        {"set colours ? do you have a 3D board", "The board is flat"},
        {"3+2", "nothing is added per move. Each side has 3:00"},
        {"set time blitz, 5+3", "nothing is added per move. Each side has 5:00"},
        {"set time can we add an increment", "Nothing can be added per move."},
        {"set time one more, 10 minutes each", "Each side has 10:00"},
        {"set time think longer", "\"Make it harder\". Each side has 10:00"},
        {"Turn the board round after every move.", "only this once"},
        {"set the table", "didn't understand"},
        {"Again!", "Tell me what I shall do again."},
        {"Again!", "Tell me what I shall do again."},
        {"Go", "Go"},
        {"set size 9 by 9", "Done. The board is 9x9."},
        {"set size bigger", "Done. The board is 11x11."},
        {"set size make it really big", "Done. The board is 19x19"},
        {"set size too big", "Done. The board is 15x15"},
        {"set size 15x15 takes forever, smaller", "Done. The board is 13x13"},
        {"set size this board is huge", "Done. The board is 11x11"},
        {"set size the small board", "Done. The board is 9x9"},
        {"13x13", "Done. The board is 13x13"},
        {"set size 13x13 is too much for me, can we do a small board", "Done. The board is 9x9"},
        {"option handicaps three stones, please", "Done. Handicaps: 3."},
        {"option komi 6.5", "Done. Komi: 6.5."},
        {"option komi 7.5", "The komi can be 0"},
        {"Chess", "Chess"}};
    for (auto const& [line, fact] : lines) expect(line, fact);

    say("e2e4");
    say("players second");
    CHECK(chat::fact(L"own move") == L"Black (you) has made no move yet.");
    say("players both");
    for (char const* const move : {"e7e5", "g1f3", "b8c6", "f1c4"}) say(move);
    expect("Go back to move 10.", "hasn't come to that move");
    say("dad used to push the pawn in front of the rook, no idea why"); // he tells, and wants no move
    CHECK(engine.m_moveNumber == 5);
    expect("undo 2", "It is the turn of Black");
    CHECK(engine.m_moveNumber == 1);
    expect("Take back the last ten moves.", "It is the turn of White");
    CHECK(engine.m_moveNumber == 0);
    expect("And forward again.", "OK: next");
    CHECK(engine.m_moveNumber == 1);
    expect("Can I undo a move?", "Backspace");
    expect("Oh dear, may I have that move back?", "It is the turn of White");
    expect("What did you say?", "It is the turn of White");
    CHECK(engine.m_moveNumber == 0);
}

TEST_CASE_FIXTURE(Chatting, "the window hides, grows and shrinks when it is told to") {
    expect("Is there a boss key?", "Type \"hide\"");
    CHECK(!window->isMinimized());
    expect("Boss is coming, hide this!", "out of sight");
    CHECK(window->isMinimized());
    expect("Make the board bigger!", "fills the screen now");
    CHECK(window->isMaximized());
    expect("The window is too big for my laptop.", "smaller now");
    CHECK(!window->isMaximized());
}

TEST_CASE_FIXTURE(Chatting, "moves are played that are told in words") {
    struct Telling {
        char const *game, *moves, *line, *answer;
    };
    Telling const tellings[] = {
        {"Chess", "e4 d5", "Take his pawn.", "Played: e4-d5"},
        {"Chess", "e4 e5 Qh5 Nc6", "Take the pawn with my queen.",
         "Which of these do you mean: h5-e5, h5-f7, h5-h7?"},
        {"Chess", "e4 e5 Nf3 Nc6 Bc4 Bc5", "castle short for me", "Played: e1-g1"},
        {"Chess", "e4 e5", "castle", "White's knight on g1 stand between"},
        {"Chess", "", "Move the pawn in front of my king two squares.", "Played: e2-e4"},
        {"Chess", "", "move my left knight", "Which of these do you mean: b1-a3, b1-c3?"},
        {"Chess", "", "Rook one to the left", "stand in the way"},
        {"Chess", "e4 d5", "Can my pawn take his?", "Possible now: e4-d5"},
        {"Chess", "", "P-K4", "Played: e2-e4"},
        {"Chess", "e4", "Pawn to king's bishop four", "Played: f7-f5"},
        {"Chess", "e4 d5", "PxP", "Played: e4-d5"},
        {"Chess", "", "N-B3", "Which of these do you mean: b1-c3, g1-f3?"},
        {"Chess", "", "Nb3", "not a legal move"},
        {"Chess", "", "QxP", "not a legal move"},
        {"Chess", "", "push the h pawn", "Which of these do you mean: h2-h3, h2-h4?"},
        {"Checkers", "11-15 22-18", "jump his man", "Played: 15-22"},
        {"Checkers", "", "23-19 and be damned", "\"23-19\" is not a legal move"},
        {"Checkers", "", "Move the fourth one from the left.", "Which of these do you mean: 9-13, 9-14?"},
        {"Stack 4", "", "Drop it in column 3.", "Played: c1"},
        {"Stack 4", "d1 e1", "d", "Played: d2"},
        {"Stack 4", "", "4", "Played: d1"},
        {"Stack 4", "", "far left", "Played: a1"},
        {"Gomoku", "", "Put my stone in the middle.", "Played: h8"},
        {"Sokoban", "", "Go left.", "There is a wall"},
        {"Sokoban", "", "push the box to the right", "Played: b2-c2"}};
    for (auto const& [game, moves, line, answer] : tellings) {
        CAPTURE(line);
        play(game, moves);
        expect(line, answer);
    }
}

TEST_CASE_FIXTURE(Chatting, "a beginner hears what holds in his game and his position") {
    struct Asked {
        char const *game, *moves, *question, *answer;
    };
    Asked const all[] = {
        {"Othello", "", "Do diagonals count?", "Diagonals count"},
        {"Othello", "", "Isn't this the same as go?", "In Go no stone ever turns"},
        {"Othello", "f5 d6 c3", "Which move takes the most?", "turned by g5: 2."},
        {"Checkers", "", "Which move takes the most?", "Black can't take anything now."},
        {"Othello", "", "How do I get a corner?", "Black can't go to any corner now."},
        {"Othello", "f5", "Is b1 a good move?", "There is no such move now."},
        {"Go", "", "What is komi?", "This game has no komi."},
        {"Gomoku", "", "How do I win? Is four in a row enough?", "In Gomoku five"},
        {"Breakthrough", "", "When is the game drawn?", "somebody always wins"},
        {"Go", "", "On the lines or in the squares?", "On any free crossing"},
        {"Go", "a1 d4", "How many liberties has the stone on a1?", "Liberties of a1: 2 (b1, a2)."},
        {"Go", "", "How many liberties has the stone on c3?", "There is no stone on c3."},
        {"Go", "", "Give me a head start of four stones.", "Done. Handicaps: 4."},
        {"Go", "", "no handicap", "Done. Handicaps: None."},
        {"Go", "", "Who was world champion before Carlsen?", "Anand"},
        {"Othello", "f5 d6 c3", "What flips if I go on g5?", "turns e5, f5."},
        {"Othello", "", "Does the earth go round the sun?", "If you ask what is allowed in Othello"},
        {"Nine Men Morris", "a1 b2", "Which man do I take off?", "Just now there is none"},
        {"Nine Men Morris", "a1 b2 d1 b4 g1", "Which man do I take off?", "Let me think"},
        {"Nine Men Morris", "a1 b2 d1 b4 g1", "Have I got a mill?", "White has a mill: a1, d1, g1."},
        {"Nine Men Morris", "", "Turn flying off.", "Done. Flying rules: No."},
        {"Shogi", "", "Western pieces, please.", "Done. Pieces: Western."},
        {"Othello", "", "How do I play this? I only know chess.", "Have more discs"},
        {"Halma", "d1-e2", "How far am I from the end?", "In the goal camp: Black 0 of 10, White 0 of 10."},
        {"Halma", "", "Who is ahead?", "Steps still to go: Black 47, White 47"},
        {"Halma", "", "What's the longest jump I can make?", "the farthest first: a1-c3"},
        {"Checkers", "", "Which way do I go?", "Black up from the bottom, White down from the top"},
        {"Checkers", "", "The Russian rules, please.", "Now we are playing Russian Checkers"},
        {"Checkers", "", "Have you got the big board with a hundred squares?",
         "I have International Checkers"},
        {"Checkers", "", "Enough checkers. Chess!", "Now we are playing Chess"},
        {"Checkers", "", "Where are the kings?", "Black has no king. White has no king."},
        {"Checkers", "11-15 22-18", "Have I got a jump somewhere?", "Black has to take now: 15-22."},
        {"Checkers", "11-15 22-18", "Why isn't my man a king?", "The foremost, on 15, has 4 steps to go."},
        {"Checkers", "", "Why won't the man on a3 move?", "can play 1 move: 12-16."},
        {"Checkers", "", "Why won't the man on c1 move?", "can't move now: its way is barred."},
        {"Checkers", "", "Do kings move like in chess?", "along a diagonal"},
        {"Checkers", "", "How do you play Chinese checkers?", "type \"Halma\""},
        {"Checkers", "", "Checkers is for babies, give me Go.", "Now we are playing Go"},
        {"Othello", "f5 d6", "What is mobility?", "Possible moves just now: Black 5, White 4."},
        {"Othello", "", "Place it at f5.", "Played: f5"},
        {"Checkers", "", "I want the red ones.", "The sides here are Black and White"}};
    for (auto const& [game, moves, question, answer] : all) {
        CAPTURE(question);
        play(game, moves);
        QString const reply = say(question);
        if (reply.contains("Let me think")) waitFor([&] { return !engine.m_busy; });
        CHECK_MESSAGE(reply.contains(answer), reply.toStdString());
    }
}

TEST_CASE_FIXTURE(Chatting, "moves, trades and openings are judged that are only thought of") {
    say("Chess");
    for (char const* const move : {"e4", "e5", "Nf3", "Nc6", "Bb5", "a6", "Bc6", "dc6"}) say(move);
    std::tuple<char const*, char const*, char const*> const facts[] = {
        {"told move", "Is Nxe5 sound?", "f3-e5"},
        {"told move", "Shall I play Nd4?", "isn't so good. I expect d8-d4, which takes the knight."},
        {"told move", "Should I take his queen?", "There is no such move now."},
        {"told move", "Shall I play Nd4 or Nxe5?", "I would rather play f3-e5 than f3-d4"},
        {"trade", "my rook for his bishop and two pawns", "5 for 5: a fair trade."},
        {"trade", "what's worth more, two rooks or a queen", "10 against 9."},
        {"trade", "Shall I give up my queen for a knight?", "9 for 3: you would lose by it."},
        {"whereabouts", "Where is my other bishop?",
         "The last bishop to go was taken by d7-c6. White has 1 x bishop: c1."},
        {"turns back", "Back to move 3, please", "4"},
        {"turns back", "Put it back to how it was after move two", "4"},
        {"turns back", "Let me go back to where I still had my bishop", "2"},
        {"turns back", "Take back a couple of moves", "2"},
        {"moves reaching", "guard e4", "To guard e4, White can play: d2-d3, b1-c3"},
        {"moves reaching", "How can I attack c7?", "c7"},
        {"material", "", "worth the same"},
        {"old squares", "Which square is KB3?", "KB3 is f3 for White, and f6 for Black."},
        {"named opening", "What is the Sicilian?",
         "Sicilian Defence: e2-e4, c7-c5. The main line goes on with g1-f3"},
        {"named opening", "Play the King's Indian!", "King's Indian: d2-d4, g8-f6, c2-c4, g7-g6"},
        {"named opening", "How does the Spanish go?", "Ruy Lopez: e2-e4, e7-e5, g1-f3, b8-c6, f1-b5."}};
    for (auto const& [name, question, wanted] : facts) {
        QString const told = QString::fromStdWString(
            chat::fact(QString(name).toStdWString(), nullptr, QString(question).toStdWString()));
        CHECK_MESSAGE(told.contains(wanted), (QString(question) + " -> " + told).toStdString());
    }
}

TEST_CASE_FIXTURE(Chatting, "pins, quiet moves and wins are seen in the position") {
    say("Chess");
    std::tuple<char const*, char const*, char const*> const facts[] = {
        {"4k3/4r3/8/8/4B3/8/8/4K3 w - - 12 40", "pins", "are, of White: bishop e4."},
        {"4k3/4r3/8/8/4B3/8/8/4K3 w - - 12 40", "quiet moves", "6 of the fifty."},
        {"4k3/8/8/8/8/8/4q3/4K3 w - - 0 1", "check", "It comes from here: queen e2."},
        {"4k3/8/8/8/4B3/8/8/4K2R w - - 0 1", "pins", "no piece is pinned"},
        {"8/8/4k3/8/4K3/8/4P3/8 b - - 0 1", "opposition", "White has it now"},
        {"8/8/4k3/8/8/4K3/4P3/8 b - - 0 1", "opposition", "nobody has it"},
        {"6k1/5ppp/8/8/8/8/8/R3K3 w - - 0 1", "wins at once", "White could win at once: a1-a8."},
        {"6k1/5ppp/8/8/8/8/8/R3K3 b - - 0 1", "wins at once", "White could win at once: a1-a8."},
        {"6k1/5pp1/8/8/8/8/8/R3K3 w - - 0 1", "wins at once", "Neither side"},
        {"6k1/5pp1/8/8/8/8/8/R3K3 w - - 0 1", "forced win", "I see no forced win"},
        {"7k/8/8/8/8/8/R7/1R2K3 w - - 0 1", "forced win", "White can force a win in 2 moves"},
        {"7k/8/8/8/8/8/R7/1R2K3 w - - 0 1", "best piece", "the rook"}};
    say("players both");
    for (auto const& [position, name, wanted] : facts) {
        say(QString("fen ") + position);
        QString const told = QString::fromStdWString(chat::fact(QString(name).toStdWString()));
        CHECK_MESSAGE(told.contains(wanted), (QString(position) + " -> " + told).toStdString());
    }
    say("restart");
    expect("horse to f3", "g1-f3");
}

TEST_CASE_FIXTURE(Chatting, "the pieces of chess are looked at that a question names") {
    say("Chess");
    say("players both");
    std::tuple<char const*, char const*, char const*, char const*> const facts[] = {
        {"4k3/8/2n5/4p3/8/5N2/8/4K3 w - - 0 1", "safety", "is his pawn on e5 safe",
         "Black's pawn on e5 is attacked by White's knight on f3, and guarded by Black's knight on c6."},
        {"4k3/8/8/8/8/5N2/8/4K3 w - - 0 1", "safety", "is my pawn on e4 safe",
         "There is no such pawn on e4."},
        {"4k3/8/8/8/4r3/8/4P3/4K3 w - - 0 1", "safety", "who attacks d4",
         "d4 is free, and in reach of Black's rook"},
        {"4k3/8/8/8/8/3P4/1P6/K1B5 w - - 0 1", "hindrance", "why can't my bishop go to a3",
         "White's pawn on b2 stands in the way."},
        {"4k3/8/8/8/8/8/1P1P4/K1B5 w - - 0 1", "hindrance", "my bishop won't move",
         "on b2 and d2 stand in the way"},
        {"P3k3/8/8/8/8/8/8/4K3 w - - 0 1", "hindrance", "why can't my pawn move",
         "White's pawn on a8 can't move."},
        {"4k3/4r3/8/8/8/8/4B3/4K3 w - - 0 1", "hindrance", "why can't I move my bishop",
         "can't move: the king would stand in check"},
        {"4k3/4r3/8/8/8/8/4B3/4K3 w - - 0 1", "aims", "what does his rook want",
         "attacks White's bishop on e2"},
        {"r3k3/8/8/1N6/8/8/8/4K3 w q - 0 1", "forks", "", "White can fork now, by b5-c7."},
        {"r3k3/8/8/1N6/8/8/8/4K3 w q - 0 1", "castling", "can Black castle", "Black can castle now: O-O-O."},
        {"4k3/8/8/3Pp3/8/8/8/4K3 w - e6 0 1", "en passant", "", "possible now: d5-e6"},
        {"4k3/8/8/3Pp3/8/8/8/4K3 w - e6 0 1", "passed pawns", "", "White's pawn on d5"},
        {"4k3/8/8/3P4/8/8/8/4K3 w - - 0 1", "own plan", "", "lead a pawn to the last row"}};
    for (auto const& [position, name, question, wanted] : facts) {
        say(QString("fen ") + position);
        QString const told = QString::fromStdWString(
            chat::fact(QString(name).toStdWString(), nullptr, QString(question).toStdWString()));
        CHECK_MESSAGE(told.contains(wanted), (QString(name) + ": " + question + " -> " + told).toStdString());
    }
    play("Chess", "e4 d5 exd5 Qxd5 Nc3");
    CHECK(chat::fact(L"idea") == L"b1-c3 attacks Black's queen on d5 and brings a new piece into play.");
}

TEST_CASE_FIXTURE(Chatting, "a head start takes pieces off") {
    say("Chess");
    say("players first");
    expect("Play without your queen!", "Off the board: Black queen");
    expect("Give me rook odds.", "Off the board: Black rook");
    expect("fen", "1nb1kbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w");
}

TEST_CASE_FIXTURE(Chatting, "the computer makes a person's move, and takes over a side") {
    say("Chess");
    expect("level 5", "5-");
    expect("level -3", "2-");
    expect("level -9", "1-");
    expect("level -1", "my lowest level already");
    expect("Make it harder.", "2-");
    expect("And again!", "3-");
    say("move for me");
    waitFor([&] { return !engine.m_busy && engine.m_moveNumber == 1; });
    CHECK(engine.m_sideToMove == STONE_O);
}

TEST_CASE_FIXTURE(Chatting, "a line tells which side the person wants, or who shall begin") {
    std::pair<wchar_t const*, wchar_t const*> const lines[] = {
        {L"you be white, ill be black", L"Black"},   {L"new game and she starts", L"first"},
        {L"I don't want to be black", L"White"},     {L"I'm not white, I'm black", L"Black"},
        {L"this time let him go second", L"second"}, {L"u begin", L"second"},
        {L"can you start a new game", L""},          {L"i want to start again", L""}};
    for (auto const& [line, side] : lines) CHECK(chat::fact(L"wanted", nullptr, line) == side);

    say("Tablut");
    CHECK(chat::fact(L"wanted", nullptr, L"I'd rather be the king's side") == L"White");
    CHECK(chat::fact(L"wanted", nullptr, L"can i be the attackers") == L"Black");
}

TEST_CASE_FIXTURE(Chatting, "a line tells which level is wanted, though in other words") {
    std::pair<wchar_t const*, wchar_t const*> const lines[] = {
        {L"make it very easy, she is 7", L"lowest"},
        {L"halfway please", L"medium"},
        {L"a notch below the top", L"hard"},
        {L"I beat you on four, so take level five now", L"5"},
        {L"a rematch, but a bit harder", L"+1"},
        {L"again, and don't be so mean", L"-1"},
        {L"that was hard, again", L""},
        {L"new game", L""}};
    for (auto const& [line, level] : lines) CHECK(chat::fact(L"wanted_level", nullptr, line) == level);
}

TEST_CASE_FIXTURE(Chatting, "a line of moves is put on the board, told again, and compared with the book") {
    say("Chess");
    say("players both");
    expect("e4 e5", "These moves are on the board. It is the turn of White");
    expect("What opening is this?", "this is: King's Pawn Game. It can become: ");
    expect("d2 d4", "Played: d2-d4.");
    expect("exd4 Qxd4", "These moves are on the board. It is the turn of Black");
    expect("1. e4 e5 2. Nf3 Nc6", "These moves are on the board");
    CHECK(engine.m_moveNumber == 4);
    expect("What was move 2?", "Move 2 was g1-f3 b8-c6.");
    CHECK(chat::fact(L"moves played") == L"The moves so far: 1. e2-e4 e7-e5, 2. g1-f3 b8-c6.");
    CHECK(chat::fact(L"book moves").find(L"f1-b5") != std::wstring::npos);
    expect("1. e4 e5 2. Kf2", "\"Kf2\" is not a legal move there");
    CHECK(engine.m_moveNumber == 4);
    CHECK(!say("Forget it, start over.").contains("change nothing"));
    CHECK(engine.m_moveNumber == 0);
}

TEST_CASE_FIXTURE(Chatting, "the computer can be hurried") {
    engine.m_moveTimeLimit = 0;
    say("Set the highest level!");
    say("fen r3k2r/pp1n1ppp/2p1pn2/q7/2BP4/2N1PN2/PP3PPP/R2QK2R w KQkq - 0 1");
    say("You begin.");
    engine.startComputer();
    REQUIRE(engine.m_busy);
    expect("Move now!", "the best I have found");
    waitFor([&] { return !engine.m_busy; });
    CHECK(engine.m_moveNumber == 1);
}
