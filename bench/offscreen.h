// Qt's application for a program that paints, but needs no screen.
#pragma once

#include <QApplication>

inline QApplication offscreenApplication(int& argc, char** argv) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    return QApplication(argc, argv);
}
