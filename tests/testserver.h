// A chess server on the loopback address that says what a test tells it to, in a real server's bytes, and
// keeps the lines that it is sent.
#pragma once
#include "online/client.h"
#include "waiting.h"

#include <doctest/doctest.h>

#include <QCoreApplication>
#include <QTcpServer>
#include <QTcpSocket>

class TestServer {
public:
    static constexpr char const* START =
        "rnbqkbnr pppppppp -------- -------- -------- -------- PPPPPPPP RNBQKBNR W -1 1 1 1 1 0";

    TestServer() { REQUIRE(m_server.listen(QHostAddress::LocalHost)); }

    MyFICSHost host() const { return {1, "FICS", "127.0.0.1", m_server.serverPort()}; }
    bool isCalled() const { return m_server.hasPendingConnections(); }

    // Only to know when the client has read what was said.
    void watch(MyFICSClient& client) {
        QObject::connect(&client, &MyFICSClient::said, &m_server,
                         [this](QStringList const& lines) { m_linesUnread -= lines.size(); });
    }

    void pickUp() {
        REQUIRE(comesTrue([&] { return isCalled(); }));
        m_pLine = m_server.nextPendingConnection();
        m_pLine->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    }
    void hangUp() { m_pLine->disconnectFromHost(); }

    // Lines end in LF CR. Returns when the client has read it.
    void say(QByteArray text) {
        text.replace("\n", "\n\r");
        m_linesUnread = text.count('\n');
        for (int at = 0, step = isByteByByte ? 1 : text.size(); at < text.size(); at += step) {
            m_pLine->write(text.mid(at, step));
            m_pLine->flush();
            QCoreApplication::processEvents();
        }
        REQUIRE(
            comesTrue([&] { return m_linesUnread <= 0 || m_pLine->state() != QTcpSocket::ConnectedState; }));
        QCoreApplication::processEvents();
    }
    void tell(QByteArray const& message) { say("\n" + message + "\nfics% "); }

    std::string nextLine() {
        REQUIRE(comesTrue([&] { return m_pLine->canReadLine(); }));
        return m_pLine->readLine().chopped(1).toStdString();
    }
    // The open list is renewed now and then, which a test needn't expect.
    void expect(std::initializer_list<char const*> lines) {
        for (std::string const expected : lines) {
            std::string line = nextLine();
            while (line != expected && asksForList(line)) line = nextLine();
            CHECK(line == expected);
        }
    }
    bool heardMore() {
        for (int i = 0; i < 3; ++i) QCoreApplication::processEvents();
        while (m_pLine->canReadLine())
            if (!asksForList(nextLine())) return true;
        return m_pLine->bytesAvailable() > 0;
    }

    // ----- the login

    void askName(char const* expected) {
        pickUp();
        say("\n   Welcome to the chess server\n\nlogin: ");
        expect({expected});
    }
    void askPassword(QByteArray const& name, char const* expected) {
        say("\n\"" + name +
            "\" is a registered name.  If it is yours, type the password.\n\n\xff\xfb\x01password: ");
        expect({expected});
        say("\xff\xfc\x01\n");
    }
    void askReturn(QByteArray const& name) {
        say("\nPress return to enter the server as \"" + name + "\":");
        expect({""});
    }
    void beginSession(QByteArray const& name) {
        say("\n**** Starting FICS session as " + name +
            " ****\n\nNews: 2 items since your last visit\n\afics% ");
        expectSettings();
        say("Style 12 set.\nfics% No such variable name autoflag.\nfics% iset: Command not found.\nfics% ");
    }
    void expectSettings() {
        expect({"set style 12", "set bell 0", "set seek 0", "set autoflag 1", "iset nowrap 1"});
    }
    void admitGuest() {
        askName("guest");
        askReturn("GuestABCD");
        beginSession("GuestABCD(U)");
    }

    // ----- game 7, of 5 minutes and 2 seconds

    void beginGame(QByteArray const& white, QByteArray const& black, QByteArray const& how = "Creating") {
        seat(white, black);
        say("\nCreating: " + white + " (1685) " + black + " (++++) unrated blitz 5 2\n{Game 7 (" + white +
            " vs. " + black + ") " + how + " unrated blitz match.}\n");
    }
    void seat(QByteArray const& white, QByteArray const& black) { m_names = white + ' ' + black; }
    // position: fields 1 to 15.
    void board(QByteArray const& position, int moveNumber, QByteArray const& clocks = "300 300") {
        bool const isToMove = m_names.startsWith("GuestABCD") == position.contains(" W ");
        tell("<12> " + position + " 7 " + m_names + (isToMove ? " 1" : " -1") + " 5 2 39 39 " + clocks + ' ' +
             QByteArray::number(moveNumber) + " none (0:00) none " +
             (m_names.startsWith("GuestABCD") ? "0 " : "1 ") + (moveNumber > 1 ? "1 0" : "0 0"));
    }
    void endGame(QByteArray const& reason, QByteArray const& score) {
        tell("{Game 7 (" + QByteArray(m_names).replace(" ", " vs. ") + ") " + reason + "} " + score);
    }

    bool isByteByByte = false;

private:
    static bool asksForList(std::string const& line) {
        return line == "sought" || line == "games" || line == "who";
    }

    QTcpServer m_server;
    QTcpSocket* m_pLine = nullptr;
    QByteArray m_names;
    int m_linesUnread = 0;
};
