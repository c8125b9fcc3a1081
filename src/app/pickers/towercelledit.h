// Builds the tower of one cell, piece by piece, while a position is being set up.
#pragma once
#include "core/board/codes.h"

#include <QDialog>

class CELL;

class TowerCellEdit : public QDialog {
    Q_OBJECT

public:
    explicit TowerCellEdit(QWidget* parent);

    void add(STONE, STONE_TYPE); // under the tower
    void removeBottom();
    void clear();

    CELL* m_pCell = nullptr;

private:
    bool isEditing(); // closes the editor when the set-up is over
};
