#include "app/start/longwork.h"

#include <QApplication>
#include <QElapsedTimer>

void nuvik::workAndRepaint(std::function<void(std::function<void()> const& meanwhile)> const& work) {
    constexpr int FRAME_MILLISECONDS = 50;
    QApplication::setOverrideCursor(Qt::WaitCursor);
    QElapsedTimer frame;
    frame.start();
    work([&] {
        if (!frame.hasExpired(FRAME_MILLISECONDS)) return;
        QApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
        frame.start();
    });
    QApplication::restoreOverrideCursor();
}
