// Waiting for what the event loop, another thread or another process brings about.
#pragma once

#include <doctest/doctest.h>

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QTimer>

// False: not even on an overloaded machine.
bool comesTrue(auto condition) {
    QTimer waker; // what a thread changes sends no event
    waker.start(std::chrono::milliseconds(2));
    for (QDeadlineTimer const patience(std::chrono::minutes(2)); !condition();) {
        if (patience.hasExpired()) return false;
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    }
    return true;
}

void waitFor(auto condition) { REQUIRE(comesTrue(condition)); }
