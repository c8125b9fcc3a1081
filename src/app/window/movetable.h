// The list of moves beside the board: its mark stands on the move last played, and is moved by click and key.
#pragma once
#include <QTableView>

class MoveTable : public QTableView {
protected:
    QModelIndex moveCursor(CursorAction, Qt::KeyboardModifiers) override;
    void keyPressEvent(QKeyEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void resizeEvent(QResizeEvent*) override; // the move shown stays in sight
};
