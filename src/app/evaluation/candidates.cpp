#include "app/evaluation/candidates.h"

#include "app/dialogs/savepath.h"
#include "app/evaluation/fittingtable.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "core/play/netclient.h"
#include "core/play/xbase.h"
#include "store/lifecycle.h"
#include "store/movetree.h"

#include <QBoxLayout>
#include <QHeaderView>
#include <QLabel>

#include <algorithm>

namespace {

// The stored moves of Pente count from the centre; the board doesn't.
void nameCellAsOnBoard(XBase const& base, std::wstring& text) {
    BaseGame const& game = *base.m_pGame;
    XMove move;
    if (!base.m_pBoard->fromString(text, game.getMoveNotation(), move) || move.from >= 0 || move.to < 0)
        return;
    text.clear();
    base.m_pBoard->toString(text, game.m_notation, GAMEMOVE{move.to, move.from, 0, move.type, 0}, L'-');
}

// Nothing: the database can't be read. The tree grows from the usual start only.
std::optional<std::vector<MoveEval>> candidateMoves(XBase const& base) {
    std::vector<MoveEval> moves;
    if (base.m_pBoard->m_setupState != setup_OFF) return moves;
    nuvik::OpenDB const database;
    MoveEval node;
    if (base.m_engine.m_moveNumber == 0 || nuvik::doMoveEv(base.m_pBoard, base.m_pGame, node))
        moves = nuvik::nextMoveEval(node, EvaluateForm::MOST_MOVES);
    if (!database || g_XDB.m_errorCode != 0) return {};
    for (MoveEval& move : moves) nameCellAsOnBoard(base, move.move);
    return moves;
}

// "e2-e4, e7-e5: White to move". The tree ends long before the line gets too long.
QString positionOnBoard(XBase const& base) {
    QStringList moves;
    for (int i = 0; i < base.m_engine.m_moveNumber; ++i)
        moves << text(base.m_pGame->moveAsShown(base.m_engine.m_history[i]));
    return QObject::tr("%1: %2 to move")
        .arg(moves.isEmpty() ? QObject::tr("At the start") : moves.join(", "),
             text(base.m_pGame->getStoneName(base.m_engine.m_sideToMove)));
}

} // namespace

void EvaluateGrid::setMoveEval(BaseGame const& game, std::vector<MoveEval> moves) {
    m_moves = std::move(moves);
    m_columns.clear();
    for (std::wstring const& title :
         std::initializer_list<std::wstring>{L"Move", game.getStoneName(STONE_X) + L" wins",
                                             game.getStoneName(STONE_O) + L" wins", L"Null games", L"Rate"})
        m_columns.emplace_back().m_title = title;
    m_columns[MoveEval::COL_RATE].m_toolTip = L"Wins of the side to move, less its losses";
}

void EvaluateGrid::sort() {
    std::ranges::stable_sort(m_moves, [](MoveEval const& a, MoveEval const& b) {
        return a.compare(b, MoveEval::SORT_COL, MoveEval::SORT_ASC) < 0;
    });
}

std::wstring EvaluateGrid::getData(int row, int col) const {
    if (row < 0 || row >= std::ssize(m_moves)) return {};
    MoveEval const& move = m_moves[row];
    switch (col) {
    case MoveEval::COL_MOVE: return move.move;
    case MoveEval::COL_xWIN: return std::to_wstring(move.xWin);
    case MoveEval::COL_oWIN: return std::to_wstring(move.oWin);
    case MoveEval::COL_NULLS: return std::to_wstring(move.nullGames);
    case MoveEval::COL_RATE: return std::to_wstring(move.rate);
    default: return {};
    }
}

EvaluateForm::EvaluateForm(QWidget* parent)
    : SideWindow(parent, "evaluation")
    , m_pPosition(new QLabel)
    , m_pTable(new FittingTable(m_model)) {
    addButton("save", "Exort to file", [this] { exportToFile(); });
    m_pTable->setSelectionBehavior(QAbstractItemView::SelectRows);
    QHeaderView* const header = m_pTable->horizontalHeader();
    header->setSortIndicatorShown(true);
    connect(header, &QHeaderView::sectionClicked, this, &EvaluateForm::sortByColumn);
    m_pPosition->setTextFormat(Qt::PlainText);
    m_pPosition->setWordWrap(true);
    body().addWidget(new QLabel(tr("<h1>Moves</h1>")));
    body().addWidget(m_pPosition);
    body().addWidget(m_pTable);
    resize(520, 420);
}

void EvaluateForm::start() {
    if (nuvik::refusedOnServer()) return;
    XBase const& base = *XBase::me();
    if (!base.m_pGame->m_useMoveStatistics)
        return program().message(L"Evaluation for this game turn off\nTurn it on in Tools, Search Options. "
                                 L"The games in the database are counted then, too.");
    auto const moves = candidateMoves(base);
    if (!moves || moves->empty()) close(); // its moves would be taken for those of this position
    if (!moves) return program().warning(L"The database can't be read: " + g_XDB.reason());
    if (moves->empty()) return program().message(L"Evaluation is empty");
    m_pGame = base.m_pGame;
    m_grid.setMoveEval(*m_pGame, *moves);
    m_pPosition->setText(positionOnBoard(base));
    standBesideMainWindow(width());
    present(tr("Position evaluaton"));
    m_pTable->widenWindow();
}

void EvaluateForm::onNewGame() {
    if (XBase::me()->m_pGame != m_pGame) close();
}

void EvaluateForm::applyTheme() {
    m_theme.apply(m_pTable);
    sort();
}

void EvaluateForm::sortByColumn(int col) {
    MoveEval::SORT_ASC = col != MoveEval::SORT_COL || !MoveEval::SORT_ASC;
    MoveEval::SORT_COL = col;
    sort();
}

void EvaluateForm::sort() {
    m_grid.sort();
    m_model.refresh();
    m_pTable->horizontalHeader()->setSortIndicator(
        MoveEval::SORT_COL, MoveEval::SORT_ASC ? Qt::AscendingOrder : Qt::DescendingOrder);
    m_pTable->fitColumns();
}

void EvaluateForm::exportToFile() {
    QStringList const types{"CSV (*.csv)", "HTML (*.html)", "All Files (*)"};
    QString const path = nuvik::askSavePath(this, tr("Save moves to file"), {}, types, types[0]);
    if (!path.isEmpty()) exportTo(path.toStdWString());
}

void EvaluateForm::exportTo(std::wstring const& path) {
    if (!m_grid.exportToFile(path, L",")) program().warning(L"The file can't be written: " + path);
}
