// The board on the screen: paints it, and hands clicks to the core.
#pragma once
#include <QWidget>

class HelperBoard;

class WidgetBoard : public QWidget {
    Q_OBJECT

public:
    WidgetBoard(HelperBoard* painter, QWidget* parent);
    void animate();

protected:
    void paintEvent(QPaintEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;

private:
    HelperBoard* const m_pPainter;
    QPixmap m_lastFrame;
};
