// How long the program needs to register its pictures at the start, and to read them all.
#include "offscreen.h"
#include "paint/board/helperboard.h"

#include <QElapsedTimer>

#include <cstdio>

int main(int argc, char** argv) {
    QApplication const application = offscreenApplication(argc, argv);
    QElapsedTimer timer;
    timer.start();
    HelperBoard const painter;
    qint64 const registered = timer.restart();
    qint64 pixels = 0;
    for (auto const& [name, image] : mylb::MyBaseImage::m_mapImages)
        pixels += image->width() * image->height();
    std::printf("%zu pictures registered in %lld ms; %.1f million pixels read in %lld ms\n",
                mylb::MyBaseImage::m_mapImages.size(), registered, pixels / 1e6, timer.elapsed());
}
