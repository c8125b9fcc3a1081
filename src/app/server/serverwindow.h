// The chess server's window: who wants to play, what is being played, who is there, and the console. It owns
// the connection, which goes on while the window is closed.
#pragma once
#include "app/server/serverboard.h"
#include "app/widgets/sidewindow.h"
#include "online/client.h"
#include "online/lobby.h"

class LoginToServer;
class QCheckBox;
class QComboBox;
class QLabel;
class QPushButton;
class QSpinBox;
class QTabWidget;
class ServerConsole;
class ServerList;

namespace online {
class QuestionBar;
}

class MyFICSDialog : public SideWindow {
    Q_OBJECT

public:
    explicit MyFICSDialog(Windows&);
    ~MyFICSDialog() override;

    // The login, or this window if the person is logged in.
    void runChessInternetServer(MyFICSHost const& = ficsHosts().front());
    void start();

    bool askToLogOut(); // asks only if that loses a game; false: the person stays
    void logOut() { m_client.logOut(); }

protected:
    void applyTheme() override;
    void readOwnSettings(QSettings&) override;
    void writeOwnSettings(QSettings&) const override;

private:
    QWidget* createLists();
    QWidget* createTerms();
    void listen();

    void refresh();
    void refreshList();
    void renewList();
    void tell(QString const&);
    void note(QString const&);
    online::Terms terms() const;
    void choose(online::List);
    void makeWayForBoard();

    MyFICSClient m_client{this};
    online::Lobby m_lobby{m_client};
    online::Table m_table{m_client, m_lobby};
    ServerBoard m_board;
    bool m_madeWay = false; // it comes back when the board is the person's again
    QTimer m_renewal;
    QPoint m_pointer;
    QDeadlineTimer m_watching;
    QStringList m_noted;
    QDeadlineTimer m_noteStands;

    LoginToServer* m_pLogin;
    QTabWidget* m_pTabs;
    std::array<ServerList*, 3> m_lists; // by List
    ServerConsole* m_pConsole;
    online::QuestionBar* m_pChallenge;
    QLabel* m_pNotice;
    QWidget* m_pTerms;
    QSpinBox *m_pMinutes, *m_pIncrement;
    QCheckBox* m_pRated;
    QComboBox* m_pColour;
    QToolButton* m_pRefresh;
    QPushButton *m_pPuzzle, *m_pConnect, *m_pWithdraw, *m_pMatch;
};
