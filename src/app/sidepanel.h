// Beside the board: who plays, with their clocks; how strong and how fast; and the score so far.
#pragma once
#include "app/controls.h"

#include <QWidget>
#include <array>

class ClickableLabel;
class MyQNuvik;
class QComboBox;
class QFrame;
class QLabel;
class QToolButton;

// The two players, each with a piece, a name and a clock. The one to move stands out.
class PlayersBox : public QWidget {
    Q_OBJECT

public:
    PlayersBox(MyQNuvik&, QWidget* parent);
    void refresh(ControlStates const&);

signals:
    void nameClicked(STONE);

private:
    struct Player {
        QFrame* frame;
        ClickableLabel* name;
        QLabel* clock;
    };

    std::wstring nameOf(STONE) const;
    QString clockOf(STONE) const;
    STONE strongerSide() const;

    MyQNuvik& m_base;
    std::array<Player, 2> m_players;
};

// Level, players and times of the current game, and its score.
class SettingsBox : public QWidget {
    Q_OBJECT

public:
    SettingsBox(MyQNuvik&, QWidget* parent);
    void refresh(ControlStates const&);
    void refreshScore();

private:
    void addSelectors(class QVBoxLayout&);
    void addScore(QVBoxLayout&);
    void refreshLevels();
    void refreshPlayers();
    void refreshTimes();
    void timeChosen(bool perMove, int seconds);
    void playersChosen(int index);
    void levelChosen(int index);
    void clearScore();

    MyQNuvik& m_base;
    QComboBox *m_pLevel, *m_pPlayers, *m_pMoveTime, *m_pGameTime;
    QWidget* m_pScore;
    std::array<QLabel*, 5> m_scores;
    QToolButton* m_pClear;
};
