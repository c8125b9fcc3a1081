#include "app/dialogs/sokobanmanager.h"

#include "app/dialogs/sokobaneditor.h"
#include "app/reading/readingwindow.h"
#include "app/start/openweb.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "app/widgets/tablelook.h"
#include "base/messages.h"
#include "games/sokoban/levelfile.h"
#include "games/sokoban/sokoban.h"

#include <QBoxLayout>
#include <QDir>
#include <QFileDialog>
#include <QHeaderView>
#include <QTableView>
#include <QUrl>

#include <algorithm>
#include <span>

namespace {

// Below a heading.
std::wstring listOf(std::vector<std::wstring> const& lines) {
    constexpr size_t MOST_LINES = 12;
    std::wstring list;
    for (std::wstring const& line : std::span(lines).first(std::min(lines.size(), MOST_LINES)))
        list += L'\n' + line;
    if (lines.size() > MOST_LINES) list += L"\nand " + std::to_wstring(lines.size() - MOST_LINES) + L" more";
    return list;
}

} // namespace

SokobanGrid::SokobanGrid(sokoban::LevelSets const& sets)
    : m_sets(sets) {
    for (wchar_t const* const title : {L"Name", L"Author", L"URL", L"Size", L"Comment"})
        m_columns.emplace_back().m_title = title;
}

std::wstring SokobanGrid::getData(int row, int col) const {
    if (row < 0 || row >= m_sets.count()) return {};
    switch (col) {
    case NAME: return m_sets[row].name;
    case AUTHOR: return m_sets[row].author;
    case URL: return m_sets[row].url;
    case SIZE: return std::to_wstring(m_sets.levelCount(row));
    case COMMENT: return m_sets[row].comments;
    default: return {};
    }
}

QVariant SokobanGrid::getCellBackground(int row, int) const {
    bool const isOwn = row >= 0 && row < m_sets.count() && m_sets[row].createdByUser;
    return isOwn ? QColor(235, 235, 255) : QVariant();
}

// The light letters of the dark themes couldn't be read on the ground of a person's own sets.
QVariant SokobanModel::data(QModelIndex const& index, int role) const {
    if (role == Qt::ForegroundRole && m_pGrid->getCellBackground(index.row(), index.column()).isValid())
        return QColor(Qt::black);
    return MyGridModel::data(index, role);
}

MySokobanManager::MySokobanManager(Windows& windows)
    : SideWindow(windows.mainWindow(), "ENGINE")
    , m_windows(windows)
    , m_game(Sokoban::me())
    , m_sets(m_game.sets())
    , m_pTable(new QTableView)
    , m_pEditor(new SokobanLevelEditor(m_sets, this)) {
    addSetButton("yes", "Select", &MySokobanManager::select);
    addSetButton("web-browser", "Open web page", &MySokobanManager::openWeb);
    addSetButton("viewer", "Level", &MySokobanManager::level);
    addButton("new", "Add level", [this] { add(); });
    addSetButton("edit", "Edit level", &MySokobanManager::edit);
    addSetButton("stop", "Delete level", &MySokobanManager::remove);

    m_pTable->setModel(&m_model);
    giveListLook(*m_pTable);
    QHeaderView& header = *m_pTable->horizontalHeader();
    header.setMinimumSectionSize(80);
    header.resizeSection(SokobanGrid::NAME, 200);
    header.resizeSection(SokobanGrid::AUTHOR, 200);
    header.setSectionResizeMode(SokobanGrid::URL, QHeaderView::Stretch);
    header.resizeSection(SokobanGrid::SIZE, 80);
    header.resizeSection(SokobanGrid::COMMENT, 340);
    body().addWidget(m_pTable);
    resize(1000, 360);

    connect(m_pTable, &QTableView::doubleClicked, this,
            [this](QModelIndex const& index) { select(index.row()); });
    connect(m_pEditor, &QDialog::accepted, this, [this] {
        bool const isAdded = m_sets.count() > m_model.rowCount();
        refresh(isAdded ? m_sets.count() - 1 : currentRow());
    });
}

void MySokobanManager::addSetButton(char const* icon, char const* tip,
                                    void (MySokobanManager::*operation)(int)) {
    addButton(icon, tip, [this, operation] {
        if (currentRow() < 0) return program().message(mylb::getMessage(msg_SELECT_SOKOBAN_LEVEL));
        (this->*operation)(currentRow());
    });
}

void MySokobanManager::start() {
    refresh(m_sets.currentSet());
    present(tr("Levels Manager"));
    m_pTable->setFocus();
}

void MySokobanManager::applyTheme() {
    m_theme.apply(m_pTable);
    refresh(currentRow());
}

void MySokobanManager::refresh(int currentRow) {
    m_model.refresh();
    m_pTable->setCurrentIndex(m_model.index(currentRow, 0));
}

int MySokobanManager::currentRow() const { return m_pTable->currentIndex().row(); }

void MySokobanManager::select(int set) {
    m_game.selectSet(set);
    close();
}

// The address may come from anybody's file, and the system would open or run whatever it names.
void MySokobanManager::openWeb(int set) {
    QUrl const address(text(m_sets[set].url).trimmed());
    if (!nuvik::isWebLink(address)) return program().message(L"Web Page missing");
    nuvik::openWeb(address);
}

void MySokobanManager::level(int set) {
    std::wstring boards;
    for (SokobanItem const& level : m_sets[set].levels) boards += level.board + L'\n';
    m_windows.get<MyTextViewer>().showFixedPitch(boards, m_sets[set].name);
}

void MySokobanManager::add() {
    QString const path =
        QFileDialog::getOpenFileName(this, tr("Open Level file"), QDir::homePath(), tr("Text files (*.txt)"));
    if (!path.isEmpty()) addFile(path.toStdWString());
}

void MySokobanManager::addFile(std::wstring const& path) {
    SokobanGroup trial;
    std::wstring const leftOut = listOf(sokoban::loadFromFile(trial, path));
    if (trial.levels.empty()) return program().message(L"Invalid file" + leftOut);
    if (!leftOut.empty()) program().message(L"Some levels are left out:" + leftOut);
    m_pEditor->forFile(path);
}

void MySokobanManager::edit(int set) {
    if (!m_sets[set].createdByUser)
        return program().message(L"This level is part of original instalation and cannot be updated");
    m_pEditor->forEdit(set);
}

void MySokobanManager::remove(int set) {
    if (!m_sets[set].createdByUser)
        return program().message(L"This level is part of original instalation and cannot be deleted");
    if (!mylb::askToDelete()) return;
    if (!m_game.removeSet(set)) return program().message(L"The levels can't be deleted from the database");
    refresh(m_sets.currentSet());
}
