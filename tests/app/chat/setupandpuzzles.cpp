#include "app/chat/chatting.h"
#include "core/board/cell.h"
#include "talk/commands.h"
#include "talk/facts.h"

namespace {

struct Telling : Chatting {
    using Lines = std::initializer_list<std::pair<char const*, char const*>>;

    // The answer to the command, or of the fact to a question, must be or begin so.
    void runs(Lines lines) {
        for (auto const& [line, answer] : lines)
            check(line, chat::runCommand(QString(line).toStdWString()), answer);
    }
    void tells(char const* fact, Lines questions) {
        for (auto const& [question, answer] : questions)
            check(question,
                  chat::fact(QString(fact).toStdWString(), nullptr, QString(question).toStdWString()),
                  answer);
    }
    static void check(char const* line, std::wstring const& answer, char const* expected) {
        QString const text = QString::fromStdWString(answer);
        CHECK_MESSAGE((*expected ? text.startsWith(expected) : text.isEmpty()),
                      (line + (" -> " + text) + " (wanted: " + expected + ")").toStdString());
    }

    void begin(char const* game, std::wstring const& start) {
        say(game);
        engine.startNewGame({}, start);
    }
};

} // namespace

TEST_CASE_FIXTURE(Telling, "pieces are put and removed by words, and that can be undone") {
    runs({{"remove all pawns", ""}}); // no position is being set up
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"remove the rook off a8", "Done. Empty now: a8."},
          {"place the knight from b1 to c3", "Done. The white knight stands on c3 now."},
          {"undo", "Done"},
          {"place move the rook from a1 to b1",
           "Done. The white rook stands on b1 now, in place of the white knight."},
          {"undo", "Done"},
          {"place swap the white king and queen", "Done. They have changed places."},
          {"undo", "Done"},
          {"place swap the bishop on c1 with the knight on b1", "Done. They have changed places."},
          {"undo", "Done"},
          {"remove leave the black queen out", "Done. Empty now: d8."},
          {"undo", "Done"},
          {"remove the rook on b8", "On b8 stands a black knight."},
          {"remove the white knight", "Which of them? They stand on b1, g1."},
          {"remove two pawns", "Done. Empty now: a2, b2. To lose others"},
          {"undo", "Done"},
          {"remove the notes", ""},
          {"remove everything but the walls", ""},
          {"remove only the queens", "Done. Empty now: d1, d8."},
          {"remove all the black pawns and the white bishops", "Done. Empty now: a7, b7, c7,"},
          {"place Only kings and pawns, please", "Done. Empty now: a1, b1, g1, h1, b8, c8, f8, g8, h8."},
          {"undo", "Done"},
          {"remove all the pieces, leave the black ones", "Done. Empty now: a1, b1, e1, g1, h1, a2,"},
          {"clear", "OK"},
          {"undo", "Done"},
          {"undo", "Here I can take back only"},
          {"clear", "OK"},
          {"place Black: Kh8, pawns g7 and h7. White: Kb1, Qc4. Black to move.",
           "Done. Only these are on the board: h8, g7, h7, b1, c4."},
          {"place black rooks on the whole eighth row but one", "Done. New on the board: a8, b8,"},
          {"place kings on e1 and e8", "Done. New on the board: e1, e8. I had to guess"},
          {"place swap the queen on c4 for a knight", "Done. On c4 stands a white knight now."},
          {"place white Kg1 Ra1, black Kg8", "Done. Only these are on the board: g1, a1, g8."}});
    CHECK(base.m_pBoard->m_setupSide == STONE_O);
    tells("standing", {{"What is on a1 and c4?", "a1: white rook; c4: nothing."},
                       {"And in the top right corner?", "h8: nothing."},
                       {"What is on the board?", "White: rook a1, king g1. Black: king g8."}});
    tells("setup check", {{"", "Nobody is in check."}});
    tells("setup limit", {{"", "Put as many as you like, but each side has exactly one king"}});
    runs({{"place two kings against one", "Each side has one king"},
          {"place make all the rooks kings", "Each side has one king"},
          {"place emptied make c3 empty", "c3 is empty."},
          {"place give black three more", "Done. New on the board: black pawn"},
          {"place put a black runner on c five", "Done. New on the board: c5."},
          {"place no, he should be one to the right", "Done. The black bishop stands on d5 now."},
          {"place start the normal one, but only the pawns and kings",
           "Done. They stand where they begin: e1, a2,"}});
    say("change player");
    runs({{"place", "Done. The pieces stand"}});
    CHECK(base.m_pBoard->m_setupSide == STONE_X);
    tells("danger", {{"is my king attacked", "Nothing is in danger"}});
    say("cancel");
    say("Checkers");
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"remove the one on 14", "14 is empty."},
          {"remove the men on 21 and 22", "Done. Empty now: 22, 21."},
          {"place white men on 14, 15 and 18, black king on 7", "Done. New on the board: 14, 15, 18, 7."},
          {"place a white king in the bottom corner", "Done. New on the board: 4."},
          {"place a white king in the top left corner",
           "No piece can stand there; the nearest cell for one is 28."},
          {"place just 3 against 2",
           "Done. Only these are on the board: black man 2, 3, 1; white man 31, 30."},
          {"place three kings against one",
           "Done. Only these are on the board: black king 2, 3, 1; white king 31."},
          {"place 5 against 4 kings",
           "Done. Only these are on the board: black king 2, 3, 1, 4, 7; white king"},
          {"place black on every dark square", "Done. New on the board: 4, 3, 2, 1, 8, 7,"},
          {"place clear the top two rows", "Done. Empty now: 28, 27, 26, 25, 32, 31, 30, 29."},
          {"place 9 and 10 off", "Done. Empty now: 10, 9."},
          {"place turn 2 of my men into kings", "Done. Changed: 4, 3."},
          {"place black king 1 white king 32", "Done. New on the board: 1, 32."},
          {"place king it", "That is so already."},
          {"place 32 shouldn't be there", "Done. Empty now: 32."},
          {"place actually just one", ""},
          {"place clear the board, white king on 30", "OK: clear. Done. New on the board: 30."},
          {"place three men each in the corners", "I'm not sure"},
          {"place black on 1 to 12", "Done. New on the board: 4, 3, 2, 1, 8, 7, 6, 5, 12, 11, 10, 9."},
          {"place change all the black ones to white", "Done. Changed: 4, 3, 2, 1, 8,"}});
    tells("setup limit", {{"", "Each side can have up to 12 pieces"}});
}

TEST_CASE_FIXTURE(Telling, "in set-up a piece is named by what stands there, or as the last one") {
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"place move the white king over to g1",
           "Done. The white king stands on g1 now, in place of the white knight."},
          {"place that pawn on e4 should be on e5", "e4 is empty."},
          {"place c1 bishop to f4", "Done. The white bishop stands on f4 now."},
          {"place take off my queen's rook", "Which of them?"}, // of two people's
          {"place no knights for either side", "Done. Empty now: b1, b8, g8."},
          {"place swap the rooks and the bishops", "Done. They have changed places."},
          {"place the usual position, but white hasn't got a queen",
           "Done. The pieces stand as a game begins, without those on d1."},
          {"place take the rook off a1 and put it on d1", "Done. Empty now: a1. Done. New on the board: d1."},
          {"undo", "Done"},
          {"place just two kings and a white rook",
           "Done. Only these are on the board: white king e1; black king e8; white rook a1."},
          {"place Two black pawns, a7 and b7.", "Done. New on the board: a7, b7."},
          {"place a black queen on d8", "Done. New on the board: d8."},
          {"place oops I meant e7", "Done. The black queen stands on e7 now."},
          {"place no sorry, white", "Done. On e7 stands a white queen now."},
          {"place no, a knight", "Done. On e7 stands a white knight now."},
          {"place one to the left", "Done. The white knight stands on d7 now."},
          {"place white pawns in front of the white king", "Done. New on the board: e2, d2, f2."},
          {"place qe7 to e5", "e7 is empty."},
          {"place could you put a rook next to the black king", "Done. New on the board: f8."},
          {"place move it next to the white king", "Done. The black rook stands on f1 now."},
          {"place put the pawns back", "Done. They stand where they begin: a2,"},
          {"place the red ones on e4", "Nobody is red here."},
          {"place", "Done"},
          {"place take a knight from each side", "Done. Empty now: b1, b8."},
          {"place take away all my pawns except the middle two",
           "Done. Empty now: a2, b2, c2, f2, g2, h2, a7,"},
          {"place give white another queen", "Done. New on the board: white queen "},
          {"place h4", "Done. The white queen stands on h4 now."},
          {"place the one in the paper", ""},
          {"place black pawns from a7 to h7", "Done. New on the board: a7, b7, c7, d7, e7, f7, g7, h7."},
          {"place make a7 white", "Done. On a7 stands a white pawn now."},
          {"place a knight instead of the pawn on a7", "Done. On a7 stands a white knight now."},
          {"place take the pawn on b7 off if the ghost agrees", "Done. Empty now: b7."}, // a reason
          {"place put the haunted pawn on b7", "I'm not sure that I understood all of that, so nothing"},
          {"place put the pawns back but not the white ones", "I'm not sure"}, // a part would be left out
          {"place swap my rook and the one next to it", "I'm not sure"},
          {"place a white rook on h4, no sorry, on h5", "Done. New on the board: h5."},
          {"place h6 rook, g6 knight", "Done. New on the board: h6, g6."},
          {"place I only want kings and rooks, the rest can go", "Done. Empty now: c1, d1, f1,"},
          {"place delete the other pieces", ""}, // which ones?
          {"place black only gets his king", "Done. Empty now:"},
          {"place black only gets his king and two queens",
           "Done. New on the board: black king e8; black queen"},
          {"remove the haunted house", ""},
          {"undo", "Done"}});
    expect("rnbqkbnr/pppppppp/8/8/8/8/PPPPPPPP/RNBQKBNR w KQkq - 0 1", "The position is set up");
}

TEST_CASE_FIXTURE(Telling, "in set-up an order may refer to what was said before") {
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"clear", "OK"},
          {"place white king e1, black king h8", "Done. New on the board: e1, h8."},
          {"place now give black three pawns in front of him", "Done. New on the board: h7, g7, f7."},
          {"place give white three pawns in front of his king", "Done. New on the board: e2, d2, f2."},
          {"place put a knight to the left of the white king", "Done. New on the board: d1."},
          {"place oh no, the other side of the king please", "Done. The white knight stands on f1 now."},
          {"place the black king belongs on g8, not on h8", "Done. The black king stands on g8 now."},
          {"place I want horses instead of the white pawns", "Done. Changed: d2, e2, f2."},
          {"place make that one black", "I don't know which"},
          {"place I put a queen on h1", "Done. New on the board: h1."},
          {"place make that one black", "Done. On h1 stands a black queen now."},
          {"place a white king on 29", "This board has no cell 29."},
          {"place the rook can't stand there", ""},
          {"place one black rook on a8, nothing else", "Done. Only these are on the board: a8."},
          {"place put all the pawns back, and the two kings", "Done. They stand where they begin: a2"},
          {"place start the usual one, but the white king is on g1 and the rook on f1",
           "Done. The pieces stand as a game begins. Done. The white king stands on g1 now"},
          {"place start the normal position, but black has no f pawn",
           "Done. The pieces stand as a game begins, without those on f7."},
          {"place W: Kg1, Pa2; B: Kg8", "Done. Only these are on the board: g1, a2, g8."}});
}

TEST_CASE_FIXTURE(Telling, "what an order leaves out in set-up is as it was said before") {
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"place white king g1, black king g8, white pawn a2", "Done. Only these"},
          {"place a white queen on a1", "Done. New on the board: a1."},
          {"place oops i meant b1, move it there", "Done. The white queen stands on b1 now."},
          {"place and the same for black", "Done. New on the board: b8."},
          {"place 8 white pawns on the second row", "Done. New on the board: d2, e2,"},
          {"place the same for black on row 7", "Done. New on the board: e7, d7,"},
          {"place take the white queen off", "Done. Empty now: b1."},
          {"place and the black one", "Done. Empty now: b8."},
          {"place and the pawn on h7", "Done. Empty now: h7."},
          {"place a white rook on a1", "Done. New on the board: a1."},
          {"place the other one on h1", "Done. New on the board: h1."},
          {"place swapped", "Done. Each side has what the other had, at its own end of the board, and Black"},
          {"place the white king on f1", "Done. The white king stands on f1 now."},
          {"place the other king on c8", "Done. The black king stands on c8 now."}});
    say("cancel");
    say("Tablut");
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"place only the king and his guards, take all the attackers away", "Done. Empty now: d1, e1,"},
          {"place two attackers next to the king", "Done. New on the board: "}});
    say("cancel");
    say("Othello");
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"place black on the left edge", "Done. New on the board: a1, a2, a3, a4, a5, a6, a7, a8."},
          {"place the same on the right", "Done. New on the board: h1, h2, h3, h4, h5, h6, h7, h8."},
          {"place d5 and e4 should be white, d4 and e5 black",
           "Done. Changed: e4, d5. Done. Changed: d4, e5."},
          {"place remove both", "Done. Empty now: d4, e5."},
          {"place swapped", "Done. The pieces have changed their colours, and White moves first now."}});
    say("cancel");
    say("Checkers");
    base.m_pBoard->setSetupMode(setup_EDITING);
    runs({{"place mirrored mirror it", "Left and right can't be exchanged here"},
          {"place only kings, one each", "Done. Only these are on the board: black king 2; white king 31."},
          {"place and a man each", "Done. New on the board: "}});
}

TEST_CASE_FIXTURE(Telling, "in minesweeper only what the numbers prove is told") {
    // Mines on a1, c1, e1, g1 and, beyond the opened row, on a8 and h8.
    std::wstring start;
    for (int cell = 0; cell < 64; ++cell)
        start += cell == 0 || cell == 2 || cell == 4 || cell == 6 || cell == 56 || cell == 63 ? L"ka" : L"aa";
    begin("Minesweeper", start + L",");
    tells("mine safe", {{"", "Nothing is open yet"}});
    say("d4"); // opens all but the ends
    tells("mine safe", {{"", "The numbers prove that these are safe: "}});
    tells("mine cell",
          {{"Is a1 safe?", "a1 hides a mine: the 1 on a2 touches no more cells that can hide one."},
           {"Is b1 safe?", "b1 is safe: the 2 on b2 has all its mines already: a1, c1."},
           {"Is d4 safe?", "d4 is open."}});
    say("flag b1");
    tells("mine flags", {{"", "The numbers prove that there is no mine on b1"}});
    say("a1");
    tells("mine hit", {{"", "The numbers proved the mine on a1"}});
    tells("mine flags", {{"", "These flags stood on no mine: b1"}});
}

TEST_CASE_FIXTURE(Telling,
                  "of a sudoku the row, column, box, cell and digit are told that a question names") {
    std::wstring const solution =
        L"123456789456789123789123456234567891567891234891234567345678912678912345912345678";
    std::wstring givens = solution;
    for (wchar_t& digit : givens)
        if (digit <= L'2') digit = L'0'; // either fits everywhere
    begin("Sudoku", givens + solution + L",");
    say("b1=2");
    say("a2=2"); // already in this box
    tells("solvable", {{"", "Nothing has gone wrong"}});
    say("g2=2");
    say("h2=1");
    tells("solvable",
          {{"", "It can't be solved from here: move 2, g2=2, was the mistake. \"undo 2\" takes you back"}});
    tells("turns back", {{"Back to the last correct state", "2"}, {"Take back three", "3"}});
    tells("sudoku entered", {{"", "You have entered 3 of the 18 digits"}});
    tells("sudoku solution",
          {{"The answers of row 2", "From a2 to i2: 4, 5, 6, 7, 8, 9, 1, 2, 3."}, {"The answers", ""}});
    tells("sudoku places", {{"Where can the 1 go in the top row?", "The 1 still fits here: a1."},
                            {"Can the ones go in the middle box?", "The 1 still fits here: f5, d6."},
                            {"Which ones are left?", "1 belongs on a1"}});
    tells("sudoku fitting",
          {{"What goes in the top left corner?", "1 belongs on a1: no other digit fits there."},
           {"the first row, second column", "b1 holds the 2 of yours."},
           {"what can go on a4", "These digits fit a4 now: 1, 2. But it has to be the 2: its "}});
    tells("sudoku missing",
          {{"What is missing in row 1?", "These digits are still missing: 1."},
           {"What does the last row need?", "These digits are still missing: 1, 2."},
           {"Which could still go in row 1, column 1?", "Only one digit fits a1: 1."},
           {"The top row has 3, 4 and 5, what's missing?", "These digits are still missing: 1."},
           {"How many nines are left?", "No 9 is missing"}});
    tells("sudoku fitting", {{"what goes in the middle of the top box", "e2 holds the 8"}});
    tells("sudoku cell", {{"which cells are certain", "Certain at a glance are 4 cells: a1,"},
                          {"only the row, please", "Look at row 1."}});
    tells("sudoku digit",
          {{"give me two hints", "1 belongs on a1: no other digit fits there. 2 belongs on a4: its"}});
    tells("sudoku fullest",
          {{"which row is nearly full", "Nearest to complete is row 1 (1 missing). It lacks 1."}});
    tells("sudoku technique", {{"", "These are wrong: g2, h2."}});
    tells("sudoku standing", {{"Show me all the 2s", "The 2 stands on b1, g2."},
                              {"What is in row 1?", "From a1 to i1: none, 2, 3, 4, 5, 6, 7, 8, 9."}});
    tells("named move", {{"r2c8 is a 1", "h2=1"}});
    runs({{"erase the wrong ones", "Done: clear g2, clear h2."},
          {"fill in one box for me", "Done: a1=1."},
          {"erase a1", "Done: clear a1."},
          {"fill in the 1s of the top row", "Done: a1=1."},
          {"fill in the middle box", "Done: f5=1, d6=2."},
          {"erase the 1 in the top left corner", "Done: clear a1."},
          {"erase the 3 in the top row", "There is no such digit of yours."},
          {"fill in the easy ones of row 3 and leave the rest", "Done: d3=1, e3=2."},
          {"erase the number I just entered", "Done: clear e3."}});
    for (auto const& [line, answer] : Lines{{"c2 is a 2", "c2 holds the 6, which belongs to the puzzle."},
                                            {"put a 5 in a1", "No 5 fits a1: its row has one on e1."},
                                            {"r1c2=1", "Played: b1=1."}})
        check(line, chat::runCommand(L"play " + QString(line).toStdWString()), answer);
    say("erase the wrong ones");
    tells("sudoku technique", {{"", "Singles are enough here"}});
    base.m_pGame->giveUp();
    tells("sudoku entered", {{"", "You gave up, so the solution is on the board."}});
}

TEST_CASE_FIXTURE(Telling, "a puzzle is played on by itself, step by step, to its end") {
    for (std::string const game : {"Sokoban", "Puzzle 15", "Knight's Tour"}) {
        CAPTURE(game);
        say(game.c_str());
        if (game == "Sokoban") engine.startNewGame({}, L"#######|#@--.-#|#-$-$-#|#--.--#|#######,");
        for (int step = 0; step < 400 && !base.m_pGame->m_isEnded; ++step) say("step");
        CHECK(base.m_pGame->m_result == result_X_WON);
    }
}

TEST_CASE_FIXTURE(Telling, "in minesweeper the sure cells are opened and the sure mines flagged") {
    std::wstring start; // mines on a1, c1, e1 and g1, and one beyond
    for (int cell = 0; cell < 64; ++cell)
        start += cell == 0 || cell == 2 || cell == 4 || cell == 6 || cell == 56 || cell == 63 ? L"ka" : L"aa";
    begin("Minesweeper", start + L",");
    runs({{"sweep", "Nothing is open yet"},
          {"step", "Done: a1. I guessed, and hit a mine."},
          {"undo", "OK"},
          {"play d4", "Played"},
          {"sweep everything around b2", "Done: b1."},
          {"undo", "OK"},
          {"sweep one", "Done: "},
          {"sweep", "Done: "}});
    for (int turn = 0; turn < 5 && !base.m_pGame->m_isEnded; ++turn)
        for (char const* const order : {"sweep", "sweep flags"}) say(order);
    CHECK(base.m_pGame->m_result == result_X_WON);
}

TEST_CASE_FIXTURE(Telling, "a puzzle knows which move has spoilt it, and how to go back") {
    say("Sokoban");
    runs({{"level 99", "There is no such level"}, {"level 2", "Here it is. Sokoban: Level 2"}});
    begin("Sokoban", L"#####|#@--#|#-$-#|#--.#|#####,");
    tells("shortest solution",
          {{"", "Steps in the shortest solution of this level: 5. Pushes among them: 2."}});
    tells("boxes", {{"", "Boxes here: 1, goals: 1, so every box is needed."}});
    for (char const* const walk : {"b2-b4", "b4-c4"}) say(walk);
    tells("solvable", {{"", "Nothing has gone wrong"}});
    tells("told moves",
          {{"Can I push the box up?", "Possible now: c4-c3. But after that it can't be solved"}});
    for (char const* const push : {"c4-c3", "c3-b3"}) say(push); // the box stands at the wall above
    tells("solvable", {{"", "It can't be solved from here: move 3, c4-c3,"}});

    say("Knight's Tour");
    int moves = 0;
    while (!base.m_pGame->m_isEnded) {
        XMove const jump = base.m_pGame->legalMoveList(STONE_X).front();
        engine.doMove(mtype_PERMANENT, base.m_pBoard->cell(jump.to), base.m_pBoard->cell(jump.from));
        ++moves;
    }
    QString const answer = QString::fromStdWString(chat::fact(L"solvable"));
    int const sound = answer.section("move ", 1).section(',', 0, 0).toInt() - 1;
    REQUIRE_MESSAGE(sound >= 0, answer.toStdString());
    while (moves-- > sound) say("undo");
    tells("solvable", {{"", "Nothing has gone wrong"}});
}

TEST_CASE_FIXTURE(Telling, "puzzles take orders as people give them") {
    struct Order {
        char const *game, *line, *answer;
    };
    Order const orders[] = {{"Sudoku", "give me a hard one", "set to level 5"},
                            {"Sudoku", "a medium one please", "set to level 4"},
                            {"Sudoku", "give me an easy one", "set to level 2"},
                            {"Sudoku", "something really hard, it's a long night", "set to level 6"},
                            {"Sudoku", "this is too hard, give me an easy one", "set to level 2"},
                            {"Sudoku", "this is too hard, give me a hint", "its digit is certain"},
                            {"Sudoku", "fill in all the pencil marks", "a cell holds one digit"},
                            {"Sudoku", "fill in all the 4s for me", "=4"},
                            {"Sudoku", "do the next one for me", "Done: "},
                            {"Sudoku", "what can go in the midle square", "e5"},
                            {"Minesweeper", "hexagons please", "Done. The board is one of hexagons."},
                            {"Minesweeper", "give me the biggest one", "11x11, the largest"},
                            {"Minesweeper", "flag b4 and b5", "flag b5"},
                            {"Minesweeper", "how many mines touch b4", "The numbers don't tell"},
                            {"Sokoban", "go", "You can play"}, // and not the game of Go
                            {"Sokoban", "I'm stuck", "Push the box on c2 right."},
                            {"Sokoban", "I'm stuck, start the level again.", "at its beginning already"},
                            {"Sokoban", "rrr", "Played: b2-c2."},
                            {"Sokoban", "did I win?", "You have solved it."},
                            {"Sokoban", "undo undo undo", "OK: undo."},
                            {"Sokoban", "go to the last level", "Level 20 of 20"},
                            {"Sokoban", "Something in between, not too hard.", "Level 11 of 20"},
                            {"Sokoban", "I'd rather do the second level now.", "Level 2"},
                            {"Minesweeper", "open around c3", "so I open none"},
                            {"Minesweeper", "take the flag off b4", "unflag b4"},
                            {"Minesweeper", "take the flag off b4", "There is no flag on b4"},
                            {"Minesweeper", "sweep remove that flag", "Done: unflag b5."},
                            {"Puzzle 15", "Where does the 10 go?", "belongs on b3: row 3"},
                            {"Puzzle 15", "shuffle them", "The tiles are shuffled."},
                            {"Puzzle 15", "do the next one for me", "That is done"},
                            {"Puzzle 15", "this is too hard, do it for me", "Game is over."},
                            {"Knight's Tour", "make it harder", "The board is"}};
    for (auto const& [game, line, answer] : orders) {
        say(game);
        expect(line, answer);
    }
}
