#include "app/start/startup.h"

#include "app/dialogs/about.h"
#include "app/dialogs/calendar.h"

#include "wide.h"

#include <QApplication>
#include <QDir>
#include <QFile>
#include <QInputDialog>
#include <QLabel>
#include <QMessageBox>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTimer>

namespace {

// An account that has never run the program. Its name has letters that only UTF-8 can write.
struct Account {
    Account() {
        QDir().mkpath(home);
        qputenv("HOME", home.toUtf8());
        qunsetenv("XDG_DATA_HOME");
        nuvik::useUtf8();
    }
    void write(QString const& name, QByteArray const& text) const {
        QFile file(home + "/" + name);
        QDir().mkpath(QFileInfo(file).path());
        REQUIRE(file.open(QFile::WriteOnly));
        file.write(text);
    }
    bool has(QString const& name) const { return QFile::exists(home + "/" + name); }

    QTemporaryDir folder;
    QString home = folder.filePath(QStringLiteral("Jürgen ♞"));
};

struct Program {
    Program() {
        program.onStart();
        nuvik::startTexts(program);
    }

    mylb::MyQTAppl program;
    nuvik::StartConfig config =
        nuvik::startFolders(program, QCoreApplication::applicationFilePath().toStdWString());
};

constexpr char const* DATA = ".local/share/Nuvik/";

} // namespace

TEST_CASE_FIXTURE(Account, "the first start makes the folders and knows the version") {
    Program const started;
    CHECK(has(DATA + QString("resource")));
    CHECK(has(DATA + QString("log/log.txt")));
    CHECK_FALSE(has(DATA + QString("temp")));
    CHECK(started.program.m_configPath == L"");
    CHECK_FALSE(mylb::Logger::me().m_on);

    myabout const about;
    QStringList texts;
    for (QLabel const* label : about.findChildren<QLabel*>()) texts << label->text();
    for (std::wstring const& text :
         {std::wstring(L"Nuvik"), std::wstring(L"3.5.0"), std::wstring(L"December 01, 2019"),
          started.program.getInstallDate(), started.program.m_author})
        CHECK(texts.contains(QString::fromStdWString(text)));
    CHECK(started.program.m_installYear >= 2024);
}

TEST_CASE_FIXTURE(Account, "the configuration moves the home folder and turns the log on") {
    write(DATA + QString("Nuvik.ini"), R"([application]
folder=~/games/nuvik
dev=yes
[LOG]
turn=ON
qt=no
level=3
console=maybe
[general]
engine_home=/engines
Word=/not/this
aiml=sets
hashtable=20
)");
    {
        Program const started;
        CHECK(has("games/nuvik/resource"));
        CHECK(has("games/nuvik/temp"));
        CHECK_FALSE(has(DATA + QString("log")));
        CHECK(started.config.enginesFolder == L"/engines");
        CHECK(started.config.words == L":/resources/words.txt");
        CHECK(started.config.hashBits == 20);
        CHECK(started.config.missing.ends_with(L"/Nuvik/sets"));
        CHECK(mylb::Logger::me().m_level == 3);
        CHECK_FALSE(mylb::Logger::me().m_console);
        mylb::Logger::me().println(L"Grüße");
    }
    QFile log(home + "/games/nuvik/log/log.txt");
    REQUIRE(log.open(QFile::ReadOnly));
    CHECK(QString::fromUtf8(log.readAll()) == QStringLiteral("Grüße\n"));
}

TEST_CASE_FIXTURE(Account, "only a program that died with a game on the board has crashed") {
    QString const run = DATA + QString("log/run.txt"), game = DATA + QString("log/mv.txt");
    CHECK_FALSE(Program().program.m_crashed);
    CHECK_FALSE(has(run));

    QByteArray const dead = "999999999\nnuvik\n\n";
    QByteArray const living = QByteArray::number(QCoreApplication::applicationPid()) + "\ntest_app_start\n\n";
    struct {
        QByteArray left;
        bool game, crashed;
    } const cases[] = {{dead, true, true}, {"", true, true}, {dead, false, false}, {living, true, false}};
    for (auto const& c : cases) {
        write(run, c.left);
        QFile::remove(home + "/" + game);
        if (c.game) write(game, "[GAME]");
        CHECK(Program().program.m_crashed == c.crashed);
        CHECK(has(run) == (c.left == living));
    }
}

TEST_CASE_FIXTURE(Account, "questions are answered by their buttons") {
    Program const started;
    // Does something with the dialog that the next call opens.
    auto inDialog = [](auto work) {
        QTimer::singleShot(0, [work] { work(QApplication::activeModalWidget()); });
    };
    auto press = [&](QString const& button) {
        inDialog([button](QWidget* box) {
            CHECK(qobject_cast<QMessageBox*>(box)->textFormat() == Qt::PlainText);
            for (auto* b : box->findChildren<QPushButton*>())
                if (b->text().remove('&') == button) b->click();
        });
    };
    press("Yes");
    CHECK(started.program.ask(L"Restart ?"));
    press("No");
    CHECK_FALSE(started.program.ask(L"Restart ?"));
    press("Continue");
    CHECK(started.program.confirm(L"Delete it ?"));
    inDialog([](QWidget* box) { box->close(); });
    CHECK_FALSE(started.program.confirm(L"Delete it ?"));

    auto enter = [&](QString const& text) {
        inDialog([text](QWidget* box) {
            auto* dialog = qobject_cast<QInputDialog*>(box);
            dialog->setTextValue(text);
            dialog->accept();
        });
    };
    std::wstring name = L"Ann";
    enter("");
    CHECK_FALSE(started.program.inputBox(name, L"Name"));
    CHECK(name == L"Ann");
    enter("Zoë");
    CHECK(started.program.inputBox(name, L"Name"));
    CHECK(name == L"Zoë");
}

TEST_CASE("the calendar hides when it is closed") {
    calendar window;
    window.show();
    window.findChild<QPushButton*>()->click();
    CHECK_FALSE(window.isVisible());
}
