// The two players, each with a piece, a name and a clock. The one to move stands out.
#pragma once
#include "app/window/controls.h"

#include <QWidget>
#include <array>
#include <string>

class ClickableLabel;
class QFrame;
class QLabel;
class StoneWidget;
class XBase;

class PlayersBox : public QWidget {
    Q_OBJECT

public:
    PlayersBox(XBase&, QWidget* parent);
    void refresh(ControlStates const&);

signals:
    void nameClicked(STONE);

private:
    struct Player {
        QFrame* frame;
        ClickableLabel* name;
        QLabel* clock;
        StoneWidget* stone;
    };

    std::wstring nameOf(STONE) const;
    QString clockOf(STONE) const;
    STONE strongerSide() const;

    XBase& m_base;
    std::array<Player, 2> m_players;
};
