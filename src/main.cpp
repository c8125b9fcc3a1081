// Everything that the whole program shares is built here, one after the other, and ends in the reverse order.
#include "app/about.h"
#include "app/startup.h"
#include "base/command.h"

#include <QApplication>
#include <QMainWindow>
#include <QMenuBar>

int main(int argc, char** argv) {
    QCoreApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication qt(argc, argv);
    nuvik::useUtf8();
    QCoreApplication::setApplicationName("Nuvik");
    QCoreApplication::setOrganizationDomain("nuvik.example");

    mylb::MyQTAppl program; // with the log
    nuvik::StartConfig const config =
        nuvik::startFolders(program, QCoreApplication::applicationFilePath().toStdWString());
    program.onStart();
    nuvik::startTexts(program);
    mylb::addBaseCommands();

    QMainWindow window;
    window.setWindowTitle("Nuvik");
    myabout about;
    window.menuBar()->addMenu("Help")->addAction("About", &about, &QWidget::show);
    window.resize(900, 700);
    window.show();
    int const result = QApplication::exec();
    program.onExit();
    return result;
}
