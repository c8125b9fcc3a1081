#include "app/widgets/gridmodel.h"

#include "app/widgets/theme.h"

#include <QColor>

void MyGridModel::refresh() {
    beginResetModel();
    if (m_pGrid) m_pGrid->redraw();
    m_rowCount = m_pGrid ? m_pGrid->m_rowCount : 0;
    endResetModel();
}

int MyGridModel::rowCount(QModelIndex const& parent) const { return parent.isValid() ? 0 : m_rowCount; }

int MyGridModel::columnCount(QModelIndex const& parent) const {
    return parent.isValid() || !m_pGrid ? 0 : m_pGrid->columnCount();
}

QVariant MyGridModel::data(QModelIndex const& index, int role) const {
    if (!m_pGrid || !index.isValid()) return {};
    int const row = index.row(), col = index.column();
    switch (role) {
    case Qt::DisplayRole:
    case Qt::EditRole: return QString::fromStdWString(m_pGrid->getData(row, col));
    case Qt::ToolTipRole: return m_pGrid->getToolTip(row, col);
    case Qt::BackgroundRole:
        if (QVariant const own = m_pGrid->getCellBackground(row, col); own.isValid()) return own;
        return m_pTheme ? m_pTheme->getGridBackground() : QColor(Qt::white);
    case Qt::ForegroundRole:
        return m_pTheme ? QVariant(m_pTheme->getGridForeground()) : m_pGrid->getCellForeground(row, col);
    default: return {};
    }
}

QVariant MyGridModel::headerData(int section, Qt::Orientation orientation, int role) const {
    if (!m_pGrid) return {};
    if (role == Qt::BackgroundRole) {
        QVariant const own = m_pGrid->getHeaderBackground(section, orientation);
        return own.isValid() || !m_pTheme ? own : QVariant(m_pTheme->getGridHeaderBackground());
    }
    if (role == Qt::ForegroundRole)
        return m_pTheme ? QVariant(m_pTheme->getGridHeaderForeground())
                        : m_pGrid->getHeaderForeground(section, orientation);
    if (orientation == Qt::Vertical || section < 0 || section >= columnCount()) return {};
    mylb::MyGridCol const& column = m_pGrid->m_columns[section];
    if (role == Qt::DisplayRole) return QString::fromStdWString(column.m_title);
    if (role == Qt::ToolTipRole && !column.m_toolTip.empty())
        return QString::fromStdWString(column.m_toolTip);
    return {};
}
