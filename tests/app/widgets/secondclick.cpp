#include "app/widgets/secondclick.h"

#include <QAction>
#include <QApplication>
#include <QMouseEvent>
#include <QToolBar>
#include <doctest/doctest.h>

TEST_CASE("a tool bar takes the second click of a double click only if it had the first") {
    QToolBar bar;
    int clicks = 0;
    QWidget* const button = bar.widgetForAction(bar.addAction("Exit", [&] { ++clicks; }));
    ignoreSecondClick(bar);
    bar.show();
    auto const click = [&](QEvent::Type press) {
        for (QEvent::Type const type : {press, QEvent::MouseButtonRelease}) {
            QMouseEvent event(type, button->rect().center(), Qt::LeftButton, Qt::LeftButton, Qt::NoModifier);
            QApplication::sendEvent(button, &event);
        }
        return clicks;
    };
    CHECK(click(QEvent::MouseButtonDblClick) == 0);
    CHECK(click(QEvent::MouseButtonPress) == 1);
    CHECK(click(QEvent::MouseButtonDblClick) == 2);
    bar.hide();
    bar.show();
    CHECK(click(QEvent::MouseButtonDblClick) == 2);
}
