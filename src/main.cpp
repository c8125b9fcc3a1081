// Everything that the whole program shares is built here, one after the other, and ends in the reverse order.
#include "app/engines/enginestart.h"
#include "app/sound/ownthread.h"
#include "app/start/endrequests.h"
#include "app/start/look.h"
#include "app/start/openweb.h"
#include "app/start/qnuvik.h"
#include "app/start/splash.h"
#include "app/start/startup.h"
#include "app/window/chat.h"
#include "app/window/mainwindow.h"
#include "app/window/qtenv.h"
#include "base/style.h"
#include "core/play/shownote.h"
#include "core/search/transposition.h"
#include "engines/download.h"
#include "store/databasestore.h"
#include "store/settings.h"
#include "store/writeahead.h"

#include <QApplication>
#include <QIcon>
#include <QTimer>

#include <cstdlib>

static int run(int argc, char** argv) {
    nuvik::holdEndSignals();
    nuvik::chooseScreen();
    QApplication qt(argc, argv);
    nuvik::SuddenEnd const whenTheScreenGoes;
    nuvik::useUtf8();
    nuvik::startLook();
    QApplication::setWindowIcon(QIcon(":/images/nuvik.png"));
    QCoreApplication::setApplicationName("Nuvik");
    QCoreApplication::setOrganizationName("Nuvik");

    MySplash splash;
    nuvik::forgetScreenChoice();

    mylb::MyQTAppl program; // with the log
    nuvik::StartConfig const config =
        nuvik::startFolders(program, QCoreApplication::applicationFilePath().toStdWString());
    if (config.hashBits > 0) g_myTranspositionTable.init(config.hashBits);
    DatabaseStore store;
    GameStore::use(&store);
    program.m_pDB = getXDB();
    std::wstring news = nuvik::startDatabase(program.getResourceFile(L"x.db"), program.m_dbVersion);
    if (news.empty()) news = config.missing;
    WriteAhead const log;
    program.onStart();
    nuvik::startTexts(program);
    loadStylesFromResource();

    WebOpener webOpener;
    QTXEnv env;
    MyQNuvik nuvik;
    nuvik.m_pEnv = &env;
    nuvik::startEngines(config.enginesFolder);
    nuvik.start();
    if (news.empty()) news = store.m_news;

    MainWindow window(nuvik);
    Chat const talk(window, config);
    env.m_pWindow = &window;
    env.m_windowReady = true;
    store.m_tell = [&](std::wstring const& text) { window.showWarning(text); };
    window.show();
    splash.finish(&window);
    if (news.empty() && !nuvik::OpenDB())
        news = L"The database can't be opened: settings and games will not be kept";
    if (!news.empty()) window.showWarning(news); // no other note covers it
    window.greet();
    if (store.m_isPersonAlone) nuvik::showNote(nuvik::PLAYS_BOTH_SIDES);
    EngineDownload download;
    if (config.enginesFolder.empty()) nuvik::downloadEngines(download, window);
    QTimer::singleShot(0, &window, [&] { // inside the event loop, which a request to end can leave
        nuvik::onEndRequest([&] { window.keepAll(); }, [&] { window.endAtOnce(); });
        if (program.m_crashed) window.offerLastGame();
    });
    int const result = QApplication::exec();
    window.endAtOnce(); // if something else has ended the loop
    env.m_pWindow = nullptr;
    return result;
}

int main(int argc, char** argv) {
    int const result = run(argc, argv);
    if (OwnThread::isAnyLeft()) std::_Exit(result); // without the ends of static objects
    return result;
}
