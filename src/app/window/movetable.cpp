#include "app/window/movetable.h"

#include "app/window/movegrid.h"

#include <QMouseEvent>

// Left and Right go from move to move, Up and Down from row to row. No key leads to an empty cell.
QModelIndex MoveTable::moveCursor(CursorAction action, Qt::KeyboardModifiers keys) {
    auto const& moves = static_cast<MoveModel const&>(*model());
    int const marked = moves.getMoveNo(currentIndex());
    if (marked >= 0 && (action == MoveLeft || action == MoveRight)) {
        QModelIndex const next = moves.indexOf(action == MoveLeft ? marked - 1 : marked + 1);
        return next.isValid() ? next : currentIndex();
    }
    QModelIndex const cell = QTableView::moveCursor(action, keys);
    return moves.getMoveNo(cell) >= 0 ? cell : cell.siblingAtColumn(1 - cell.column());
}

void MoveTable::keyPressEvent(QKeyEvent* event) {
    QModelIndex const before = currentIndex();
    QTableView::keyPressEvent(event);
    if (currentIndex() != before) emit clicked(currentIndex());
}

// The menu is about the move below the pointer; the game stays where it is.
void MoveTable::mousePressEvent(QMouseEvent* event) {
    if (event->button() != Qt::RightButton) QTableView::mousePressEvent(event);
}

void MoveTable::resizeEvent(QResizeEvent* event) {
    QTableView::resizeEvent(event);
    scrollTo(currentIndex());
}
