#include "app/stonewidget.h"

#include "core/xbase.h"
#include "paint/gboard.h"
#include "paint/qtgraphics.h"

#include <QPainter>

StoneWidget::StoneWidget(STONE side, QWidget* parent)
    : QWidget(parent)
    , m_side(side) {}

void StoneWidget::paintEvent(QPaintEvent*) {
    if (!GBoard::me) return;
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    MyQTGraphics surface(&painter);
    bool const single = std::exchange(GBoard::me->m_singlePiece, true);
    int const size = std::min(width(), height());
    GBoard::me->drawStone(&surface, nullptr, XBase::me()->m_pGame->m_pieceType, m_side, width() / 2,
                          height() / 2, size, size);
    GBoard::me->m_singlePiece = single;
}
