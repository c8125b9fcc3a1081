// The items that lead to the web, the search box and the check for updates.
#include "app/dialogs/dialogs.h"
#include "app/reading/webbrowser.h"
#include "app/start/configfile.h"
#include "app/start/openweb.h"
#include "app/start/qtext.h"
#include "app/web/downloader.h"
#include "app/web/searchbox.h"
#include "fulldisk.h"
#include "webserver.h"

#include <QDesktopServices>
#include <QLineEdit>
#include <QListWidget>
#include <QMessageBox>
#include <QStandardPaths>

namespace {

struct Web : Dialogs {
    Web() {
        // A handler has to be a slot, and this one takes an address.
        QDesktopServices::setUrlHandler("http", &systemBrowser, "setSource");
        QDesktopServices::setUrlHandler("https", &systemBrowser, "setSource");
        QObject::connect(&reader, &QTimer::timeout, [this] {
            if (auto* const box = qobject_cast<QMessageBox*>(QApplication::activeModalWidget())) {
                messages << box->text();
                box->accept();
            }
        });
        reader.start(1);
    }
    ~Web() {
        for (char const* scheme : {"http", "https"}) QDesktopServices::unsetUrlHandler(scheme);
    }

    void configure(QString const& lines) {
        QFile file(text(program.getConfigFile(program.m_iniName)));
        REQUIRE(file.open(QIODevice::WriteOnly));
        file.write(QString("[application]\n" + lines).replace("SERVER", server.address()).toUtf8());
        file.close();
        program.setDefaultsFolder();
        nuvik::readStartConfig(program.m_configPath);
        window->refresh();
    }
    std::string opened() const { return systemBrowser.source().toEncoded().toStdString(); }
    std::string message() {
        waitFor([&] { return !messages.isEmpty(); });
        return messages.takeFirst().toStdString();
    }

    struct : QTextBrowser {
        QVariant loadResource(int, QUrl const&) override { return " "; }
    } systemBrowser;
    WebServer server;
    QTimer reader;
    QStringList messages;
};

struct Search : Web {
    Search() {
        configure("search=SERVER/\nsuggest=SERVER");
        choose("Google Search");
    }

    void write(QString const& words) {
        line.selectAll();
        line.insert(words);
    }
    static QByteArray suggesting(QByteArray const& words) {
        return "<toplevel><x><suggestion data=\"" + words +
               "\"/></x><suggestion data=\"second\"/></toplevel>";
    }

    SearchBox& box = window->windows().get<SearchBox>();
    QLineEdit& line = *box.findChild<QLineEdit*>();
    QListWidget& list = *box.findChild<QListWidget*>();
};

struct Update : Web {
    Update() {
        program.setVersion(L"3.5");
        configure("versionfile=SERVER/version.xml\ndownload=SERVER/get/Nuvik.zip");
    }

    static QByteArray version(QByteArray const& number) {
        return "\xEF\xBB\xBF<?xml version=\"1.0\" encoding=\"UTF-8\"?><a><b>caf\xE9</b><Program_Version>" +
               number + "</Program_Version></a>";
    }
    WebServer::Request downloadBegins() {
        choose("&Check for Updates");
        server.next().answer(version("9.0.0"));
        CHECK(message() == "Update needed");
        return server.next();
    }
    QByteArray archive() const {
        QFile file(folder.filePath("Nuvik.zip"));
        return file.open(QIODevice::ReadOnly) ? file.readAll() : "none";
    }
    int files() const { return QDir(folder.path()).entryList(QDir::Files | QDir::Hidden).size(); }

    QDir const folder{QStandardPaths::writableLocation(QStandardPaths::DownloadLocation)};
};

} // namespace

TEST_CASE_FIXTURE(Web, "a web item is there when it has an address, and opens it") {
    for (char const* item :
         {"&Game Web Site", "Application &Web Site", "&Nuvik for android", "&Check for Updates"})
        CHECK_FALSE(command(item).isVisible());
    choose("Wikipedia");
    CHECK(opened() == "https://en.wikipedia.org/wiki/Chess");

    configure("webhome=http://home.test/a\nwebsite=http://site.test/\nandroid=http://phone.test/b\nsearch=");
    CHECK_FALSE(command("Google Search").isVisible());
    for (auto [item, address] : {std::pair{"Application &Web Site", "http://home.test/a"},
                                 {"&Game Web Site", "http://site.test/nuvik/chess.php"},
                                 {"&Nuvik for android", "http://phone.test/b"}}) {
        choose(item);
        CHECK(opened() == address);
    }
    base.setGameForName(L"dameo");
    settle();
    CHECK_FALSE(command("Wikipedia").isVisible());

    for (std::string const key : {"Knight's_tour", "Go_(game)", "Nine_Men%27s_Morris"})
        CHECK(WebAddresses().article(key.c_str()).toEncoded().toStdString() ==
              "https://en.wikipedia.org/wiki/" + key);
    CHECK(WebAddresses().article("https://a.test/b") == QUrl("https://a.test/b"));
}

TEST_CASE_FIXTURE(Web, "a web link leaves the help where it is") {
    choose("&Help");
    HelpView& view = window->windows().get<MyWebBrowser>().view();
    emit view.anchorClicked(QUrl("stack4.htm"));
    emit view.anchorClicked(QUrl("https://a.test/b"));
    CHECK(opened() == "https://a.test/b");
    CHECK(view.documentTitle() == "Stack 4");
}

#ifdef Q_OS_LINUX
TEST_CASE_FIXTURE(Web, "where no browser opens, the address is shown") {
    WebOpener opener;
    QByteArray const path = qgetenv("PATH");
    qputenv("PATH", home.path().toUtf8());
    choose("Wikipedia");
    qputenv("PATH", path);
    CHECK(message().ends_with("https://en.wikipedia.org/wiki/Chess"));
}
#endif

TEST_CASE_FIXTURE(Search, "the words arrive whole, and a suggestion is searched as it is written") {
    std::string const encoded = "Tic%20%26%20Tac%20%231%20%2B%2050%25%20%E5%B0%86%E6%A3%8B";
    CHECK(line.text() == "Chess");
    write("Tic & Tac #1 + 50% 将棋");
    WebServer::Request const request = server.next();
    CHECK(request.path.toStdString() == "/complete/search?output=toolbar&q=" + encoded);
    request.answer(suggesting("&lt;b&gt;a"));
    waitFor([&] { return list.isVisible(); });
    CHECK(list.item(0)->text() == "<b>a");

    SUBCASE("after the list is closed") {
        type(list, Qt::Key_Escape);
        CHECK((box.isVisible() && !list.isVisible()));
        type(line, Qt::Key_Return);
    }
    SUBCASE("over a list in which nothing was chosen") { type(list, Qt::Key_Return); }
    CHECK(opened() == server.address("/search?q=").toStdString() + encoded);
    CHECK_FALSE(box.isVisible());
}

TEST_CASE_FIXTURE(Search, "only the newest answer is shown, and none after the box has closed") {
    write("old");
    WebServer::Request const old = server.next();
    write("new");
    server.next().answer(suggesting("newest"));
    old.answer(suggesting("late"));
    waitFor([&] { return list.isVisible() && old.line->state() == QTcpSocket::UnconnectedState; });
    CHECK(list.item(0)->text() == "newest");
    type(list, Qt::Key_Down);
    type(list, Qt::Key_Down);
    type(list, Qt::Key_Return);
    CHECK(opened().ends_with("/search?q=second"));

    choose("Google Search");
    write("gone");
    WebServer::Request const last = server.next();
    box.close();
    waitFor([&] { return last.line->state() == QTcpSocket::UnconnectedState; });
    CHECK_FALSE(list.isVisible());
}

TEST_CASE_FIXTURE(Update, "each check asks anew, and only a version is an answer") {
    CHECK_FALSE(server.isCalled());
    std::string const failed = "Check your internet conection";
    struct Case {
        QByteArray body, status;
        std::string message;
    };
    for (auto const& [body, status, told] : {Case{version("9.0.0"), "404 Not Found", failed},
                                             {"<html>Welcome to this hotel</html>", "200 OK", failed},
                                             {version("soon"), "200 OK", failed},
                                             {QByteArray(3'000'000, ' ') + version("9"), "200 OK", failed},
                                             {version("3.5"), "200 OK", "No update needed"},
                                             {version("2.9.0"), "200 OK", "No update needed"}}) {
        choose("&Check for Updates");
        server.next().answer(body, status);
        CHECK(message().substr(0, told.size()) == told);
    }
    auto const patience = std::exchange(nuvik::g_webPatience, std::chrono::milliseconds(50));
    choose("&Check for Updates");
    nuvik::g_webPatience = patience;
    CHECK(message() == failed + "\n\nThe server doesn't answer");
    CHECK_FALSE(folder.exists());
}

TEST_CASE_FIXTURE(Update, "the archive arrives whole, or the old one stays") {
    WebServer::Request const first = downloadBegins();
    CHECK(first.path == "/get/Nuvik.zip");
    choose("&Check for Updates"); // one at a time
    first.answer("moved", "302 Found\r\nLocation: /elsewhere");
    WebServer::Request const second = server.next();
    CHECK(second.path == "/elsewhere");
    second.answer("the archive");
    CHECK(message().starts_with("File donwloaded"));

    SUBCASE("an error") { downloadBegins().answer("sorry", "500 Internal Server Error"); }
    SUBCASE("half a body") { downloadBegins().answer("half", "200 OK", 8); }
    SUBCASE("a full disk") {
        WebServer::Request const request = downloadBegins();
        FullDisk const disk(1'000'000);
        request.answer(QByteArray(2'000'000, 'x'));
        waitFor([&] { return !messages.isEmpty(); });
    }
    CHECK(message().starts_with("The download has failed\n\n"));
    CHECK(archive() == "the archive");
    CHECK(files() == 1);
}

TEST_CASE_FIXTURE(Update, "quitting in mid-download leaves no file") {
    WebServer::Request const request = downloadBegins();
    request.begin("half", "200 OK", 8);
    waitFor([&] { return !request.line->bytesToWrite(); });
    env.m_pWindow = nullptr;
    window.reset();
    CHECK(files() == 0);
}
