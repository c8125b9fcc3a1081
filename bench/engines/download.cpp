// Fetches a file as an update is fetched, and tells the longest time for which the window would stand still.
//
//   bench_download ADDRESS FOLDER
#include "app/web/downloader.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QTimer>

#include <cstdio>

int main(int argc, char** argv) {
    if (argc < 3) return std::puts("bench_download ADDRESS FOLDER"), 2;
    QCoreApplication application(argc, argv);
    DownloadFileHandler download{QUrl(argv[1]), QDir(argv[2])};
    QObject::connect(&download, &DownloadFileHandler::fileDownloadFinished,
                     [] { QCoreApplication::exit(0); });
    QObject::connect(&download, &DownloadFileHandler::fileDownloadError, [](QString const& reason) {
        std::puts(qPrintable(reason));
        QCoreApplication::exit(1);
    });

    QElapsedTimer all, sinceTick;
    qint64 longestPause = 0;
    QTimer tick;
    QObject::connect(&tick, &QTimer::timeout,
                     [&] { longestPause = std::max(longestPause, sinceTick.restart()); });
    all.start();
    sinceTick.start();
    tick.start(1);
    QTimer::singleShot(0, &download, &DownloadFileHandler::beginDownload);
    int const result = QCoreApplication::exec();
    std::printf("%lld bytes in %lld ms, longest pause %lld ms\n", QFileInfo(download.path()).size(),
                all.elapsed(), longestPause);
    return result;
}
