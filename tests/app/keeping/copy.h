// Running copies of the real program in an account of their own; tests/driver.cpp is their remote control.
#pragma once
#include "base/messages.h"
#include "store/sqllite.h"
#include "wide.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <QTemporaryDir>
#include <QThread>
#include <doctest/doctest.h>

#include <csignal>

constexpr int PATIENCE = 120'000; // milliseconds

template<class Condition>
bool eventually(Condition const& holds) {
    for (QDeadlineTimer const deadline(PATIENCE); !deadline.hasExpired(); QThread::msleep(30))
        if (holds()) return true;
    return false;
}

struct Home {
    QString path(QString const& name) const { return folder.filePath(".local/share/Nuvik/" + name); }
    QByteArray read(QString const& name) const {
        QFile file(path(name));
        return file.open(QFile::ReadOnly) ? file.readAll() : QByteArray();
    }
    // Through a connection that stays open, and may so hold a lock.
    void sql(char const* statement) {
        REQUIRE(database.connectToFile(path("resource/x.db").toStdWString(), mylb::role_WRITE));
        REQUIRE(database.execute(statement));
    }
    int number(char const* query) {
        sql("select 1");
        return database.getOneIntField(query, {}, -1);
    }

    QTemporaryDir folder;
    mylb::SQLLite database;
};

class Copy {
public:
    explicit Copy(Home const& home) {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("HOME", home.folder.path());
        environment.insert("ASAN_OPTIONS", "detect_leaks=0"); // Qt's own
        for (char const* const name : {"XDG_DATA_HOME", "XDG_CONFIG_HOME"}) environment.remove(name);
        m_process.setProcessEnvironment(environment);
        m_process.start(QCoreApplication::applicationDirPath() + "/driven_nuvik", QStringList());
        tell("look");
    }
    ~Copy() {
        m_process.kill();
        m_process.waitForFinished(PATIENCE);
    }

    void tell(QString const& line) {
        m_process.write(line.toUtf8() + '\n');
        while (!m_process.canReadLine()) REQUIRE(m_process.waitForReadyRead(PATIENCE));
        m_seen = QJsonDocument::fromJson(m_process.readLine()).object();
    }
    void command(MSGCode code) { tell("command " + QString::number(code)); }
    void playAlone(QString const& moves) {
        command(msg_YOU_PARTNER);
        tell("play " + moves);
    }
    std::string shows(char const* what) {
        tell("look");
        return m_seen[what].toString().toStdString();
    }
    bool comesToShow(char const* what, char const* text) {
        return eventually([&] { return shows(what).find(text) != std::string::npos; });
    }

    // True: it has ended in good order.
    bool endBy(QString const& line) {
        m_process.write(line.toUtf8() + '\n');
        return hasEnded();
    }
    bool exit() { return endBy("action Exit"); }
    bool signal(int number) {
        kill(pid_t(m_process.processId()), number);
        return hasEnded();
    }

    bool loseScreen() { // true: without a crash
        m_process.write("losescreen\n");
        return hasEnded(EXIT_FAILURE);
    }

private:
    bool hasEnded(int code = EXIT_SUCCESS) {
        return m_process.waitForFinished(PATIENCE) && m_process.exitStatus() == QProcess::NormalExit &&
               m_process.exitCode() == code;
    }

    QProcess m_process;
    QJsonObject m_seen;
};
