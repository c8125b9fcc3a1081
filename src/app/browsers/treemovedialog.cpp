#include "app/browsers/treemovedialog.h"

#include "app/browsers/telling.h"
#include "app/browsers/texttable.h"
#include "app/start/qtext.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"

#include <QLabel>
#include <QVBoxLayout>

namespace {

using nuvik::MoveTree;

struct Column {
    wchar_t const* title;
    std::wstring (*text)(MoveTree const&);
};

constexpr Column COLUMNS[] = {
    {L"Move", [](MoveTree const& m) { return m.move; }},
    {L"%", [](MoveTree const& m) { return nuvik::percentText(m.percent).toStdWString(); }},
    {L"Wins", [](MoveTree const& m) { return std::to_wstring(m.wins); }},
    {L"Lost", [](MoveTree const& m) { return std::to_wstring(m.losses); }},
    {L"Draws", [](MoveTree const& m) { return std::to_wstring(m.draws); }},
    {L"Total Games", [](MoveTree const& m) { return std::to_wstring(m.games()); }},
};

// Differs whenever the next moves may.
std::wstring positionOnBoard() {
    BaseGame const& game = *XBase::me()->m_pGame;
    std::wstring text = game.m_boardSetup + game.m_gameSetup + XBase::me()->movesToString(false);
    for (int const number : {int(game.m_gameCode), game.m_rows, game.m_cols, game.getSubCode()})
        text += L' ' + std::to_wstring(number);
    return text;
}

} // namespace

TreeMoveDialog::TreeMoveDialog(QWidget* parent)
    : SideWindow(parent, "treeMove")
    , m_pTable(
          new TextTable(m_theme, [this](int row, int column) { return COLUMNS[column].text(m_moves[row]); }))
    , m_pStatus(new QLabel) {
    closeButton().setToolTip(tr("Cancel"));
    m_pStatus->setWordWrap(true);
    body().addWidget(m_pTable);
    body().addWidget(m_pStatus);
    resize(460, 380);
}

void TreeMoveDialog::start() {
    refresh();
    standBesideMainWindow(width());
    present(tr("Next Moves"));
}

void TreeMoveDialog::refresh() {
    m_position = positionOnBoard();
    std::wstring const failure = nuvik::evaluate(m_moves);
    std::vector<mylb::MyGridCol> titles;
    for (Column const& column : COLUMNS) titles.push_back({column.title, {}});
    m_pTable->fill(std::move(titles), int(m_moves.size()));
    XBase const& base = *XBase::me();
    QString const side = text(base.m_pGame->getStoneName(base.m_engine.m_sideToMove));
    m_pStatus->setText(!failure.empty()  ? text(failure)
                       : m_moves.empty() ? tr("No game from a file goes on from this position.")
                                         : tr("%1 to move: wins and losses are %1's.").arg(side));
}

void TreeMoveDialog::onArchiveChanged() {
    m_position.clear();
    if (!XEngine::pMe->m_busy) onMove();
}

void TreeMoveDialog::onMove() {
    if (nuvik::isOnServer()) close(); // it would be advice
    if (isVisible() && positionOnBoard() != m_position) refresh();
}

void TreeMoveDialog::applyTheme() { m_pTable->applyTheme(); }
