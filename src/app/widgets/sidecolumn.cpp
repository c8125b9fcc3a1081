#include "app/widgets/sidecolumn.h"

#include <QEvent>
#include <QScrollBar>

SideColumn::SideColumn(QWidget* content) {
    setFrameShape(NoFrame);
    setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    setFocusPolicy(Qt::NoFocus);
    setWidgetResizable(true);
    setWidget(content);
}

QSize SideColumn::sizeHint() const {
    bool const isScrolled = height() < widget()->minimumSizeHint().height();
    return widget()->sizeHint() + QSize(isScrolled ? verticalScrollBar()->sizeHint().width() : 0, 0);
}

QSize SideColumn::minimumSizeHint() const {
    constexpr int LOWEST = 250; // the players and the first settings
    return {sizeHint().width(), std::min(LOWEST, widget()->minimumSizeHint().height())};
}

bool SideColumn::eventFilter(QObject* object, QEvent* event) {
    if (object == widget() && event->type() == QEvent::LayoutRequest) updateGeometry();
    if (object == widget() &&
        (event->type() == QEvent::ShowToParent || event->type() == QEvent::HideToParent))
        setVisible(!widget()->isHidden());
    return QScrollArea::eventFilter(object, event);
}

void SideColumn::resizeEvent(QResizeEvent* event) {
    QScrollArea::resizeEvent(event);
    updateGeometry(); // the bar needs room
}
