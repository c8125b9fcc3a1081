#include "app/engines/enginemanager.h"

#include "app/engines/enginedialog.h"
#include "app/start/openweb.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "app/widgets/tablelook.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "engines/choice.h"
#include "store/engines.h"

#include <QBoxLayout>
#include <QHeaderView>
#include <QTableView>
#include <QUrl>

namespace {

BaseGame& game() { return *XBase::me()->m_pGame; }

QString title() { return QObject::tr("Engine Manager") + ": " + text(game().m_displayName); }

// Only a page of the web: the system would open or run whatever else it names.
QUrl webAddress(ExternalEngine const& engine) {
    QUrl const address = QUrl::fromUserInput(text(engine.m_url));
    return nuvik::isWebLink(address) ? address : QUrl();
}

} // namespace

EngineGrid::EngineGrid() {
    for (wchar_t const* const title : {L"Plays", L"Name", L"Protocol", L"Program", L"Note"})
        m_columns.emplace_back().m_title = title;
}

void EngineGrid::redraw() {
    m_engines = nuvik::engineChoices(game());
    m_rowCount = int(m_engines.size());
    m_chosenRow = int(std::ranges::find(m_engines, game().externalEngine()) - m_engines.begin());
}

std::wstring EngineGrid::getData(int row, int col) const {
    if (row < 0 || row >= std::ssize(m_engines)) return {};
    if (col == CHOSEN) return row == m_chosenRow ? L"\u2714" : L"";
    ExternalEngine const* const engine = m_engines[row];
    if (!engine) return col == NAME ? program().m_name : col == NOTE ? L"Built in" : L"";
    switch (col) {
    case NAME: return engine->m_name;
    case PROTOCOL: return engine->m_protocol;
    case PROGRAM: return engine->m_path + L' ' + engine->m_arguments;
    default: return engine->m_note;
    }
}

MyEngineManager::MyEngineManager(Windows& windows)
    : SideWindow(windows.mainWindow(), "EngineManager")
    , m_pTable(new QTableView) {
    MyExternalEngine* const dialog = &windows.get<MyExternalEngine>();
    m_pChoose = addButton("yes", "Select", [this] { choose(); });
    m_pAbout = addButton("info", "About", [this] { MyEnv::pMe->about(current()); });
    m_pAddress = addButton("web-browser", "Open web page", [this] { openAddress(); });
    addButton("engine_add", "Add external engine", [dialog] { dialog->start(); });
    m_pEdit = addButton("edit", "Edit engine", [this, dialog] { dialog->start(current()); });
    m_pDelete = addButton("delete", "Delete engine", [this] { remove(); });

    m_pTable->setModel(&m_model);
    giveListLook(*m_pTable);
    QHeaderView& header = *m_pTable->horizontalHeader();
    header.setSectionResizeMode(QHeaderView::ResizeToContents);
    for (int const column : {EngineGrid::PROGRAM, EngineGrid::NOTE})
        header.setSectionResizeMode(column, QHeaderView::Stretch);
    body().addWidget(m_pTable);
    resize(760, 300);

    connect(m_pTable, &QTableView::doubleClicked, this, &MyEngineManager::choose);
    connect(m_pTable->selectionModel(), &QItemSelectionModel::currentChanged, this,
            &MyEngineManager::refreshButtons);
    connect(dialog, &QDialog::accepted, this, &MyEngineManager::refresh);
}

void MyEngineManager::start() {
    if (!game().m_offersEngines || nuvik::refusedOnServer()) return;
    present(title());
    m_pTable->setFocus();
}

void MyEngineManager::onNewGame() {
    m_pTable->setCurrentIndex({});
    refresh();
    setWindowTitle(title());
    if (!game().m_offersEngines) close();
}

void MyEngineManager::applyTheme() {
    m_theme.apply(m_pTable);
    refresh();
}

void MyEngineManager::refresh() {
    int const row = m_pTable->currentIndex().row();
    m_model.refresh();
    m_pTable->setCurrentIndex(
        m_model.index(row < 0 || row >= m_grid.m_rowCount ? m_grid.m_chosenRow : row, 0));
    refreshButtons();
}

void MyEngineManager::refreshButtons() {
    ExternalEngine const* const engine = current();
    m_pChoose->setEnabled(m_pTable->currentIndex().isValid());
    m_pAbout->setEnabled(engine);
    m_pAddress->setEnabled(engine && !webAddress(*engine).isEmpty());
    for (QToolButton* const button : {m_pEdit, m_pDelete})
        button->setEnabled(engine && engine->m_isUserEngine);
}

ExternalEngine* MyEngineManager::current() const {
    int const row = m_pTable->currentIndex().row();
    return row >= 0 && row < std::ssize(m_grid.m_engines) ? m_grid.m_engines[row] : nullptr;
}

void MyEngineManager::choose() {
    nuvik::chooseEngine(current());
    refresh();
}

void MyEngineManager::openAddress() { nuvik::openWeb(webAddress(*current())); }

void MyEngineManager::remove() {
    ExternalEngine& engine = *current();
    if (!mylb::askToDelete(engine.m_name)) return;
    if (!nuvik::removeEngine(engine))
        return program().message(L"The engine can't be deleted from the database");
    m_grid.m_engines.clear(); // nothing is painted from a record that is gone
    nuvik::removeFromGame(engine);
    nuvik::resumeComputer();
    refresh();
}
