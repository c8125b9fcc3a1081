#include "app/server/login.h"

#include "app/server/serverwidgets.h"
#include "app/start/look.h"
#include "app/start/qtappl.h"
#include "online/client.h"
#include "online/passwords.h"

#include <QCheckBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSettings>

using namespace online;

static constexpr int WIDTH_IN_LETTERS = 60;

LoginToServer::LoginToServer(QWidget* parent, MyFICSClient& client, QString settingsPath)
    : SideWindow(parent, "serverLogin")
    , m_client(client)
    , m_settingsPath(std::move(settingsPath))
    , m_pForm(new QWidget)
    , m_pName(new QLineEdit)
    , m_pPassword(new QLineEdit)
    , m_pSave(new QCheckBox(tr("Save password")))
    , m_pWhyNotSaved(plainLabel())
    , m_pState(plainLabel())
    , m_pLogIn(button(tr("Log in"), [this] { logIn(); }))
    , m_pGuest(button(tr("Play as a guest"), [this] { logInAsGuest(); })) {
    m_pName->setObjectName("name");
    m_pPassword->setObjectName("password");
    m_pPassword->setEchoMode(QLineEdit::Password);
    m_pLogIn->setDefault(true);
    m_pState->setStyleSheet("font-weight: bold");
    m_pState->setMinimumHeight(2 * fontMetrics().lineSpacing());

    auto* const form = new QFormLayout(m_pForm);
    form->setContentsMargins(0, 0, 0, 0);
    form->addRow(tr("&Name:"), m_pName);
    form->addRow(tr("&Password:"), m_pPassword);
    form->addRow(QString(), m_pSave);
    m_pLogIn->setIcon(nuvik::icon("yes"));
    m_pGuest->setIcon(nuvik::icon("man"));
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Cancel);
    buttons->addButton(m_pLogIn, QDialogButtonBox::AcceptRole);
    buttons->addButton(m_pGuest, QDialogButtonBox::AcceptRole);
    buttons->button(QDialogButtonBox::Cancel)->setAutoDefault(false);
    connect(buttons, &QDialogButtonBox::rejected, this, &LoginToServer::reject);
    body().addWidget(m_pForm);
    body().addWidget(m_pWhyNotSaved);
    body().addWidget(plainLabel(tr("The server speaks plain text: your password travels unencrypted. "
                                   "Use one that you use nowhere else.")));
    body().addWidget(m_pState, 1);
    body().addWidget(buttons);
    setMinimumWidth(WIDTH_IN_LETTERS * fontMetrics().averageCharWidth());

    connect(m_pSave, &QCheckBox::clicked, this, [this](bool isChecked) {
        if (!isChecked) savePassword({});
    });
    connect(&client, &MyFICSClient::loggedIn, this, &LoginToServer::onLoggedIn);
    connect(&client, &MyFICSClient::loginFailed, this, [this](QString const& reason) {
        setWaiting(false);
        m_pState->setText(reason);
    });
}

void LoginToServer::applyTheme() {
    for (QLineEdit* const field : {m_pName, m_pPassword}) m_theme.apply(field);
}

void LoginToServer::start(MyFICSHost const& host) {
    if (isVisible()) return present(m_host.name);
    QSettings const settings(m_settingsPath, QSettings::IniFormat);
    m_host = host.configured(settings);
    m_pName->setText(settings.value(nameKey()).toString());
    present(m_host.name);
    setWaiting(false);
    loadPassword();
}

void LoginToServer::reject() {
    m_client.logOut();
    m_pPassword->setText({});
    SideWindow::reject();
}

// ----- logging in

void LoginToServer::logIn() {
    m_isByName = m_pName->text().trimmed().compare("guest", Qt::CaseInsensitive) != 0;
    setWaiting(true);
    m_client.logIn(m_host, m_pName->text().trimmed(), m_pPassword->text());
}

void LoginToServer::logInAsGuest() {
    m_isByName = false;
    setWaiting(true);
    m_client.logInAsGuest(m_host);
}

void LoginToServer::setWaiting(bool isWaiting) {
    for (QWidget* const widget : std::initializer_list<QWidget*>{m_pForm, m_pLogIn, m_pGuest})
        widget->setEnabled(!isWaiting);
    m_pState->setText(isWaiting ? tr("Connecting to %1 …").arg(m_host.address) : QString());
    if (isWaiting) return;
    QLineEdit* const next = MyFICSClient::isName(m_pName->text()) ? m_pPassword : m_pName;
    next->setFocus();
    next->selectAll();
}

void LoginToServer::onLoggedIn() {
    hide();
    QString const password = m_pPassword->text();
    m_pPassword->setText({});
    if (!m_isByName) return;
    if (m_client.isGuest()) return emit nameUnknown(m_client.name());
    QSettings(m_settingsPath, QSettings::IniFormat).setValue(nameKey(), m_client.name());
    if (m_pSave->isChecked()) savePassword(password);
}

// ----- the saved password

void LoginToServer::loadPassword() {
    m_pSave->setEnabled(false);
    m_pSave->setChecked(false);
    m_pWhyNotSaved->hide();
    Passwords::me().load(m_host.name, this, [this](Passwords::Answer const& answer) {
        bool const works = answer.error.isEmpty();
        if (isVisible() && m_pPassword->text().isEmpty()) m_pPassword->setText(answer.password);
        m_pSave->setEnabled(works);
        m_pSave->setChecked(works && !answer.password.isEmpty());
        m_pWhyNotSaved->setText(tr("Passwords can't be saved: no secret store of the system answers."));
        m_pWhyNotSaved->setToolTip(answer.error.toHtmlEscaped());
        m_pWhyNotSaved->setVisible(!works);
        resize(width(), std::max(height(), heightForWidth(width())));
    });
}

void LoginToServer::savePassword(QString const& password) {
    QString const failure = password.isEmpty() ? tr("The saved password can't be deleted: %1")
                                               : tr("The password can't be saved: %1");
    Passwords::me().save(m_host.name, password, this, [failure](Passwords::Answer const& answer) {
        if (!answer.error.isEmpty()) program().warning(failure.arg(answer.error).toStdWString());
    });
}
