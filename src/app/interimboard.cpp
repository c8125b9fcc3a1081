#include "app/interimboard.h"

#include "core/xbase.h"
#include "paint/helperboard.h"

#include <QMouseEvent>
#include <QPainter>

WidgetBoard::WidgetBoard(HelperBoard* painter, QWidget* parent)
    : QWidget(parent)
    , m_pPainter(painter) {
    setMinimumSize(200, 200);
}

void WidgetBoard::paintEvent(QPaintEvent*) {
    if (!XEngine::pMe->m_busy) {
        BaseBoard::pMe->setSizes(width(), height());
        m_lastFrame = QPixmap(size() * devicePixelRatioF());
        m_lastFrame.setDevicePixelRatio(devicePixelRatioF());
        QPainter frame(&m_lastFrame);
        frame.setRenderHint(QPainter::Antialiasing);
        m_pPainter->paint(&frame, width(), height());
    }
    QPainter(this).drawPixmap(0, 0, m_lastFrame);
}

void WidgetBoard::mousePressEvent(QMouseEvent* event) {
    if (XEngine::pMe->m_busy) return;
    if (XBase::me()->m_mode == mode_MENU)
        sg::onMenuSelect(event->x(), event->y());
    else
        BaseBoard::pMe->onCellDown(event->x(), event->y(), event->button() == Qt::RightButton);
    update();
}

void WidgetBoard::mouseReleaseEvent(QMouseEvent* event) {
    if (XEngine::pMe->m_busy) return;
    if (XBase::me()->m_mode == mode_MENU) {
        if (XBase::me()->onClick(event->x(), event->y()) == menu_CLOSE) XBase::me()->setMode(mode_PLAY);
    } else {
        BaseBoard::pMe->onCellUp(event->x(), event->y());
    }
    update();
}

void WidgetBoard::animate() {
    XBase& base = *XBase::me();
    if (base.m_mode == mode_MENU) return;
    if (base.m_pGame->m_computerMayMove && base.m_engine.startComputer()) return;
    if (base.m_engine.m_busy) return;
    if (base.isRefresh() || base.m_pBoard->setNextAnimationPoint()) update();
}
