// How strong and how fast the current game is played, by whom, and its score so far.
#pragma once
#include "app/window/controls.h"
#include "store/openings.h"

#include <QWidget>
#include <array>
#include <optional>

class QComboBox;
class QFormLayout;
class QLabel;
class QToolButton;
class QVBoxLayout;
class XBase;

class SettingsBox : public QWidget {
    Q_OBJECT

public:
    SettingsBox(XBase&, QWidget* parent);
    void refresh(ControlStates const&);
    void refreshScore();

    bool m_isMatchPlanned = false; // its players are being chosen

signals:
    void matchWanted();
    void engineManagerWanted();

private:
    void addSelectors(QVBoxLayout&);
    void addEngineRow();
    void addScore(QVBoxLayout&);
    void refreshLevels();
    void refreshPlayers();
    void refreshEngines();
    void refreshTimes();
    void timeChosen(bool perMove, int seconds);
    void playersChosen(int index);
    void levelChosen(int index);
    void engineChosen(int index);
    void clearScore();

    XBase& m_base;
    QFormLayout* m_pRows;
    QComboBox *m_pLevel, *m_pPlayers, *m_pMoveTime, *m_pGameTime, *m_pEngine;
    QWidget* m_pEngineRow; // the selector, and the manager's button
    QWidget* m_pScore;
    std::array<QLabel*, 5> m_scores;
    std::optional<nuvik::Variant> m_scored; // each has a score of its own
    QToolButton* m_pClear;
};
