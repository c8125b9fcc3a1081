// How long the program needs at its start to load every picture.
#include "paint/helperboard.h"

#include <QApplication>
#include <QElapsedTimer>

#include <cstdio>

int main(int argc, char** argv) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    for (int i = 0; i < 5; ++i) {
        QElapsedTimer timer;
        timer.start();
        HelperBoard const painter;
        std::printf("%zu pictures in %lld ms\n", mylb::MyBaseImage::m_mapImages.size(), timer.elapsed());
    }
}
