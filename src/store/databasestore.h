// The core's way to the database: GameStore::use(&store) at the start of the program.
#pragma once
#include "core/play/moveeval.h"
#include "core/play/store.h"
#include "store/archive.h"
#include "store/engines.h"
#include "store/lifecycle.h"
#include "store/movetree.h"
#include "store/openings.h"
#include "store/positions.h"
#include "store/puzzles.h"
#include "store/settings.h"

class DatabaseStore : public GameStore {
public:
    bool connect() override { return nuvik::connect(); }
    void disconnect() override { nuvik::disconnect(); }
    std::wstring writeAsWhole(std::function<void()> const& work) override;

    BaseGame* setCurrentGame() override { return nuvik::setCurrentGame(); }
    void loadAttributes() override { m_isPersonAlone = nuvik::loadAttributes(); }
    void loadEngines() override { m_news = nuvik::loadEngines(); }
    std::wstring saveAttributes() override;
    std::wstring saveChanges() override;
    void saveEndedGame(BaseGame const&, GAME_RESULT, GAME_PLAYER x, GAME_PLAYER o, WIN_PLAYER,
                       nuvik::GameInfo const*) override;
    std::wstring importGame(BaseGame const&, nuvik::GameInfo const&, bool& isKnown) override;

    bool loadOpenings(BaseGame& game) override { return nuvik::loadOpenings(game); }
    void saveOpenings(BaseGame const& game, std::vector<Opening*> const& openings) override {
        nuvik::saveOpenings(game, openings);
    }

    bool moveEval(MoveEval& node) override { return nuvik::moveEval(node); }
    std::vector<MoveEval> nextMoveEval(MoveEval const& node) override { return nuvik::nextMoveEval(node); }
    std::unordered_map<std::wstring, int> loadPositionScores(BaseGame const& game) override {
        return nuvik::loadPositionScores(game);
    }

    std::vector<SokobanGroup> loadSokobanGroup() override { return nuvik::loadSokobanGroup(); }
    bool saveSokobanLevel(SokobanGroup& set) override { return nuvik::saveSokobanLevel(set); }
    void setSokobanSolution(int set, int seq, std::wstring const& solution) override {
        nuvik::setSokobanSolution(set, seq, solution);
    }
    bool deleteSokobanSet(int set) override { return nuvik::deleteSokobanSet(set); }
    void saveSudoku(std::wstring const& puzzle, std::wstring const& solution, int freeCells) override {
        nuvik::saveSudoku(puzzle, solution, freeCells);
    }
    std::vector<std::pair<int, int>> loadSudokuLevel() override { return nuvik::loadSudokuLevel(); }
    std::pair<std::wstring, std::wstring> sudokuForLevel(int freeCells) override {
        return nuvik::sudokuForLevel(freeCells);
    }

    std::wstring m_news;                                                  // of the start, for the person
    std::function<void(std::wstring const&)> m_tell = [](auto const&) {}; // the person, of a damaged file
    bool m_isPersonAlone = false; // since the start, where else the computer would begin by itself

private:
    std::wstring saveEndedGames();
    void replaceDamagedFile();

    bool m_isReplaced = false;
    std::vector<nuvik::EndedGame> m_unsavedGames;
};
