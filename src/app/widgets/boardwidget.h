// The board on the screen: paints it, hands clicks to the core, and lets time pass for it.
#pragma once
#include <QElapsedTimer>
#include <QPixmap>
#include <QWidget>

class HelperBoard;
class PromptLabel;

class WidgetBoard : public QWidget {
    Q_OBJECT

public:
    WidgetBoard(HelperBoard* painter, QWidget* parent);

    // The heartbeat, every 10 ms: starts the computer's move, rolls dice, moves the pieces.
    void animate();
    bool isWaiting() const; // for the next beat: else none is needed
    void endAnimation();    // at once, and the game goes on

    PromptLabel& prompt() const { return *m_pPrompt; }
    int boardHeight() const; // with its coordinates and counts; the row of the prompt lies below

    int m_animationRate = 10; // steps per second

signals:
    void gameInfoWanted(); // the web page of the game, of the program
    void webInfoWanted();

protected:
    bool event(QEvent*) override;
    void paintEvent(QPaintEvent*) override;
    void mouseMoveEvent(QMouseEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseDoubleClickEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;
    void keyPressEvent(QKeyEvent*) override;
    void wheelEvent(QWheelEvent*) override;

private:
    void paintFrame(QRect const& changed);
    void showFrameScaled();
    void placePrompt();
    void movePieces();
    void rollDice();

    HelperBoard* const m_pPainter;
    PromptLabel* const m_pPrompt;
    QPixmap m_frame;            // as painted last; shown while the computer thinks on the board
    bool m_isScrolling = false; // by the bar of a page
    QElapsedTimer m_sinceStep;  // of the pieces that move
    int m_ticksToWait = 0;      // before the computer may start, so that speech and sound come through
};
