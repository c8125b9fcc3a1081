// Checks help pages and makes a picture of each, for those who write them, and tells what they cost.
// Started in the project's folder it reads resources/help/ as it is now, without a new build.
//
//   bench_help FOLDER PAGE...     PAGE: a game's name in the menu, its key, or "prodinfo"
//   NUVIK_SCHEME=6                another colour scheme, 0 to 6
#include "base/style.h"
#include "core/play/xbase.h"
#include "helpcheck.h"
#include "offscreen.h"
#include "paint/board/helperboard.h"
#include "programwithwindow.h"

#include <QComboBox>
#include <QDir>
#include <QElapsedTimer>
#include <QPainter>

#include <cstdio>

constexpr int COLUMN_HEIGHT = 1300;

// The page is cut into columns.
static QImage pictureOf(QTextDocument& page) {
    QSize const size = page.size().toSize();
    int const columns = (size.height() + COLUMN_HEIGHT - 1) / COLUMN_HEIGHT;
    QImage sheet(size.width() * columns, COLUMN_HEIGHT, QImage::Format_RGB32);
    sheet.fill(Qt::gray);
    for (int i = 0; i < columns; ++i) {
        QPainter painter(&sheet);
        painter.translate(i * size.width(), -i * COLUMN_HEIGHT);
        page.drawContents(&painter, QRect(0, i * COLUMN_HEIGHT, size.width(), COLUMN_HEIGHT));
    }
    return sheet;
}

static int wordsOf(QString html) {
    return html.remove(QRegularExpression(R"(\(/?(board|only)[^()]*\)|<[^>]*>)")).simplified().count(' ') + 1;
}

int main(int argc, char** argv) {
    if (argc < 3) return std::puts("bench_help FOLDER PAGE..."), 2;
    QApplication const application = offscreenApplication(argc, argv);
    ProgramWithWindow program;
    loadStylesFromResource();
    if (qEnvironmentVariableIsSet("NUVIK_SCHEME")) selectStyle(qEnvironmentVariableIntValue("NUVIK_SCHEME"));
    HelperBoard painter;
    if (QDir("resources/help").exists()) HelpPage::s_folder = "resources/help";
    QDir().mkpath(argv[1]);
    MyWebBrowser browser(nullptr);
    browser.resize(760, 760);

    bool isSound = true;
    for (QString const& name : application.arguments().mid(2)) {
        BaseGame const* const game = nuvik::findGameByNameOrKey(name.toStdWString());
        QElapsedTimer clock;
        clock.start();
        browser.start(game ? HelpPage::addressOf(*game) : HelpPage::addressOf(name.toStdWString()), name);
        browser.repaint();
        qint64 const opening = clock.restart();
        browser.findChild<QComboBox*>()->setCurrentIndex(1);
        browser.repaint();
        qint64 const zooming = clock.elapsed();
        browser.findChild<QComboBox*>()->setCurrentIndex(0);

        QString const file = QDir(argv[1]).filePath(QString(name).replace(' ', '_') + ".png");
        QStringList faults = faultsOfHelp(browser.view());
        if (!pictureOf(*browser.view().document()).save(file)) faults << "the picture can't be saved";
        std::printf("%s: %d words, opens in %lld ms, zooms in %lld ms\n", qPrintable(file),
                    wordsOf(writtenHelp(game ? HelpPage::nameOf(*game) : name.toStdWString())), opening,
                    zooming);
        for (QString const& fault : faults) std::printf("FAULT %s\n", qPrintable(fault));
        isSound &= faults.isEmpty();
    }
    return isSound ? 0 : 1;
}
