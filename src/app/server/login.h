// Asks for a name and a password, and stays until the server has let the person in.
#pragma once
#include "app/widgets/sidewindow.h"
#include "online/host.h"

class MyFICSClient;
class QCheckBox;
class QLabel;
class QLineEdit;
class QPushButton;

class LoginToServer : public SideWindow {
    Q_OBJECT

public:
    LoginToServer(QWidget* parent, MyFICSClient&, QString settingsPath);

    void start(MyFICSHost const&);
    void reject() override; // gives up a login that is under way

signals:
    void nameUnknown(QString const& name); // the person is in all the same, as a guest of that name

protected:
    void applyTheme() override;

private:
    void logIn();
    void logInAsGuest();
    void setWaiting(bool);
    void onLoggedIn();
    void loadPassword();
    void savePassword(QString const&);
    QString nameKey() const { return m_host.name + "/FICSLoginName"; }

    MyFICSClient& m_client;
    QString const m_settingsPath;
    MyFICSHost m_host;
    bool m_isByName = false; // the last try

    QWidget* m_pForm;
    QLineEdit *m_pName, *m_pPassword;
    QCheckBox* m_pSave;
    QLabel *m_pWhyNotSaved, *m_pState;
    QPushButton *m_pLogIn, *m_pGuest;
};
