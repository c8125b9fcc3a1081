// The board on the screen: paints it, hands clicks to the core, and lets time pass for it.
#pragma once
#include <QPixmap>
#include <QWidget>

class HelperBoard;

class WidgetBoard : public QWidget {
    Q_OBJECT

public:
    WidgetBoard(HelperBoard* painter, QWidget* parent);

    // The heartbeat, every 10 ms: starts the computer's move, rolls dice, moves the pieces.
    void animate();

    int m_animationRate = 10; // steps per second

signals:
    void gameInfoWanted(); // the web page of the game, of the program
    void webInfoWanted();

protected:
    void paintEvent(QPaintEvent*) override;
    void mouseMoveEvent(QMouseEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;
    void wheelEvent(QWheelEvent*) override;

private:
    void paintFrame(QRect const& changed);
    void endAnimation();
    void rollDice();

    HelperBoard* const m_pPainter;
    QPixmap m_frame;       // as painted last; shown while the computer thinks on the board
    QPixmap m_background;  // the board without its pieces, where the painter keeps it
    int m_ticksToWait = 0; // before the computer may start, so that speech and sound come through
};
