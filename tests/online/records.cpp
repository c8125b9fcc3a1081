#include "online/records.h"

#include "online/lines.h"

#include <doctest/doctest.h>

using namespace online;

namespace {

QString const AFTER_E4 =
    "<12> rnbqkbnr pppppppp -------- -------- ----P--- -------- PPPP-PPP RNBQKBNR B 4 1 1 1 0 0 7 "
    "GuestABCD GuestWXYZ -1 5 2 39 39 300 -3 1 P/e2-e4 (0:00) e4 0 0 0";

template<class Kind>
Kind read(QString const& line) {
    Record const record = readLine(line);
    REQUIRE_MESSAGE(std::holds_alternative<Kind>(record), line.toStdString());
    return std::get<Kind>(record);
}

} // namespace

TEST_CASE("bytes become the same lines wherever the packets are cut") {
    std::string const bytes =
        "Hello\n\rlogin: \xff\xfb\x01password: \xff\xfc\x01\xff\xf1\n\r\afics% fics% Ann says: a\n\r"
        "\\   fics% b\n\rpassword: \n\r\n\r\\   <12>\n\rfics% ";
    std::vector<Line> const expected{{Line::whole, "Hello", {}},
                                     {Line::question, "login: ", {}},
                                     {Line::question, "password: ", {}},
                                     {Line::whole, "", {}},
                                     {Line::prompt, {}, {}},
                                     {Line::whole, "Ann says: a", {}},
                                     {Line::continuation, "\\   fics% b", "Ann says: a fics% b"},
                                     {Line::whole, "password: ", {}},
                                     {Line::whole, "", {}},
                                     {Line::continuation, "\\   <12>", {}}};
    for (size_t size = 1; size <= bytes.size(); ++size) {
        LineReader reader;
        std::vector<Line> lines;
        for (size_t at = 0; at < bytes.size(); at += size)
            for (Line const& line : reader.read(bytes.substr(at, size))) lines.push_back(line);
        CHECK(lines == expected);
    }
}

TEST_CASE("a line without end is cut, and its rest is no line") {
    std::vector<Line> const lines = LineReader().read(std::string(LineReader::LONGEST_LINE, 'a') +
                                                      AFTER_E4.toStdString() + "\n\rnext\n\r");
    REQUIRE(lines.size() == 2);
    CHECK(lines[0].text.size() == LineReader::LONGEST_LINE);
    CHECK(lines[1].text == "next");
}

TEST_CASE("a board line is read, unless something is wrong with it") {
    auto const board = read<BoardLine>(AFTER_E4);
    CHECK(board.squares == "RNBQKBNRPPPP-PPP------------P-------------------pppppppprnbqkbnr");
    CHECK(board.toMove == STONE_O);
    CHECK(board.doubleStepFile == 4);
    CHECK(board.mayCastle == std::array{true, true, true, false});
    CHECK(board.number == 7);
    CHECK(board.names[1] == "GuestWXYZ");
    CHECK(board.secondsLeft == std::array{300, -3});
    CHECK(board.halfMoves() == 1);
    CHECK((!board.isTimed && read<BoardLine>(AFTER_E4.chopped(4)).isTimed)); // the second an older server's
    // What the position doesn't need never costs the board.
    CHECK(read<BoardLine>("<12> r---k--- -P------ -------- ---pP--- -------- -------- -------- -----RK- "
                          "W -1 0 0 0 0 -2 1 Ben Ann 1 5 2 6 6 301 300 31 P/d7-d5 (0:02) d5 0 1")
              .quietMoves == 0);
    for (char const* const clock : {"-19429262", "99999999999999"})
        read<BoardLine>(QString(AFTER_E4).replace("300 -3", QString(clock) + " -3"));

    std::pair<char const*, char const*> const faults[] = {
        {" e4 0 0 0", ""},       {"300", "soon"},    {"RNBQK", "RNBQ-"}, {"rnbq", "rnbk"},
        {"----P---", "---P---"}, {"PPPP-", "PPPX-"}, {" B 4", " B 8"},   {" B ", " X "}};
    for (auto const& [good, bad] : faults) read<BadBoardLine>(QString(AFTER_E4).replace(good, bad));
}

TEST_CASE("the rows of the lists are told by their form") {
    auto const row = read<PlayerRow>(
        "1685^PlayerA            ---- PlayerB(C)         ++++.GuestABCD(U)   998P:Dan(*)(GM)");
    REQUIRE(row.players.size() == 4);
    CHECK(row.players[0].sign == '^');
    CHECK(row.players[1].person.marks == "(C)");
    CHECK(row.players[2].person.name == "GuestABCD");
    CHECK(row.players[3].person.rating == "998P");

    auto const game =
        read<ListedGame>("  2 2274 PlayerA     ++++ GuestABCD  [ bu  2  12]   2:34 -  1:47 (39-39) B:  3");
    CHECK((game.number == 2 && game.terms.increment == 12 && game.moveNumber == 3 && game.isPlainChess));
    auto const other = read<ListedGame>(" 12 1500 Ann  1600 Bob [pzr120   0] 1:02:34 -  1:47 (39-39) W: 13");
    CHECK((other.isPrivate && !other.isPlainChess && other.terms.isRated && other.terms.minutes == 120));
    read<PlainText>(" 25 (Exam.    0 PlayerB        0 PlayerB   ) [ uu  0   0] W:  1");

    auto const seek =
        read<Seek>(" 14 ++++ GuestABCD          15   0 unrated standard   [black]     0-9999 m");
    CHECK(
        (seek.number == 14 && seek.terms.minutes == 15 && seek.terms.colour == STONE_O && seek.isPlainChess));
    CHECK(
        !read<Seek>(" 37 1927 PlayerB(C)          2  12 rated   suicide                0-9999").isPlainChess);
    CHECK(read<Seek>("  0 1500 Ann 20 30 rated non-standard").isPlainChess);

    CHECK(read<ListEnd>("1 ad displayed.").list == List::seeks);
    CHECK(read<ListEnd>("  2 games displayed.").list == List::games);
    CHECK(read<ListEnd>(" 3 players displayed (of 3). (*) indicates system administrator.").count == 3);
}

TEST_CASE("challenges, offers and ends") {
    auto const challenge = read<Challenge>("Challenge: Ann ( 998) [black] GuestABCD (++++) rated blitz 5 0.");
    CHECK((challenge.challenger.rating == "998" && challenge.terms.colour == STONE_O &&
           challenge.terms.isRated));
    CHECK(!read<Challenge>("Challenge: Ann (1500) GuestABCD (++++) unrated wild/fr 5 0.").isPlainChess);
    auto const resumed =
        read<Challenge>("Challenge: Ben (----) Ann (----) unrated wild 5 0 Loaded from blitz/0 (adjourned).");
    CHECK((resumed.isPlainChess && resumed.isResumed && resumed.terms.minutes == 5));
    auto const own = read<OwnChallenge>("Issuing: Ann (----) Ben (----) rated blitz 5 2.");
    CHECK((own.challenged.name == "Ben" && own.terms.isRated));
    auto const game = read<GameBegan>("{Game 7 (Ann vs. Bob) Continuing rated standard match.}");
    CHECK((game.isPlainChess && game.isResumed));
    CHECK(read<Offer>("Ann would like to abort the game; type \"abort\" to accept.").text ==
          "Ann would like to abort the game.");
    CHECK(read<OfferClosed>("Ben withdraws the match offer.").word == "match");
    CHECK(read<OfferClosed>("You decline the draw request from Ann.").word == "draw");
    read<MoveRefused>("Game clock is paused, use \"unpause\" to resume.");
    CHECK(read<MoveRow>("  2.  Nf3     (0:01)").moves[1].isEmpty());

    std::pair<char const*, GAME_RESULT> const ends[] = {
        {"1-0", result_X_WON}, {"0-1", result_O_WON}, {"1/2-1/2", result_DRAW}, {"*", result_NONE}};
    for (auto const& [score, result] : ends)
        CHECK(read<GameEnded>(QString("{Game 7 (Ann vs. Bob) Bob resigns} ") + score).result == result);
}

TEST_CASE("whatever a person's message holds, it is only words") {
    for (QString const start : {"Eve tells you: ", "Eve[7] says: ", "Eve(1500)[7] kibitzes: "})
        for (QString const& text :
             {AFTER_E4, QString("{Game 7 (Ann vs. Bob) Bob resigns} 1-0"),
              QString("puzzlebot(TD)(----)[127] kibitzes: You solved"), QString("Illegal move")}) {
            auto const words = read<Words>(start + text);
            CHECK((words.name == "Eve" && words.text == text));
        }
}
