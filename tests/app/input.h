// A person's mouse and keys, for any widget.
#pragma once

#include <QApplication>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QPushButton>
#include <QWidget>

#include <stdexcept>

inline void sendDrag(QWidget& widget, QPointF from, QPointF to, Qt::MouseButton button = Qt::LeftButton) {
    for (auto const& [type, place] :
         {std::pair{QEvent::MouseButtonPress, from}, {QEvent::MouseButtonRelease, to}}) {
        QMouseEvent event(type, place, button, button, Qt::NoModifier);
        QApplication::sendEvent(&widget, &event);
    }
}

inline void sendClick(QWidget& widget, QPointF place) { sendDrag(widget, place, place); }

inline void sendKey(QWidget& widget, Qt::Key key) {
    QKeyEvent event(QEvent::KeyPress, key, Qt::NoModifier);
    QApplication::sendEvent(&widget, &event);
}

inline void pressButton(QWidget& window, QString const& text) {
    for (QPushButton* const button : window.findChildren<QPushButton*>())
        if (button->text() == text && button->isVisible() && button->isEnabled()) return button->click();
    throw std::runtime_error("no button " + text.toStdString()); // the benches have no doctest
}
