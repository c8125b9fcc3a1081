// The archived games of the game on the board.
#pragma once
#include "app/browsers/gamelistwindow.h"
#include "store/archivedgames.h"

class QCheckBox;

class MyDBDialog : public GameListWindow {
    Q_OBJECT

public:
    explicit MyDBDialog(Windows&);

    void start();
    static void onArchiveChanged(Windows&); // for whoever has added games

    void onNewGame() override;
    void onMove() override;
    void onComputer(bool busy) override;
    void done(int result) override;

protected:
    nuvik::GameList& games() override { return m_games; }
    bool beginsAscending(int) const override { return true; }
    void setControls() override;

private:
    void showKind(bool own);
    void leaveEmptyKind();
    void offerNextMoves();
    void deleteGame(int id);
    void deleteAllGame();
    void remove(std::vector<int> games, std::wstring const& description); // if the person agrees

    nuvik::ArchivedGames m_games;
    QCheckBox* m_pMyGames;
    QToolButton *m_pDeleteAll, *m_pNextMoves;
    bool m_computerThinks = false;
    bool m_wasEnded = false; // the game on the board, which is archived when it ends
};
