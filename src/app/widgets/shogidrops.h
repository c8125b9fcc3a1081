// The strip beside the board that shows one side's pieces in hand, and lets one be chosen for a drop.
#pragma once
#include "core/board/codes.h"

#include <QWidget>

class DropStonePanel;

class WidgetShogiDrops : public QWidget {
    Q_OBJECT

public:
    WidgetShogiDrops(STONE side, QWidget* board);

protected:
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;

private:
    DropStonePanel& panel() const;
    QPoint origin() const { return pos() - m_pBoard->pos(); } // as the board sees it
    bool mayDrop() const;
    void dropAt(QPoint onBoard);

    STONE const m_side;
    QWidget* const m_pBoard;
    int m_pressed = -1; // the entry of the panel
};
