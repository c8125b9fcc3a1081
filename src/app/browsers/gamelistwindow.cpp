#include "app/browsers/gamelistwindow.h"

#include "app/browsers/gamerecordview.h"
#include "app/browsers/telling.h"
#include "app/browsers/texttable.h"
#include "app/reading/readingwindow.h"
#include "app/start/look.h"
#include "app/start/qtext.h"
#include "core/files/replay.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"

#include <QBoxLayout>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QMenu>
#include <QSettings>
#include <QStatusTipEvent>
#include <chrono>

using namespace std::chrono_literals;

// All of them, wherever one looks.
static std::wstring movesOnBoard() { return nuvik::moveList(XEngine::pMe->m_historyLength, false, L","); }

GameListWindow::GameListWindow(Windows& windows, char const* settingsGroup)
    : SideWindow(windows.mainWindow(), settingsGroup)
    , m_windows(windows)
    , m_pTable(new TextTable(m_theme, [this](int row, int column) { return cell(row, column); }))
    , m_pStatus(new QLabel)
    , m_pTip(new QLabel) {
    addCommand("filter", "&Filter", "Apply Filter", [this] { m_windows.get<MyGameFilter>().start(*this); });

    m_pStatus->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // no text widens the window
    auto* const statusRow = new QHBoxLayout;
    statusRow->addWidget(m_pStatus, 1);
    statusRow->addWidget(m_pTip);
    body().addWidget(m_pTable);
    body().addLayout(statusRow);
    resize(960, 520);

    m_pTable->horizontalHeader()->setSortIndicatorShown(true);
    m_pTable->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(m_pTable, &QTableView::doubleClicked, this, [this] { m_pLoadGame->click(); });
    connect(m_pTable->horizontalHeader(), &QHeaderView::sectionClicked, this, &GameListWindow::sortByColumn);
    connect(m_pTable->selectionModel(), &QItemSelectionModel::selectionChanged, this,
            &GameListWindow::onSelection);
    connect(m_pTable, &QWidget::customContextMenuRequested, this, [this](QPoint place) {
        QMenu menu(this);
        menu.addAction(nuvik::icon("copy"), tr("Moves"), m_pMoves, &QToolButton::click);
        if (selectedGame()) menu.exec(m_pTable->viewport()->mapToGlobal(place));
    });
    m_retry.setSingleShot(true);
    m_retry.setInterval(3s);
    connect(&m_retry, &QTimer::timeout, this, &GameListWindow::refresh);
}

// ----- the buttons

QToolButton* GameListWindow::addCommand(char const* icon, char const* text, char const* tip,
                                        std::function<void()> const& run) {
    QToolButton* const button = addButton(icon, tip, run);
    button->setShortcut(QKeySequence::mnemonic(tr(text)));
    button->setToolTip(tr(text).remove('&'));
    button->setStatusTip(tr(tip));
    return button;
}

QToolButton* GameListWindow::addGameCommand(char const* icon, char const* text, char const* tip,
                                            std::function<void(int)> const& run) {
    return m_gameCommands.emplace_back(addCommand(icon, text, tip, [this, run] {
        std::optional<int> const id = selectedGame();
        id ? run(*id) : nuvik::warn(L"Select game");
    }));
}

void GameListWindow::addReadingCommands() {
    addGameCommand("items", "&Show Record", "Show detail record info",
                   [this](int) { m_windows.get<MyGameRecord>().start(*m_pTable); });
    m_pMoves = addGameCommand("info", "&Moves", "Open Moves", [this](int id) { showMoves(id); });
    m_pLoadGame = addGameCommand("select", "&Load Game", "Load game", [this](int id) { loadGame(id); });
}

void GameListWindow::setControls() {
    for (QToolButton* const button : m_gameCommands) button->setEnabled(!m_ids.empty());
    if (!games().m_failure.empty()) return showFailure();
    m_retry.stop();
    setStatus(tr("Total games: %1 of %2").arg(m_ids.size()).arg(games().total()));
}

void GameListWindow::showFailure() {
    setStatus("<b>" + text(games().m_failure).toHtmlEscaped() + tr(": it will be tried again") + "</b>");
    if (!m_retry.isActive()) m_retry.start();
}

void GameListWindow::setStatus(QString const& status) { m_pStatus->setText(status); }

bool GameListWindow::event(QEvent* event) {
    if (event->type() == QEvent::StatusTip) m_pTip->setText(static_cast<QStatusTipEvent*>(event)->tip());
    return SideWindow::event(event);
}

void GameListWindow::keyPressEvent(QKeyEvent* event) {
    bool const isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (isEnter && m_pTable->hasFocus()) return m_pLoadGame->click();
    SideWindow::keyPressEvent(event);
}

void GameListWindow::applyTheme() { m_pTable->applyTheme(); }

void GameListWindow::readOwnSettings(QSettings& settings) {
    m_pTable->m_chosenWidths = settings.value("widths").toMap();
}

void GameListWindow::writeOwnSettings(QSettings& settings) const {
    settings.setValue("widths", m_pTable->m_chosenWidths);
}

void GameListWindow::presentList(QString const& title) {
    standBesideMainWindow(NARROWEST_LIST);
    present(title);
    m_pTable->setFocus();
}

// ----- the rows

void GameListWindow::beginList() {
    closeHelpers();
    m_pTable->fill({}, 0);
    m_ids.clear();
    m_columns = games().columns();
    m_conditions = std::vector<nuvik::MyProperty>(m_columns.begin(), m_columns.end());
    m_applied.clear();
}

void GameListWindow::applyFilter() {
    m_applied = m_conditions;
    {
        QSignalBlocker const quiet(m_pTable->selectionModel()); // the record would close
        m_pTable->clearSelection();                             // the list begins at its top
    }
    refresh();
}

bool GameListWindow::isFiltered() const { return std::ranges::any_of(m_applied, &nuvik::MyProperty::isSet); }

void GameListWindow::refresh() {
    std::optional<int> const marked = selectedGame();
    int const markedRow = m_pTable->selectedRow();
    m_ids = games().select(m_applied, m_order);

    std::vector<mylb::MyGridCol> titles;
    for (nuvik::GameColumn const& column : m_columns) titles.push_back({column.title, column.toolTip});
    m_pTable->fill(std::move(titles), int(m_ids.size()));
    auto const sorted = std::ranges::find(m_columns, m_order.field, &nuvik::GameColumn::field);
    m_pTable->horizontalHeader()->setSortIndicator(
        sorted == m_columns.end() ? -1 : sorted - m_columns.begin(),
        m_order.ascending ? Qt::AscendingOrder : Qt::DescendingOrder);

    auto const found = marked ? std::ranges::find(m_ids, *marked) : m_ids.end();
    int const lastRow = int(m_ids.size()) - 1;
    m_pTable->selectRow(found != m_ids.end() ? int(found - m_ids.begin())
                                             : std::min(std::max(markedRow, 0), lastRow));
    onSelection();
    setControls();
}

std::wstring GameListWindow::cell(int row, int column) {
    std::wstring content = games().cell(std::span(m_ids).subspan(row), m_columns[column].field);
    if (!games().m_failure.empty() && !m_retry.isActive()) showFailure();
    return content;
}

void GameListWindow::sortByColumn(int column) {
    int const field = m_columns[column].field;
    m_order = {field, field == m_order.field ? !m_order.ascending : beginsAscending(column)};
    refresh();
}

// ----- the selected game

std::optional<int> GameListWindow::selectedGame() const {
    int const row = m_pTable->selectedRow();
    return row < 0 ? std::nullopt : std::optional(m_ids[row]);
}

std::wstring GameListWindow::describeGame(int id) {
    constexpr size_t MOST_DETAILS = 100;
    int const row = int(std::ranges::find(m_ids, id) - m_ids.begin());
    std::wstring details;
    for (int column = 2; column < std::ssize(m_columns); ++column)
        if (std::wstring const more = cell(row, column);
            m_columns[column].type != nuvik::property_NUMBER && !more.empty())
            details += (details.empty() ? L"" : L", ") + more;
    if (details.size() > MOST_DETAILS) details = details.substr(0, MOST_DETAILS) + L"…";
    return cell(row, 0) + L" - " + cell(row, 1) + (details.empty() ? L"" : L" (" + details + L")");
}

void GameListWindow::onSelection() {
    if (auto* const record = m_windows.find<MyGameRecord>()) record->follow(*m_pTable);
}

void GameListWindow::showMoves(int id) {
    std::wstring const moves = games().moves(id);
    if (!games().m_failure.empty()) return showFailure();
    m_windows.get<MyTextViewer>().showFixedPitch(moves, L"Moves");
}

void GameListWindow::loadGame(int id) {
    if (nuvik::refusedOnServer()) return;
    if (std::wstring const error = games().load(id); !error.empty()) return nuvik::warn(error);
    std::wstring const fault = XBase::me()->m_errorText;
    if (MyEnv::pMe) MyEnv::pMe->onNewGame(XBase::me()->m_pGame); // its size or variant may be another
    m_loadedGame = movesOnBoard();
    m_pTip->setText(fault.empty()
                        ? tr("The game is on the board") // which this window may cover
                        : tr("The game is on the board as far as it can be played. %1").arg(text(fault)));
}

void GameListWindow::onMove() {
    if (!m_loadedGame || m_loadedGame == movesOnBoard()) return;
    m_loadedGame.reset();
    m_pTip->clear();
}

// ----- the end

void GameListWindow::closeHelpers() {
    if (auto* const filter = m_windows.find<MyGameFilter>()) filter->leave(*this);
    if (auto* const record = m_windows.find<MyGameRecord>()) record->leave(*m_pTable);
}

void GameListWindow::done(int result) {
    m_retry.stop();
    closeHelpers();
    SideWindow::done(result);
}
