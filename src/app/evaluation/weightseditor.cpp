#include "app/evaluation/weightseditor.h"

#include "app/evaluation/fittingtable.h"
#include "app/evaluation/weightsfile.h"
#include "app/start/look.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "base/numbers.h"
#include "core/play/engine.h"
#include "store/positions.h"
#include "store/xdatabase.h"

#include <QApplication>
#include <QBoxLayout>
#include <QClipboard>
#include <QFileDialog>
#include <QHeaderView>
#include <QKeyEvent>
#include <QLabel>
#include <QMenu>

namespace {

constexpr int PLAYING_SET = 0;

void tellFailure(std::wstring const& failure) {
    if (!failure.empty()) program().warning(failure);
}

} // namespace

MyAttrGrid::MyAttrGrid() {
    m_columns.emplace_back().m_title = L"Name";
    for (int set = 0; set < TOTAL_EV_SETS; ++set) {
        mylb::MyGridCol& column = m_columns.emplace_back();
        column.m_title = std::to_wstring(set + 1);
        column.m_toolTip = set == 0   ? L"The computer plays with these"
                           : set == 1 ? L"\"Swap\" exchanges these with column 1"
                                      : L"A spare set";
    }
}

std::wstring MyAttrGrid::getData(int row, int col) const {
    if (row < 0 || row >= m_rowCount || col < 0 || col >= columnCount()) return {};
    EAttribute const& weight = m_pGame->m_vecEAttributes[row];
    return col == NAME ? weight.name : nuvik::weightToString(weight.values[col - FIRST_SET]);
}

void MyAttrGrid::redraw() { m_rowCount = m_pGame ? int(m_pGame->m_vecEAttributes.size()) : 0; }

MyEVGridDialog::MyEVGridDialog(QWidget* parent)
    : SideWindow(parent, "ev")
    , m_pTable(new FittingTable(m_model))
    , m_pNone(new QLabel(tr("This game has no weights that can be changed."))) {
    m_weightButtons = {addButton("open", "Load from DB", [this] { load(); }),
                       addButton("save", "Save to DB", [this] { save(); }),
                       addButton("redo", "Default values", [this] { setToDefault(PLAYING_SET); }),
                       addButton("swap", "Swap", [this] {
                           game().swapEA();
                           onChange();
                       })};
    m_pTable->setSelectionMode(QAbstractItemView::SingleSelection);
    m_pTable->setContextMenuPolicy(Qt::CustomContextMenu);
    m_pTable->horizontalHeader()->setContextMenuPolicy(Qt::CustomContextMenu);
    connect(m_pTable, &QTableView::clicked, this, &MyEVGridDialog::edit);
    for (QAbstractScrollArea* const part :
         std::initializer_list<QAbstractScrollArea*>{m_pTable, m_pTable->horizontalHeader()})
        connect(part, &QWidget::customContextMenuRequested, this,
                [this, part](QPoint const& place) { showContextMenu(part->viewport()->mapToGlobal(place)); });
    m_pNone->setAlignment(Qt::AlignCenter);
    body().addWidget(m_pTable);
    body().addWidget(m_pNone, 1);
    resize(390, 350);
}

void MyEVGridDialog::start() {
    onNewGame();
    present(windowTitle());
    m_pTable->widenWindow();
    m_pTable->setFocus();
}

void MyEVGridDialog::onNewGame() {
    if (m_grid.m_pGame == XEngine::pMe->m_pGame) return;
    m_grid.m_pGame = XEngine::pMe->m_pGame;
    m_model.refresh();
    m_pTable->scrollToTop();
    setWindowTitle(tr("Evaluation Attributes: %1").arg(text(game().m_displayName)));
    bool const hasWeights = m_grid.m_rowCount > 0;
    for (QToolButton* const button : m_weightButtons) button->setEnabled(hasWeights);
    m_pTable->setVisible(hasWeights);
    m_pNone->setVisible(!hasWeights);
    if (isVisible()) m_pTable->widenWindow();
}

void MyEVGridDialog::applyTheme() {
    m_theme.apply(m_pTable);
    m_pTable->fitColumns();
}

// The model reads the game itself, so the table keeps its place. A running search has its own weights.
void MyEVGridDialog::onChange() {
    if (!XEngine::pMe->m_busy) game().setEV(PLAYING_SET);
    m_pTable->fitColumns();
}

void MyEVGridDialog::edit(QModelIndex const& cell) {
    if (!cell.isValid() || cell.column() == MyAttrGrid::NAME) return;
    EAttribute& weight = game().m_vecEAttributes[cell.row()];
    double& value = weight.values[cell.column() - MyAttrGrid::FIRST_SET];
    std::wstring entered = nuvik::weightToString(value);
    if (!program().inputBox(entered, L"Column " + m_grid.m_columns[cell.column()].m_title, weight.name))
        return;
    value = mylb::toDouble(entered);
    onChange();
}

void MyEVGridDialog::keyPressEvent(QKeyEvent* event) {
    bool const isEnter = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
    if (isEnter && focusWidget() == m_pTable) return edit(m_pTable->currentIndex());
    SideWindow::keyPressEvent(event);
}

void MyEVGridDialog::load() {
    std::optional<int> const count = nuvik::loadGameEA(game());
    onChange();
    if (!count) return program().warning(L"The database can't be read: " + g_XDB.reason());
    if (*count == 0) program().message(L"No weights are stored for this game");
}

void MyEVGridDialog::save() {
    if (!nuvik::saveGameEA(game())) program().warning(L"The weights can't be saved in the database");
}

void MyEVGridDialog::setToDefault(int set) {
    game().setDefaultEvaluationValues(set);
    onChange();
}

void MyEVGridDialog::saveSet(int set, QString const& path) {
    if (!path.isEmpty()) tellFailure(nuvik::saveGameEAToFile(game(), set, path.toStdWString()));
}

void MyEVGridDialog::loadSet(int set, QString const& path) {
    if (path.isEmpty()) return;
    tellFailure(nuvik::loadGameEAFromFile(game(), set, path.toStdWString()));
    onChange();
}

void MyEVGridDialog::showContextMenu(QPoint const& onScreen) {
    int const set =
        m_pTable->columnAt(m_pTable->viewport()->mapFromGlobal(onScreen).x()) - MyAttrGrid::FIRST_SET;
    if (set < 0 || m_grid.m_rowCount == 0) return;
    auto* const menu = new QMenu(this);
    menu->setAttribute(Qt::WA_DeleteOnClose);
    auto const add = [&](char const* icon, char const* title, auto const& run) {
        menu->addAction(nuvik::icon(icon), title, this, run);
    };
    add("copy", "Copy", [this, set] {
        QApplication::clipboard()->setText(text(nuvik::weightsToString(game(), set, L'\n')));
    });
    add("save", "Save", [this, set] { saveSet(set, QFileDialog::getSaveFileName(this, tr("Save file"))); });
    add("open", "Load", [this, set] { loadSet(set, QFileDialog::getOpenFileName(this, tr("Open File"))); });
    add("clear", "Set to 0", [this, set] {
        game().setEATo(set, 0);
        onChange();
    });
    add("redo", "Set to default", [this, set] { setToDefault(set); });
    menu->popup(onScreen);
}
