// What an engine is asked, and what it answers. A request tells the whole game, so that no driver has to
// remember one.
#pragma once

#include "core/board/move.h"

#include <algorithm>
#include <ctime>
#include <optional>
#include <string>
#include <vector>

class ExternalEngine;

namespace engines {

struct SpeltMove {
    STONE side = STONE_X;
    std::string text; // as the protocol writes it
};

enum class Task { greet, move, estimate };

enum FiveRule { five_OR_MORE = 0, five_EXACTLY = 1, five_RENJU = 4 }; // as Gomocup numbers them

struct Request {
    Task task = Task::greet;
    std::string game;          // its key: "chess"
    std::time_t gameStart = 0; // tells one game from the next
    int size = 0;              // rows of the board
    int hashSize = 0;          // megabytes, 0: as the engine likes

    bool isSetUp = false;               // the game hasn't begun from the usual start
    std::string firstFen;               // the first position,
    std::vector<SpeltMove> firstStones; // and the same as stones to be placed
    std::vector<SpeltMove> moves;
    std::string presentFen; // without a past; empty: that is forgotten already
    STONE side = STONE_X;   // to move
    double komi = 0;
    FiveRule fiveRule = five_OR_MORE;

    int depth = 1;
    int milliseconds = 0;                     // for the move, 0: no limit
    int wholeSeconds(int withoutLimit) const; // for protocols that know no less
    // Within the limit, for an engine that knows neither depth nor level.
    int millisecondsOfLevel() const;
    int secondsOfLevel() const { return std::max(millisecondsOfLevel() / 1000, 1); }

    void forgetPast(); // the present position becomes the first
};

struct Answer {
    std::wstring failure; // what the engine did in place of answering; then the rest doesn't count
    std::string text;     // its move, its estimate, or what it says about itself
    bool resigns = false;

    std::optional<double> score; // for the side to move; see ENGINE_MATE
    std::string forecast;
    int depth = -1, nodes = 0;
};

// The game's position matters only to a move and an estimate; then it has to be the one on the board.
Request makeRequest(Task, ExternalEngine const&);

// The legal move on the board that the engine's text names.
std::optional<XMove> readMove(ExternalEngine const&, std::string const& text);
std::vector<XMove> legalMoves(ExternalEngine const&);

} // namespace engines
