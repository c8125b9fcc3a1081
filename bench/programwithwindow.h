// The program with its main window and its database, for a new account and without a screen.
#pragma once

#include "app/testwindow.h"
#include "app/withdatabase.h"
#include "measure.h"
#include "offscreen.h"

#include <QElapsedTimer>
#include <QTimer>

struct ProgramWithWindow : TestWindow, WithDatabase {};

// With the painting that follows.
void measureShown(char const* name, auto work) {
    measure(name, [&] {
        work();
        QApplication::processEvents();
    });
}

// For how long the work keeps the windows from answering, at most.
void measurePauses(char const* name, auto work) {
    qint64 longest = 0;
    QElapsedTimer pause;
    auto const answer = [&] { longest = std::max(longest, pause.restart()); };
    QTimer pulse;
    pulse.callOnTimeout(answer);
    pulse.start(1);
    pause.start();
    work();
    answer();
    std::printf("%-40s %8lld ms at most\n", name, longest);
}

void waitWhile(auto condition) {
    while (condition()) QApplication::processEvents(QEventLoop::WaitForMoreEvents);
}
