#include "app/widgets/stonewidget.h"

#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/surface/qtgraphics.h"

#include <QPainter>

StoneWidget::StoneWidget(STONE side, QWidget* parent)
    : QWidget(parent)
    , m_side(side) {}

static void drawPiece(QPaintDevice* device, CELL const* cell, STONE_TYPE type, STONE side, int width,
                      int height) {
    if (!GBoard::me) return;
    QPainter painter(device);
    painter.setRenderHint(QPainter::Antialiasing);
    MyQTGraphics surface(&painter);
    bool const single = std::exchange(GBoard::me->m_singlePiece, true);
    int const size = std::min(width, height);
    GBoard::me->drawStone(&surface, cell, type, side, width / 2, height / 2, size, size);
    GBoard::me->m_singlePiece = single;
}

void StoneWidget::paintEvent(QPaintEvent*) {
    drawPiece(this, nullptr, XBase::me()->m_pGame->m_pieceType, m_side, width(), height());
}

QIcon nuvik::pieceIcon(STONE_TYPE type, STONE side, int size) {
    QPixmap picture(size, size);
    picture.fill(Qt::transparent);
    CELL cell; // shows a tower's king
    cell.m_stone = side;
    cell.m_type = type;
    drawPiece(&picture, &cell, type, side, size, size);
    return picture;
}
