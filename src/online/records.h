// What a line of the chess server means. A line counts by how it begins, so that nothing in a person's
// message is ever taken for the server's word. Arrays of two are White and Black.
#pragma once
#include "core/board/codes.h"

#include <QString>
#include <array>
#include <string>
#include <variant>
#include <vector>

namespace online {

struct Person {
    QString name;
    QString rating; // a number, "++++" for a guest, "----"; empty: not told
    QString marks;  // "(C)", "(GM)"
};

struct Terms {
    int minutes = 0, increment = 0; // the second in seconds
    bool isRated = false;
    STONE colour = STONE_FREE; // that the one who asks wants; free: any
};

// ----- login

struct LoginRefused {
    bool isPassword = false;
};
struct GuestNameTaken {}; // some servers call every guest "guest"
struct SessionBegan {
    QString name;
    bool isGuest = false;
};

// ----- lists

struct Seek {
    int number = 0;
    Person seeker;
    Terms terms;
    QString kind;
    bool isPlainChess = false;
};
struct ListedGame {
    int number = 0;
    std::array<Person, 2> players; // long names are cut
    Terms terms;
    int moveNumber = 0;
    bool isPlainChess = false, isPrivate = false;
};
struct ListedPlayer {
    Person person;
    QChar sign; // blank: free
};
struct PlayerRow {
    std::vector<ListedPlayer> players;
};
enum class List { seeks, games, players };
struct ListEnd {
    List list;
    int count = 0;
};

// ----- getting a game

struct SeekPosted {};
struct Challenge {
    Person challenger, challenged;
    Terms terms;
    bool isPlainChess = false;
    bool isResumed = false; // an adjourned game is to go on
};
struct OwnChallenge : Challenge {}; // as it went out
struct Pairing {                    // comes before the game's number
    std::array<Person, 2> players;
};
struct GameBegan {
    int number = 0;
    std::array<QString, 2> names;
    QString kind;
    bool isPlainChess = false;
    bool isResumed = false;
};
struct ObservingBegan {
    int number = 0;
};
struct ObservingEnded {
    int number = 0;
};
struct PuzzleBegan {
    int number = 0;
};

// ----- in a game

struct BoardLine {
    std::string squares; // a1, b1 ... h8; capitals are White, '-' is empty
    STONE toMove = STONE_X;
    int doubleStepFile = -1;
    std::array<bool, 4> mayCastle{}; // White short and long, Black short and long
    int quietMoves = 0;              // half-moves since a capture or pawn move
    int number = 0;
    std::array<QString, 2> names;
    int minutes = 0, increment = 0;
    std::array<int, 2> secondsLeft{};
    int moveNumber = 1;
    STONE playersSide = STONE_FREE; // the person's; free: they don't play
    bool isBlackBelow = false;
    bool isTimed = false; // a clock runs

    int halfMoves() const { return (moveNumber - 1) * 2 + (toMove == STONE_O); }
};
struct BadBoardLine {};
struct NoBoard {}; // the answer where there is no game to refresh
struct MoveRefused {
    QString reason;
};
struct ClockTold {
    bool runs = false;
};
struct MoveRow { // of the list of a game's moves
    int number = 0;
    std::array<QString, 2> moves; // in short notation; the second may be empty
};
struct MoveListEnd {};
struct Offer {
    QString name;
    QString word;      // that makes the same offer, and so accepts this one: "draw"
    QString halfMoves; // to take back; else empty
    QString text;      // a whole sentence
};
struct OfferClosed { // declined, withdrawn or accepted
    QString name;    // of the other side
    QString word;    // "match": a challenge
    QString text;    // empty: the person did it
};
struct Words {
    QString name, text;       // no name: the server answers a request
    bool isPrivate = false;   // said to the person alone
    bool isContinued = false; // these are the last words again, with more of them
};
struct ToEverybody {}; // or to all in a channel
struct GameEnded {
    int number = 0;
    QString reason;
    QString score;                    // "1-0"
    GAME_RESULT result = result_NONE; // none: aborted or adjourned
};

struct PlainText {};

using Record =
    std::variant<PlainText, LoginRefused, GuestNameTaken, SessionBegan, Seek, ListedGame, PlayerRow, ListEnd,
                 SeekPosted, Challenge, OwnChallenge, Pairing, GameBegan, ObservingBegan, ObservingEnded,
                 PuzzleBegan, BoardLine, BadBoardLine, NoBoard, MoveRefused, ClockTold, MoveRow, MoveListEnd,
                 Offer, OfferClosed, Words, ToEverybody, GameEnded>;

Record readLoginLine(QString const& line);
Record readLine(QString const& line); // after the login

} // namespace online
