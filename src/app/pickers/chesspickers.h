// Small windows in which a chess piece is chosen with a click.
#pragma once
#include "core/board/codes.h"

#include <QDialog>

class CELL;
class XBase;

// What a pawn becomes. Over the window beside the square; the game waits for it, but can go on without.
class ChessSelectForm : public QWidget {
    Q_OBJECT

public:
    ChessSelectForm(QWidget* window, XBase&); // for the move that is selected on the board

    void moveInside(QRect const& area, QPoint corner); // as near to the corner as the area allows
    void closeIfOutdated();                            // after another move, another game, a menu

private:
    void choose(STONE_TYPE);

    XBase& m_base;
    CELL *const m_pFrom, *const m_pTo;
    int const m_moveNumber;
    GAME_MODE const m_mode;
};

// Any piece for a square of a position that is being set up.
class MyChessSelectStone : public QDialog {
    Q_OBJECT

public:
    explicit MyChessSelectStone(QWidget* parent);

    CELL* m_pCell = nullptr;

private:
    void select(STONE, STONE_TYPE);
};
