// Everything that the whole program shares is built here, one after the other, and ends in the reverse order.
#include "app/start/qnuvik.h"
#include "app/start/splash.h"
#include "app/start/startup.h"
#include "app/window/mainwindow.h"
#include "app/window/qtenv.h"
#include "base/command.h"
#include "base/identity.h"
#include "base/style.h"
#include "core/search/transposition.h"
#include "store/databasestore.h"

#include <QApplication>
#include <QIcon>

int main(int argc, char** argv) {
    QCoreApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication qt(argc, argv);
    nuvik::useUtf8();
    QApplication::setWindowIcon(QIcon(":/images/nuvik.png"));
    QCoreApplication::setApplicationName("Nuvik");
    QCoreApplication::setOrganizationDomain(QString::fromWCharArray(nuvik::WEB_DOMAIN));

    MySplash splash;

    mylb::MyQTAppl program; // with the log
    nuvik::StartConfig const config =
        nuvik::startFolders(program, QCoreApplication::applicationFilePath().toStdWString());
    if (config.hashBits > 0) g_myTranspositionTable.init(config.hashBits);
    DatabaseStore store;
    GameStore::use(&store);
    program.m_pDB = getXDB();
    std::wstring const news = nuvik::startDatabase(program.getResourceFile(L"x.db"), program.m_dbVersion);
    program.onStart();
    nuvik::startTexts(program);
    mylb::addBaseCommands();
    loadStylesFromResource();

    QTXEnv env;
    MyQNuvik nuvik;
    nuvik.m_pEnv = &env;
    nuvik.start();

    MainWindow window(nuvik);
    env.m_pWindow = &window;
    env.m_windowReady = true;
    window.show();
    splash.finish(&window);
    if (!nuvik::OpenDB())
        window.showNote(L"The database can't be opened: settings and games will not be kept", 15);
    else if (!news.empty())
        window.showNote(news, 15);
    else
        window.greet();
    if (program.m_crashed) window.offerLastGame();
    int const result = QApplication::exec();
    env.m_pWindow = nullptr;
    nuvik.onStop();
    program.onExit();
    return result;
}
