#include "app/browsers/dbdialog.h"

#include "app/browsers/telling.h"
#include "app/browsers/treemovedialog.h"
#include "app/start/qtext.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/archive.h"
#include "store/xdatabase.h"

#include <QCheckBox>

static BaseGame const& gameOnBoard() { return *XBase::me()->m_pGame; }

MyDBDialog::MyDBDialog(Windows& windows)
    : GameListWindow(windows, "mydb")
    , m_pMyGames(new QCheckBox("My Games")) {
    addGameCommand("delete", "&Delete selected game", "Delete selected game",
                   [this](int id) { deleteGame(id); });
    m_pDeleteAll = addCommand("cancel", "Delete all records", "Delete all game", [this] { deleteAllGame(); });
    addReadingCommands();
    m_pNextMoves = addCommand("tree", "&Next Moves", "Show list of next moves",
                              [this] { m_windows.get<TreeMoveDialog>().start(); });
    addToRow(m_pMyGames);
    connect(m_pMyGames, &QCheckBox::clicked, this, &MyDBDialog::showKind);
}

void MyDBDialog::start() {
    showKind(m_games.isOwn());
    leaveEmptyKind();
    presentList(windowTitle());
}

void MyDBDialog::showKind(bool own) {
    if (own != m_games.isOwn() || m_games.game() != &gameOnBoard()) m_order = {};
    m_games = {gameOnBoard(), own};
    setWindowTitle(tr("Games in the database: %1").arg(text(gameOnBoard().m_displayName)));
    beginList();
    refresh();
}

void MyDBDialog::leaveEmptyKind() {
    if (m_games.total() == 0 && m_games.totalOfOtherKind() > 0) showKind(!m_games.isOwn());
}

void MyDBDialog::setControls() {
    GameListWindow::setControls();
    m_pMyGames->setChecked(m_games.isOwn());
    m_pMyGames->setEnabled(m_games.totalOfOtherKind() > 0);
    m_pDeleteAll->setEnabled(!shownGames().empty());
    offerNextMoves();
}

void MyDBDialog::offerNextMoves() { m_pNextMoves->setEnabled(!m_computerThinks && !nuvik::isOnServer()); }

// ----- following the program

void MyDBDialog::onArchiveChanged(Windows& windows) {
    auto* const dialog = windows.find<MyDBDialog>();
    if (!dialog || !dialog->isVisible()) return;
    dialog->refresh();
    dialog->leaveEmptyKind();
    if (auto* const tree = windows.find<TreeMoveDialog>()) tree->onArchiveChanged();
}

void MyDBDialog::onNewGame() {
    if (!isVisible() || m_games.game() == &gameOnBoard()) return;
    if (gameOnBoard().m_isPuzzle) return reject();
    showKind(m_games.isOwn());
    leaveEmptyKind();
}

void MyDBDialog::onMove() {
    GameListWindow::onMove();
    offerNextMoves();
    bool const isEnded = gameOnBoard().m_isEnded;
    if (!std::exchange(m_wasEnded, isEnded) && isEnded && isVisible()) refresh();
}

void MyDBDialog::onComputer(bool busy) {
    m_computerThinks = busy;
    offerNextMoves();
}

void MyDBDialog::done(int result) {
    if (auto* const tree = m_windows.find<TreeMoveDialog>()) tree->close();
    GameListWindow::done(result);
}

// ----- deleting

void MyDBDialog::deleteGame(int id) { remove({id}, describeGame(id)); }

void MyDBDialog::deleteAllGame() {
    std::vector<int> const& games = shownGames();
    std::wstring const count = std::to_wstring(games.size());
    remove(games, games.size() == 1 ? describeGame(games[0])
                  : isFiltered()    ? L"the " + count + L" games that the filter shows"
                                    : L"all " + count + L" games of this list");
}

// The list stays with its kind, even if that is empty now: the next click would delete the other one.
void MyDBDialog::remove(std::vector<int> games, std::wstring const& description) {
    BaseGame const& game = *m_games.game(); // a server may bring another one while the question is open
    if (!mylb::askToDelete(description)) return;
    if (!nuvik::deleteGamesFromArchive(game, games)) return nuvik::warn(g_XDB.cannotWrite());
    refresh();
    if (auto* const tree = m_windows.find<TreeMoveDialog>()) tree->onArchiveChanged();
}
