// Sokoban: the keeper pushes every box of a warehouse onto a goal. A move is a walk along a row or column,
// and may end with a push. A new game is the current level of the current set; a solved level makes the next
// one current.
#pragma once

#include "core/kinds/puzzlegame.h"
#include "games/sokoban/levelsets.h"
#include "games/sokoban/solverthread.h"

// The start is the level itself, so a saved game needs no set. The keeper is X, a box O, a goal a marked
// cell, and what lies outside the walls is off the board.
class Sokoban : public PuzzleGame {
public:
    Sokoban();
    static Sokoban& me(); // the one among the program's games

    sokoban::LevelSets& sets() { return m_sets; }
    // These two begin a new game if another set is then the current one.
    void selectSet(int set);
    bool removeSet(int set); // false: the database refuses
    void setRunner(SearchRunner* runner) { m_solver.m_pRunner = runner; }

    void onInit() override { m_sets.load(); }
    int legalMoves(XMove* list, STONE) override;
    int pieceToGoOn() const override { return m_position.keeper; }
    wchar_t const* refusalText(CELL const&, CELL const&) const override { return L"sokoban_no_way"; }
    void afterPermanentMove(XMoveH const&) override;

    void toFileInfo(GameRules&) const override;
    bool fromFileInfo(GameRules const&, std::wstring const& gameSetup) override;
    std::wstring saveGameAttr() const override;
    void loadGameAttr(std::wstring const& name, std::wstring const& value) override;

    std::wstring getStoneInfoText() const override;
    bool isShowStoneCount() const override { return false; }
    MyMenuP* getGameMenu() override;
    CommandAnswer onCommand(int code, MenuItem*) override;

protected:
    std::wstring makeStart() override;
    bool readStart(std::wstring const&) override;
    void layOut() override;
    MoveCode play(XMove, int) override;

private:
    void slidePushedBox(XMoveH const&);
    std::wstring toSokobanNotation() const;
    sokoban::Place levelAfter(sokoban::Place, int levels) const; // round the set
    void goToLevel(int command);
    void solve();
    void beginCurrentLevel();

    sokoban::LevelSets m_sets;
    sokoban::Level m_first, m_position;    // of the level on the board; without cells if there is none
    std::optional<sokoban::Place> m_place; // nothing: it came from a saved game, and no set has it
    int m_pushedTo = sokoban::NO_CELL;     // by the last move
    SokobanItem m_unlisted;                // the last level without a set that the solver was given
    MyMenuP m_levelMenu;
    MySokobanSolver m_solver;
};
