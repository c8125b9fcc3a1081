#include "app/mainwindow.h"

#include "app/about.h"
#include "app/actions.h"
#include "app/interimboard.h"
#include "app/movegrid.h"
#include "app/qnuvik.h"
#include "app/qtappl.h"
#include "app/sidepanel.h"

#include <QApplication>
#include <QCloseEvent>
#include <QHBoxLayout>
#include <QHeaderView>
#include <QLabel>
#include <QMenuBar>
#include <QStatusBar>
#include <QTableView>
#include <QTimer>
#include <QToolBar>

namespace {

constexpr int BOARD_TICK = 10; // ms
constexpr int PANEL_CHARACTERS = 44;

QIcon icon(QString const& name) { return QIcon(":/images/" + name + ".png"); }

} // namespace

MainWindow::MainWindow(MyQNuvik& base)
    : m_base(base)
    , m_pBoard(new WidgetBoard(&m_painter, this)) {
    createActions();
    createMenus();
    createToolBars();
    createStatusBar();
    setContextMenuPolicy(Qt::NoContextMenu);
    setUnifiedTitleAndToolBarOnMac(true);

    auto* const centre = new QWidget;
    auto* const layout = new QHBoxLayout(centre);
    layout->setContentsMargins(0, 0, 0, 0);
    layout->addWidget(m_pBoard, 1);
    layout->addWidget(createPanel());
    setCentralWidget(centre);
    resize(950, 600);

    auto* const heart = new QTimer(this);
    connect(heart, &QTimer::timeout, m_pBoard, &WidgetBoard::animate);
    heart->start(BOARD_TICK);
    onNewGame();
}

MainWindow::~MainWindow() = default;

// ----- what the window is made of

void MainWindow::createActions() {
    for (ActionRow const& row : actionRows()) {
        auto* const action = new QAction(icon(row.icon), tr(row.text), this);
        action->setMenuRole(row.role);
        action->setStatusTip(row.tip ? tr(row.tip) : action->text());
        action->setCheckable(row.checkable);
        if (row.key.standard != QKeySequence::UnknownKey) action->setShortcuts(row.key.standard);
        if (row.key.text) action->setShortcut(QKeySequence(row.key.text));
        connect(action, &QAction::triggered, this, row.run);
        addAction(action); // its key works wherever it stands
        m_actions[row.control] = action;
    }
}

void MainWindow::createMenus() {
    for (MenuRow const& row : menuRows()) {
        QMenu* const menu = menuBar()->addMenu(tr(row.title));
        for (Control const item : row.items) {
            if (item == SEPARATOR)
                menu->addSeparator();
            else if (item == control_NEW_GAME_MENU)
                createNewGameMenu(*menu);
            else if (m_actions[item])
                menu->addAction(m_actions[item]);
        }
        if (menu->isEmpty()) menu->menuAction()->setVisible(false);
    }
}

void MainWindow::createNewGameMenu(QMenu& menu) {
    m_actions[control_NEW_GAME_MENU] = menu.menuAction();
    for (GameCategory const& group : m_base.m_groups) {
        if (group.m_games.empty()) continue;
        QMenu* const games = menu.addMenu(QString::fromStdWString(mylb::getMessage(group.m_titleCode)));
        for (BaseGame* const game : group.m_games) {
            QAction* const action = games->addAction(QString::fromStdWString(game->m_displayName));
            action->setStatusTip(action->text());
            auto const* const image = mylb::MyBaseImage::findMyImage(mylb::getIcon(game->m_nameCode));
            if (auto const* const picture = dynamic_cast<MyImage const*>(image))
                action->setIcon(picture->icon());
            connect(action, &QAction::triggered, this, [this, game] { m_base.setGame(game); });
        }
    }
}

void MainWindow::createToolBars() {
    for (BarRow const& row : barRows()) {
        QToolBar* const bar = addToolBar(tr(row.title));
        bar->setObjectName(row.name);
        for (Control const item : row.items) {
            if (item == SEPARATOR)
                bar->addSeparator();
            else if (m_actions[item])
                bar->addAction(m_actions[item]);
        }
        m_actions[row.control] = bar->toggleViewAction();
    }
}

void MainWindow::createStatusBar() {
    auto const label = [this](QString const& text) {
        auto* const label = new QLabel(text, this);
        statusBar()->addPermanentWidget(label);
        return label;
    };
    m_pPromptIcon = label({});
    m_pPrompt = label({});
    m_pMove = label({});
    label("<img src=\":/images/time.png\">");
    m_pClock = label({});
}

QWidget* MainWindow::createPanel() {
    m_pPanel = new QWidget;
    m_pPlayers = new PlayersBox(m_base, m_pPanel);
    m_pSettings = new SettingsBox(m_base, m_pPanel);
    createMoveTable();
    auto* const layout = new QVBoxLayout(m_pPanel);
    layout->setSpacing(12);
    layout->addWidget(m_pPlayers);
    layout->addWidget(m_pMoveTable, 1);
    layout->addWidget(m_pSettings);
    layout->addStretch();
    m_pPanel->setFixedWidth(fontMetrics().averageCharWidth() * PANEL_CHARACTERS);
    return m_pPanel;
}

void MainWindow::createMoveTable() {
    m_pMoves = new MoveModel(this);
    m_pMoveTable = new QTableView(m_pPanel);
    m_pMoveTable->setModel(m_pMoves);
    m_pMoveTable->setSelectionMode(QAbstractItemView::SingleSelection);
    m_pMoveTable->verticalHeader()->hide();
    m_pMoveTable->verticalHeader()->setSectionResizeMode(QHeaderView::Fixed);
    m_pMoveTable->verticalHeader()->setDefaultSectionSize(fontMetrics().height() + 6);
    m_pMoveTable->horizontalHeader()->setSectionResizeMode(QHeaderView::Stretch);
    m_pMoveTable->horizontalHeader()->setHighlightSections(false);
    connect(m_pMoveTable, &QTableView::clicked, this, &MainWindow::goToMove);
}

// ----- what the core reports

void MainWindow::onNewGame() {
    BaseGame const& game = *m_base.m_pGame;
    std::wstring title = mylb::getMessage(msg_APP_NAME) + L':' + game.m_displayName;
    if (std::wstring const sub = game.getSubTitle(); !sub.empty()) title += L" - " + sub;
    setWindowTitle(QString::fromStdWString(title));
    m_pSettings->refreshScore();
    refreshLater();
    repaintBoard();
}

void MainWindow::onComputer(bool) { refresh(); }

void MainWindow::setPrompt(std::wstring const& text, std::wstring const& icon) {
    m_pPrompt->setText(QString::fromStdWString(text));
    if (icon.size() == 1) return;
    m_pPromptIcon->setText(
        icon.empty()
            ? QString()
            : QString("<img align=\"bottom\" src=\":/images/%1\">").arg(QString::fromStdWString(icon)));
}

void MainWindow::refreshLater() {
    if (std::exchange(m_refreshDue, true)) return;
    QTimer::singleShot(0, this, [this] {
        if (m_refreshDue) refresh();
    });
}

void MainWindow::refresh() {
    m_refreshDue = false;
    ControlStates const states = controlStates(lookAt(m_base, m_view));
    for (int i = 0; i < controls_TOTAL; ++i) {
        if (!m_actions[i]) continue;
        m_actions[i]->setVisible(states[i].visible);
        m_actions[i]->setEnabled(states[i].enabled);
    }
    for (BarRow const& row : barRows())
        findChild<QToolBar*>(row.name)->setVisible(states[row.control].visible);
    m_actions[control_SHOW_MOVES]->setChecked(m_view.moves);
    m_actions[control_SHOW_CONTROLS]->setChecked(m_view.controls);
    m_pMove->setText(QString("Move: %1").arg(m_base.m_engine.m_moveNumber + 1));

    bool const panel = states[control_PANEL].visible, moves = states[control_MOVE_LIST].visible;
    m_pPanel->setVisible(panel || moves);
    m_pPlayers->setVisible(panel);
    m_pSettings->setVisible(panel);
    m_pMoveTable->setVisible(moves);
    m_pMoveTable->setEnabled(states[control_MOVE_LIST].enabled);
    m_pPlayers->refresh(states);
    m_pSettings->refresh(states);
    refreshMoves();
}

// While the computer thinks the position is the search's, and the moves stay as they are.
void MainWindow::refreshMoves() {
    m_pMoves->refresh(m_base);
    QModelIndex const current = m_pMoves->current();
    m_pMoveTable->setCurrentIndex(current);
    m_pMoveTable->scrollTo(current);
}

void MainWindow::repaintBoard() { m_pBoard->update(); }

// ----- commands

void MainWindow::exit() { close(); }

void MainWindow::runMenu() {
    m_base.selectMenu(menu_MAIN);
    repaintBoard();
}

void MainWindow::restart() {
    m_base.onCommand(msg_RESTART);
    repaintBoard();
}

void MainWindow::advise() { m_base.advise(); }

void MainWindow::first() {
    m_base.onCommand(msg_TO_BEGIN);
    repaintBoard();
}

void MainWindow::prev() {
    m_base.onCommand(msg_UNDO);
    repaintBoard();
}

void MainWindow::next() {
    m_base.onCommand(msg_FORWARD);
    repaintBoard();
}

void MainWindow::last() {
    m_base.onCommand(msg_TO_END);
    repaintBoard();
}

void MainWindow::pass() { m_base.m_engine.doMove(mtype_PERMANENT, nullptr, nullptr); }

void MainWindow::undo() {
    m_base.m_engine.undo(true);
    refreshLater();
    repaintBoard();
}

void MainWindow::about() { (new myabout(this))->show(); }

void MainWindow::property() {
    m_base.selectMenuProperty(true);
    repaintBoard();
}

void MainWindow::cancel() {
    if (m_base.m_pBoard->m_setupState == setup_EDITING) {
        m_base.m_pBoard->setSetupMode(setup_OFF);
        m_base.m_engine.startNewGame();
    }
    MyMenuP::s_text.clear();
    MyMenuP::s_textCode.clear();
    m_base.setMode(mode_PLAY);
    refreshLater();
    repaintBoard();
}

void MainWindow::done() { m_base.m_pBoard->setSetupMode(setup_PLAYED); }

void MainWindow::giveUp() {
    if (mylb::MyQTAppl::m_pMyQtAppl->ask(L"Are you sure ?")) m_base.m_pGame->giveUp();
}

void MainWindow::clear() {
    m_base.onCommand(msg_CLEAR);
    repaintBoard();
}

void MainWindow::changePlayer() {
    m_base.onCommand(msg_CHANGE_PLAYER);
    repaintBoard();
}

void MainWindow::showHideMoves() {
    m_view.moves = !m_view.moves;
    refresh();
}

void MainWindow::showHideControls() {
    m_view.controls = !m_view.controls;
    refresh();
}

void MainWindow::goToMove(QModelIndex const& index) {
    int const move = m_pMoves->getMoveNo(index);
    XEngine& engine = m_base.m_engine;
    if (move < 0 || move + 1 == engine.m_moveNumber) return;
    if (move < engine.m_moveNumber)
        engine.back(false, engine.m_moveNumber - move - 1);
    else
        engine.forward(false, move + 1 - engine.m_moveNumber);
    m_base.m_pGame->onSelectCell(nullptr, engine.m_sideToMove);
    refresh();
    repaintBoard();
}

void MainWindow::closeEvent(QCloseEvent* event) {
    m_base.m_engine.interrupt();
    QMainWindow::closeEvent(event);
    QApplication::quit();
}
