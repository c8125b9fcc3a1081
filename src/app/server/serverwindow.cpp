#include "app/server/serverwindow.h"

#include "app/server/console.h"
#include "app/server/login.h"
#include "app/server/networkbox.h"
#include "app/server/serverlist.h"
#include "app/server/serverwidgets.h"
#include "app/start/qtappl.h"
#include "core/play/xbase.h"

#include <QApplication>
#include <QBoxLayout>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QPushButton>
#include <QSettings>
#include <QSpinBox>
#include <QSplitter>
#include <QTabWidget>

using namespace online;
using namespace std::chrono_literals;

namespace {

constexpr QSize FIRST_SIZE(760, 580);
constexpr int NOTE_SECONDS = 10, LINES_NOTED = 3;
constexpr auto TIME_TO_WATCH = 1min; // without moving the pointer
constexpr int LONGEST_TIME = 999;    // minutes of a game, seconds of an increment
constexpr int USUAL_MINUTES = 5, USUAL_INCREMENT = 2;
constexpr STONE COLOURS[] = {STONE_FREE, STONE_X, STONE_O};

struct Tab {
    List list;
    char const *title, *hint;
    std::chrono::seconds renewal; // long lists less often
};
constexpr Tab TABS[] = {{List::seeks, "Seeks", "Double-click a seek to play it.", 4s},
                        {List::games, "Games", "Double-click a game to observe it.", 20s},
                        {List::players, "Players", "Double-click a player to challenge them.", 30s}};

} // namespace

MyFICSDialog::MyFICSDialog(Windows& windows)
    : SideWindow(windows.mainWindow(), "chessServer")
    , m_board(*XBase::me(), m_table)
    , m_pLogin(new LoginToServer(windows.mainWindow(), m_client, windows.mainSettingsPath())) {
    m_pRefresh = addButton("restart", "Refresh the list", [this] { refreshList(); });
    addToRow(m_pPuzzle = button(tr("Puzzle"), [this] { m_table.askForPuzzle(); }));
    addToRow(m_pConnect = button({}, [this] {
                 if (!m_client.isConnected()) return m_pLogin->start(m_client.host());
                 askToLogOut();
             }));
    body().addWidget(m_pTerms = createTerms());

    auto* const splitter = new QSplitter(Qt::Vertical);
    splitter->setChildrenCollapsible(false);
    splitter->addWidget(createLists());
    splitter->addWidget(m_pConsole = new ServerConsole(m_client));
    body().addWidget(splitter, 1);
    body().addWidget(m_pChallenge =
                         new QuestionBar([this] { m_lobby.accept(); }, [this] { m_lobby.decline(); }));
    body().addWidget(m_pNotice = plainLabel());
    resize(FIRST_SIZE);
    listen();
}

// The views go first: they look at the members.
MyFICSDialog::~MyFICSDialog() {
    delete m_pLogin;
    delete m_pTabs;
    delete m_pConsole;
}

QWidget* MyFICSDialog::createTerms() {
    auto* const box = new QWidget;
    auto* const row = new QHBoxLayout(box);
    row->setContentsMargins(0, 0, 0, 0);
    auto const add = [&](QString const& title, QWidget* field) {
        auto* const label = new QLabel(title);
        label->setBuddy(field);
        row->addWidget(label);
        row->addWidget(field);
    };
    add(tr("&Minutes:"), m_pMinutes = new QSpinBox);
    add(tr("&Increment:"), m_pIncrement = new QSpinBox);
    add(tr("&Colour:"), m_pColour = new QComboBox);
    row->addWidget(m_pRated = new QCheckBox(tr("&Rated")));
    row->addStretch();
    row->addWidget(button(tr("Seek"), [this] { m_lobby.seek(terms()); }));
    row->addWidget(m_pWithdraw = button(tr("Withdraw"), [this] { m_lobby.unseek(); }));
    row->addWidget(m_pMatch = button(tr("Challenge"), [this] { choose(List::players); }));

    m_pMinutes->setRange(0, LONGEST_TIME);
    m_pIncrement->setRange(0, LONGEST_TIME);
    m_pIncrement->setSuffix(tr(" s"));
    for (STONE const colour : COLOURS) m_pColour->addItem(colourText(colour));
    m_pMatch->setToolTip(tr("The player chosen under \"Players\", with these minutes and this increment"));
    return box;
}

QWidget* MyFICSDialog::createLists() {
    m_pTabs = new QTabWidget;
    for (Tab const& tab : TABS) {
        auto* const view = m_lists[int(tab.list)] = new ServerList(m_lobby, tab.list, m_theme);
        view->setObjectName(tab.title);
        m_pTabs->addTab(view, tr(tab.title));
        connect(view, &ServerList::rowTaken, this, [this, &tab] { choose(tab.list); });
        connect(view->selectionModel(), &QItemSelectionModel::selectionChanged, this, &MyFICSDialog::refresh);
        connect(view->model(), &QAbstractItemModel::modelReset, this, &MyFICSDialog::refresh);
    }
    connect(m_pTabs, &QTabWidget::currentChanged, this, [this](int tab) {
        m_pNotice->setText(tr(TABS[tab].hint));
        refreshList();
    });
    connect(&m_renewal, &QTimer::timeout, this, &MyFICSDialog::renewList);
    return m_pTabs;
}

void MyFICSDialog::listen() {
    connect(&m_client, &MyFICSClient::loggedIn, this, &MyFICSDialog::start);
    connect(
        m_pLogin, &LoginToServer::nameUnknown, this,
        [this](QString const& name) {
            tell(tr("Nobody has registered the name %1, so you are here as a guest. "
                    "To try another name, disconnect and log in again.")
                     .arg(name));
        },
        Qt::QueuedConnection);
    connect(&m_client, &MyFICSClient::loggedOut, this, &MyFICSDialog::refresh);
    connect(&m_client, &MyFICSClient::lost, this, [this](QString const& reason) {
        tell((tr("The connection to the server is lost.") + ' ' + reason).trimmed());
    });
    connect(&m_lobby, &Lobby::changed, this, &MyFICSDialog::refresh);
    connect(&m_lobby, &Lobby::notice, this, &MyFICSDialog::tell);
    connect(&m_lobby, &Lobby::challenged, this,
            [this](Challenge const& challenge) { note(challengeText(challenge)); });
    connect(&m_table, &Table::notice, this, &MyFICSDialog::tell);
    connect(&m_table, &Table::began, this, &MyFICSDialog::makeWayForBoard);
    connect(&m_table, &Table::ended, this, &MyFICSDialog::refresh);
    connect(
        &m_table, &Table::left, this,
        [this] {
            if (m_madeWay && !m_table.game()) start();
        },
        Qt::QueuedConnection);

    auto* const box = parentWidget()->findChild<NetworkBox*>();
    box->follow(m_table, m_lobby);
    connect(box, &NetworkBox::serverWindowWanted, this, &MyFICSDialog::start);
}

// ----- coming and going

void MyFICSDialog::runChessInternetServer(MyFICSHost const& host) {
    if (!m_client.isConnected()) return m_pLogin->start(host);
    QString told = "You connected to the " + m_client.host().name;
    if (host.id != m_client.host().id) told += "\nDisconect from it, before connect to " + host.name;
    program().message(told.toStdWString());
    start();
}

void MyFICSDialog::start() {
    m_madeWay = false;
    if (m_client.isConnected()) m_pNotice->setText(tr(TABS[m_pTabs->currentIndex()].hint));
    refreshList();
    standBesideMainWindow(NARROWEST_LIST);
    present({});
    refresh();
    m_pConsole->startTyping();
}

bool MyFICSDialog::askToLogOut() {
    if (m_table.isPlaying() &&
        !mylb::askBeforeLoss(L"If you leave the chess server now, you lose your game. Leave ?"))
        return false;
    logOut();
    return true;
}

void MyFICSDialog::makeWayForBoard() {
    refresh();
    if (isVisible() && frameGeometry().intersects(parentWidget()->frameGeometry())) {
        m_madeWay = true;
        hide();
    }
    QApplication::alert(parentWidget());
}

// ----- what is shown

void MyFICSDialog::refresh() {
    bool const isIn = m_client.isConnected(), isFree = isIn && !m_table.isPlaying();
    setWindowTitle(m_client.host().name + " - " + (isIn ? m_client.name() : tr("not connected")));
    m_pConnect->setText(isIn ? tr("Disconnect") : tr("Log in"));
    m_pRefresh->setEnabled(isIn);
    m_pPuzzle->setEnabled(isFree);
    m_pTerms->setEnabled(isFree);
    m_pRated->setEnabled(!m_client.isGuest());
    if (m_client.isGuest()) m_pRated->setChecked(false);
    m_pWithdraw->setEnabled(m_lobby.isSeeking());
    m_pMatch->setEnabled(m_pTabs->currentIndex() == int(List::players) &&
                         m_lists[int(List::players)]->chosen());
    m_pChallenge->ask(m_lobby.challenges().empty() ? QString() : challengeText(m_lobby.challenges().front()));
}

void MyFICSDialog::refreshList() {
    Tab const& tab = TABS[m_pTabs->currentIndex()];
    m_lobby.refresh(tab.list);
    m_renewal.start(tab.renewal);
}

// For the server each request is a sign of life, so nothing is asked for while the person is away. Right
// after a typed command it waits: the answer may be such a list.
void MyFICSDialog::renewList() {
    QPoint const pointer = QCursor::pos();
    if (std::exchange(m_pointer, pointer) != pointer) m_watching.setRemainingTime(TIME_TO_WATCH);
    if (m_watching.hasExpired()) return;
    if (isVisible() && !m_table.isPlaying() && !m_client.isTypedAnswerDue()) refreshList();
}

void MyFICSDialog::tell(QString const& text) {
    m_pNotice->setText(text);
    note(text);
}

// Where this window can't be seen. What comes soon after is added, so that nothing is gone unread.
void MyFICSDialog::note(QString const& text) {
    if (!isHidden() || !MyEnv::pMe) return;
    if (m_noteStands.hasExpired()) m_noted.clear();
    if (!m_noted.isEmpty() && text.startsWith(m_noted.last())) m_noted.removeLast(); // now it is whole
    m_noted += text;
    if (m_noted.size() > LINES_NOTED) m_noted.removeFirst();
    QStringList shown;
    for (QString const& line : m_noted) shown += shortened(line);
    MyEnv::pMe->note(shown.join('\n').toStdWString(), NOTE_SECONDS);
    m_noteStands.setRemainingTime(std::chrono::seconds(NOTE_SECONDS));
}

void MyFICSDialog::applyTheme() {
    for (ServerList* const list : m_lists) m_theme.apply(list);
    m_pConsole->applyTheme(m_theme);
}

void MyFICSDialog::readOwnSettings(QSettings& settings) {
    m_pMinutes->setValue(settings.value("minutes", USUAL_MINUTES).toInt());
    m_pIncrement->setValue(settings.value("increment", USUAL_INCREMENT).toInt());
    m_pColour->setCurrentIndex(std::clamp(settings.value("colour").toInt(), 0, m_pColour->count() - 1));
    m_pRated->setChecked(settings.value("rated").toBool());
    m_pLogin->readSettings(settings);
}

void MyFICSDialog::writeOwnSettings(QSettings& settings) const {
    settings.setValue("minutes", m_pMinutes->value());
    settings.setValue("increment", m_pIncrement->value());
    settings.setValue("colour", m_pColour->currentIndex());
    settings.setValue("rated", m_pRated->isChecked());
    m_pLogin->writeSettings(settings);
}

// ----- what the person asks for

Terms MyFICSDialog::terms() const {
    return {m_pMinutes->value(), m_pIncrement->value(), m_pRated->isChecked(),
            COLOURS[m_pColour->currentIndex()]};
}

void MyFICSDialog::choose(List list) {
    ServerList::Row const* const chosen = m_lists[int(list)]->chosen();
    if (!chosen) return;
    if (m_table.isPlaying()) return tell(tr("Finish your own game first."));
    if (list == List::games) return m_table.observe(chosen->number);
    if (chosen->name == m_client.name()) return tell(tr("That is you."));
    if (list == List::seeks) return m_lobby.play(chosen->number);
    m_lobby.challenge(chosen->name, terms());
}
