// Inside the store: all that is remembered from run to run, as a value that can be compared with an older
// one.
#pragma once
#include <map>
#include <string>

class BaseGame;

namespace nuvik {

using Attributes = std::map<std::wstring, std::wstring>;

// Written as a whole: halves of two games would be none.
struct KeptGame {
    struct Rules {
        int rows = 0, cols = 0, subCode = 0, chosenSubCode = 0;
        bool operator==(Rules const&) const = default;
    };

    Rules rules;
    std::wstring moves, boardSetup, gameSetup;
    Attributes beside; // what the game's row has no column for
    bool operator==(KeptGame const&) const = default;
};

struct GameState {
    int level = 0;
    KeptGame kept = {};
    Attributes settings = {};
    bool operator==(GameState const&) const = default;
};

struct ProgramState {
    int currentGame = 0;
    Attributes players = {}; // written as a whole, too
    Attributes settings = {};
    std::map<BaseGame const*, GameState> games = {};
    bool operator==(ProgramState const&) const = default;
};

enum class Rows { changed, changedAndMissing };

// Up to the first statement that fails. The caller has begun a transaction.
bool writeDifferences(ProgramState const& now, ProgramState const& before, Rows);

} // namespace nuvik
