// What the core asks of the database. Without one the defaults answer: nothing is kept, nothing is found.
#pragma once

#include "core/board/codes.h"
#include "core/play/moveeval.h"
#include "core/play/sokobangroup.h"

#include <functional>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

class BaseGame;
class Opening;

namespace nuvik {
struct GameInfo;
}

class GameStore {
public:
    virtual ~GameStore() = default;

    static GameStore& me();      // the silent one until another is set
    static void use(GameStore*); // null: the silent one again

    virtual bool connect() { return false; }
    virtual void disconnect() {}
    // What the work writes is kept as a whole, or not at all. The reason of a failure, empty: there was none.
    virtual std::wstring writeAsWhole(std::function<void()> const& /*work*/) {
        return L"There is no database";
    }

    virtual BaseGame* setCurrentGame() { return nullptr; } // the game saved as current; doesn't switch to it
    virtual void loadAttributes() {}                       // settings, and the state of every game
    virtual void loadEngines() {}
    // These two answer with the reason of a failure, empty: there was none. The next call tries again, also
    // with the ended games that couldn't be stored.
    virtual std::wstring saveAttributes() { return {}; } // everything, when the program ends
    virtual std::wstring saveChanges() { return {}; }    // all but the moves on the board; cheap without any

    // A finished game; info: the record of an imported one.
    virtual void saveEndedGame(BaseGame const&, GAME_RESULT, GAME_PLAYER /*x*/, GAME_PLAYER /*o*/, WIN_PLAYER,
                               nuvik::GameInfo const* /*info*/) {}
    // The game on the board, with the header of a file. The reason of a failure, empty: there was none.
    virtual std::wstring importGame(BaseGame const&, nuvik::GameInfo const&, bool& /*isKnown*/) { return {}; }

    virtual bool loadOpenings(BaseGame&) { return false; }
    virtual void saveOpenings(BaseGame const&, std::vector<Opening*> const&) {
    } // new ones, in one go; sets their ids

    virtual bool moveEval(MoveEval&) { return false; } // statistics of the last move
    virtual std::vector<MoveEval> nextMoveEval(MoveEval const&) { return {}; }
    // Games won by X less games won by O, by position as board text. For searches: read it before one starts.
    virtual std::unordered_map<std::wstring, int> loadPositionScores(BaseGame const&) { return {}; }

    virtual std::vector<SokobanGroup> loadSokobanGroup() { return {}; }
    // A new set gets its id; of a stored one only the header is written. false: nothing was written.
    virtual bool saveSokobanLevel(SokobanGroup&) { return false; }
    virtual void setSokobanSolution(int /*set*/, int /*seq*/, std::wstring const&) {}
    virtual bool deleteSokobanSet(int) { return false; }

    virtual void saveSudoku(std::wstring const& /*puzzle*/, std::wstring const& /*solution*/,
                            int /*freeCells*/) {}
    virtual std::vector<std::pair<int, int>> loadSudokuLevel() { return {}; } // free cells, number of puzzles
    // One of them at random with its solution, both empty: there is none.
    virtual std::pair<std::wstring, std::wstring> sudokuForLevel(int /*freeCells*/) { return {}; }
};
