#include "app/browsers/gamebrowser.h"

#include "app/browsers/dbdialog.h"
#include "app/browsers/gameimport.h"
#include "app/browsers/telling.h"
#include "app/dialogs/savepath.h"
#include "app/reading/readingwindow.h"
#include "core/play/netclient.h"
#include "core/play/shownote.h"
#include "core/play/xbase.h"

#include <QFileInfo>

namespace {

QString nameFilterOf(nuvik::FILE_GAME_TYPE type) {
    switch (type) {
    case nuvik::file_PDN: return "PDN - Portable Draughts Notation (*.pdn)";
    case nuvik::file_PSN: return "PSN - Portable Shogi Notation(*.psn)";
    case nuvik::file_PGN: return "PGN - Portable Game Notation (*.pgn)";
    default: return {};
    }
}

} // namespace

MyGameBrowser::MyGameBrowser(Windows& windows)
    : GameListWindow(windows, "flbr") {
    addReadingCommands();
    m_pSave = addCommand("database", "Save in database", "Save in database", [this] { saveInDataBase(); });
    addCommand("viewer", "&View file", "View file", [this] { viewFile(); });
    addGameCommand("save", "&Export Game", "Export game to file", [this](int id) { exportGame(id); });
}

MyGameBrowser::~MyGameBrowser() = default;

void MyGameBrowser::showFile(FileVersion version, nuvik::GameFile file) {
    if (isImporting()) endImport();
    m_version = std::move(version);
    m_games = nuvik::FileGames(std::move(file));
    m_order = {};
    beginList();
    if (BaseGame* const game = m_games.game()) XBase::me()->setGame(game);
    start();
}

void MyGameBrowser::forgetFile() {
    close();
    m_games = {};
    beginList();
}

void MyGameBrowser::start() {
    beginList();
    refresh();
    presentList(m_version.path);
}

// The direction stays from column to column. A new list counts as descending by its second column.
bool MyGameBrowser::beginsAscending(int column) const {
    return m_order.field == nuvik::GameOrder::AS_STORED ? column == 1 : m_order.ascending;
}

void MyGameBrowser::setControls() {
    GameListWindow::setControls();
    m_pSave->setEnabled(!isImporting());
    if (isImporting()) setStatus(m_pImport->progress());
}

// ----- the import

void MyGameBrowser::saveInDataBase() {
    m_pImport = std::make_unique<GameImport>(m_games.file());
    connect(m_pImport.get(), &GameImport::advanced, this, &MyGameBrowser::setControls);
    auto const onFinished = [this] {
        if (!isImporting()) return; // closed meanwhile
        bool const isFlawless = m_pImport->isFlawless();
        isFlawless ? nuvik::showNote(endImport()) : nuvik::warn(endImport());
    };
    connect(m_pImport.get(), &GameImport::finished, this, onFinished, Qt::QueuedConnection);
    setControls();
}

std::wstring MyGameBrowser::endImport() {
    std::wstring const summary = std::exchange(m_pImport, nullptr)->summary();
    setControls();
    MyDBDialog::onArchiveChanged(m_windows);
    return summary;
}

void MyGameBrowser::done(int result) {
    if (isImporting()) nuvik::showNote(endImport());
    GameListWindow::done(result);
}

// ----- the file

void MyGameBrowser::viewFile() {
    std::wstring const path = m_version.path.toStdWString();
    if (!m_windows.get<MyTextViewer>().showFile(path, path)) nuvik::warn(L"Can not open file " + path);
}

void MyGameBrowser::exportGame(int id) {
    QString const own = nameFilterOf(m_games.file().type);
    QStringList filters{"Text Files (*.txt)", own, "All files (*.*)"};
    filters.removeAll({});
    QString const path = nuvik::askSavePath(this, tr("Save Game"), QFileInfo(m_version.path).path(), filters,
                                            own.isEmpty() ? filters[0] : own);
    if (path.isEmpty()) return;
    std::wstring const error = nuvik::exportGame(m_version, m_games.file().games[id], path);
    error.empty() ? nuvik::showNote(L"The game is saved") : nuvik::warn(error);
}
