#include "app/window/movegrid.h"

#include "base/style.h"
#include "core/play/xbase.h"

#include <QColor>
#include <cmath>

namespace {

constexpr int EMPTY = -1;

QString secondsText(double seconds) { return QString::number(std::round(seconds * 10) / 10); }

} // namespace

XMoveGrid::Style XMoveGrid::styleOf(XBase const& base) {
    return {base.m_pGame->m_gameCode, base.m_pGame->m_notation, base.m_pGame->m_isPuzzle};
}

int XMoveGrid::countSame(XBase const& base) const {
    XEngine const& engine = base.m_engine;
    auto const isSame = [&](Entry const& entry, XMoveH const& move) {
        return entry.from == move.from && entry.to == move.to && entry.typeFrom == move.typeFrom &&
               entry.typeTo == move.typeTo && entry.side == move.side && entry.duration == move.duration &&
               entry.comment == move.comment;
    };
    int same = 0;
    if (styleOf(base) == m_style)
        while (same < int(m_entries.size()) && same < engine.m_historyLength &&
               isSame(m_entries[same], engine.m_history[same]))
            ++same;
    return same;
}

bool XMoveGrid::isUpToDate(XBase const& base) const {
    int const same = countSame(base);
    return styleOf(base) == m_style && same == int(m_entries.size()) &&
           same == base.m_engine.m_historyLength && m_showTime == base.m_showMoveTimes;
}

// Texts are kept, since writing one may need the position: only moves that differ are written anew.
void XMoveGrid::refresh(XBase const& base) {
    XEngine const& engine = base.m_engine;
    int const same = countSame(base);
    m_style = styleOf(base);
    m_showTime = base.m_showMoveTimes;
    m_entries.resize(same);
    m_rows.resize(same ? m_entries.back().cell.row + 1 : 0);
    if (same && m_entries.back().cell.col == 0) m_rows.back()[1] = EMPTY;

    for (int i = same; i < engine.m_historyLength; ++i) {
        XMoveH const& move = engine.m_history[i];
        Entry entry{move.from, move.to, move.typeFrom, move.typeTo, move.side, move.duration, move.comment,
                    {},        {}};
        entry.text = base.m_pGame->moveAsShown(move);
        place(entry);
        m_entries.push_back(std::move(entry));
    }
}

std::wstring XMoveGrid::text(int move) const {
    Entry const& entry = m_entries[move];
    std::wstring const marked = entry.comment.empty() ? entry.text : entry.text + L'#';
    return m_showTime ? marked + L' ' + secondsText(entry.duration).toStdWString() + L's' : marked;
}

void XMoveGrid::place(Entry& entry) {
    int const col = entry.side == STONE_X || isPuzzle() ? 0 : 1;
    if (col == 0 || m_rows.empty() || m_rows.back()[1] != EMPTY) m_rows.push_back({EMPTY, EMPTY});
    m_rows.back()[col] = int(m_entries.size());
    entry.cell = {getMoveRows() - 1, col};
}

int XMoveGrid::getMoveNo(int row, int col) const {
    return row >= 0 && row < getMoveRows() ? m_rows[row][col > 0] : EMPTY;
}

bool MoveModel::refresh(XBase const& base) {
    if (m_moveNumber == base.m_engine.m_moveNumber && m_grid.isUpToDate(base)) return false;
    beginResetModel();
    m_grid.refresh(base);
    m_moveNumber = base.m_engine.m_moveNumber;
    endResetModel();
    return true;
}

QModelIndex MoveModel::indexOf(int move) const {
    if (move < 0 || move >= m_grid.getMoves()) return {};
    auto const [row, col] = m_grid.getRowColForMove(move);
    return index(row, col);
}

int MoveModel::getMoveNo(QModelIndex const& index) const {
    return index.isValid() ? m_grid.getMoveNo(index.row(), index.column()) : EMPTY;
}

int MoveModel::rowCount(QModelIndex const& parent) const {
    return parent.isValid() ? 0 : std::max(m_grid.getMoveRows(), 1);
}

int MoveModel::columnCount(QModelIndex const& parent) const {
    return parent.isValid() ? 0 : m_grid.isPuzzle() ? 1 : 2;
}

QVariant MoveModel::data(QModelIndex const& index, int role) const {
    int const move = getMoveNo(index);
    if (move == EMPTY) return {};
    if (move + 1 == m_moveNumber && !g_curStyle->isDark()) { // at night it would glare
        if (role == Qt::BackgroundRole) return QColor(225, 225, 192);
        if (role == Qt::ForegroundRole) return QColor(Qt::black);
    }
    if (role == Qt::DisplayRole) return QString::fromStdWString(m_grid.text(move));
    if (role == Qt::ToolTipRole)
        return QString("Move #:%1, Time: %2sec.").arg(move + 1).arg(secondsText(m_grid.duration(move)));
    return {};
}

QVariant MoveModel::headerData(int section, Qt::Orientation orientation, int role) const {
    if (orientation == Qt::Vertical || role != Qt::DisplayRole) return {};
    if (m_grid.isPuzzle()) return tr("Moves");
    return section == 0 ? tr("1st player") : tr("2nd player");
}
