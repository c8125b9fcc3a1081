// Questions about a move that may promote. The game waits for the answer, but can go on without.
#pragma once
#include "core/board/codes.h"

#include <QWidget>

class CELL;
class XBase;

// Keeps the move that was selected on the board when it was asked.
class PromotionQuestion : public QWidget {
    Q_OBJECT

public:
    void moveInside(QRect const& area, QPoint corner); // as near to the corner as the area allows
    void closeIfOutdated();                            // after another move, another game, a menu, advice

protected:
    PromotionQuestion(QWidget* window, XBase&);

    void choose(STONE_TYPE); // plays the move
    void keyPressEvent(QKeyEvent*) override;

    XBase& m_base;
    CELL *const m_pFrom, *const m_pTo;

private:
    void withdraw();

    int const m_moveNumber;
    GAME_MODE const m_mode;
};

// What a pawn of chess becomes.
class ChessSelectForm : public PromotionQuestion {
    Q_OBJECT

public:
    ChessSelectForm(QWidget* window, XBase&);
};

// Whether a piece of shogi promotes.
class PromoteAsk : public PromotionQuestion {
    Q_OBJECT

public:
    PromoteAsk(QWidget* window, XBase&);
};
