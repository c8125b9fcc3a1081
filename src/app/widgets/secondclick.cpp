#include "app/widgets/secondclick.h"

#include <QAbstractButton>
#include <QEvent>
#include <QToolBar>

namespace {

// A double click counts only on the button that had its first half.
class ClickFilter : public QObject {
public:
    using QObject::QObject;

    bool eventFilter(QObject* button, QEvent* event) override {
        if (event->type() == QEvent::MouseButtonPress) m_pressed = button;
        if (event->type() == QEvent::Hide && m_pressed == button) m_pressed = nullptr;
        return event->type() == QEvent::MouseButtonDblClick && m_pressed != button;
    }

private:
    QObject const* m_pressed = nullptr;
};

} // namespace

void ignoreSecondClick(QToolBar& bar) {
    auto* const filter = new ClickFilter(&bar);
    for (QAbstractButton* const button : bar.findChildren<QAbstractButton*>())
        button->installEventFilter(filter);
}
