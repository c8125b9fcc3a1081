// The connection to a chess server: logs in, sends commands, and hands on what is said as records. It never
// waits, and no password leaves it except on the wire.
#pragma once
#include "online/host.h"
#include "online/lines.h"
#include "online/records.h"

#include <QDeadlineTimer>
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

    void send(QString const& command);       // always as one line
    void ask(QString const& command);        // what the server answers is heard as its words
    void sendTyped(QString const& command);  // the console shows it, unless it is secret
    void askForList(QString const& command); // the console doesn't show its rows
    bool isTypedAnswerDue() const { return !m_typedAnswerDue.hasExpired(); }
    void hideLine() { m_isHidden = true; } // the one being heard: it is no news for the console

    bool isConnected() const { return m_state == State::in; }
    MyFICSHost const& host() const { return m_host; }
    QString const& name() const { return m_session.name; } // as the server spells it
    bool isMe(QString const& name) const { return !name.compare(m_session.name, Qt::CaseInsensitive); }
    bool isGuest() const { return m_session.isGuest; }

    std::chrono::milliseconds m_patience = std::chrono::seconds(20); // for each answer during the login

signals:
    void loggedIn();
    void loginFailed(QString const& reason);
    void loggedOut(); // on purpose or not
    // After loggedOut, when it wasn't on purpose. The reason is the server's; empty: it told none.
    void lost(QString const& reason);
    void heard(online::Record const&);
    // For the console; after the records of these lines. A null text isn't to be shown.
    void said(QStringList const& lines);

private:
    enum class State { out, loggingIn, in };

    void read();
    void onLine(online::Line const&);
    online::Record meaning(online::Line const&);
    void onLoginLine(online::Line const&);
    void beginSession();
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
    QString m_farewell;                     // the last line, if it may tell why the server hangs up
    QDeadlineTimer m_answerDue{0};          // until then an unknown line answers the last request
    QDeadlineTimer m_typedAnswerDue{0};
    bool m_mayContinue = false; // the last line may mean more once it is whole
    bool m_isAnswer = false;    // it answered a request
    bool m_hidesLists = false;  // the program has asked for them, not the person
    bool m_isHidden = false;    // the last line was no news for the console
};
