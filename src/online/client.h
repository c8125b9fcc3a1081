// The connection to a chess server: logs in, sends commands, and hands on what is said as records. It never
// waits, and no password leaves it except on the wire.
#pragma once
#include "online/host.h"
#include "online/lines.h"
#include "online/records.h"

#include <QStringList>
#include <QTcpSocket>
#include <QTimer>
#include <chrono>

class MyFICSClient : public QObject {
    Q_OBJECT

public:
    explicit MyFICSClient(QObject* parent = nullptr);
    ~MyFICSClient() override;

    static bool isName(QString const&);
    static bool isSecret(QString const& command); // it holds a password

    // Both end in loggedIn or loginFailed.
    void logIn(MyFICSHost const&, QString const& name, QString const& password);
    void logInAsGuest(MyFICSHost const& host) { logIn(host, "guest", {}); }
    void logOut(); // also gives up a login

    void send(QString const& command);      // always as one line
    void sendTyped(QString const& command); // the console shows it, unless it is secret

    bool isConnected() const { return m_state == State::in; }
    MyFICSHost const& host() const { return m_host; }
    QString const& name() const { return m_session.name; } // as the server spells it
    bool isGuest() const { return m_session.isGuest; }

    std::chrono::milliseconds m_patience = std::chrono::seconds(5); // for each answer during the login

signals:
    void loggedIn();
    void loginFailed(QString const& reason);
    void loggedOut(); // on purpose or not
    void lost();      // after loggedOut, when it wasn't on purpose
    void heard(online::Record const&);
    void said(QStringList const& lines); // for the console; after the records of these lines

private:
    enum class State { out, loggingIn, in };

    void read();
    void onLine(online::Line const&);
    void onLoginLine(online::Line const&);
    void answer(QString const& question);
    void write(QString line);
    void onBroken();
    void fail(QString const& reason);
    void close();
    QString withoutSecrets(QString line) const;

    QTcpSocket m_socket;
    QTimer m_timeout;
    online::LineReader m_reader;
    State m_state = State::out;
    MyFICSHost m_host;
    online::SessionBegan m_session;
    QString m_nameToSend, m_passwordToSend; // each is emptied when it is sent
    QString m_lastLoginLine;                // may tell why the server hangs up
    QStringList m_secrets;                  // that the server might repeat
    bool m_mayContinue = false;             // the last line may mean more once it is whole
};
