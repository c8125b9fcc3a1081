#include "app/widgets/stonewidget.h"

#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/surface/qtgraphics.h"

#include <QApplication>
#include <QPainter>

StoneWidget::StoneWidget(STONE side, QWidget* parent)
    : QWidget(parent)
    , m_side(side) {}

void StoneWidget::paintEvent(QPaintEvent*) {
    if (!GBoard::me) return;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    MyQTGraphics surface(&painter);
    GBoard::me->drawSample(&surface, m_side, width() / 2, height() / 2, std::min(width(), height()));
}

QIcon nuvik::pieceIcon(STONE_TYPE type, STONE side, int size) {
    if (!GBoard::me) return {};
    double const ratio = qApp->devicePixelRatio();
    QPixmap picture(QSize(size, size) * ratio);
    picture.setDevicePixelRatio(ratio);
    picture.fill(Qt::transparent);
    CELL cell; // shows a tower's king
    cell.m_stone = side;
    cell.m_type = type;
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    MyQTGraphics surface(&painter);
    GBoard::me->drawStone(&surface, &cell, type, side, size / 2, size / 2, size, size);
    painter.end();
    return picture;
}
