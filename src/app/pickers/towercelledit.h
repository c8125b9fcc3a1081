// Builds the tower of one cell, piece by piece, while a position is being set up.
#pragma once
#include "app/widgets/windows.h"
#include "core/board/codes.h"

#include <QDialog>
#include <functional>

class CELL;
class QGroupBox;
class QPushButton;

class TowerCellEdit : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    explicit TowerCellEdit(QWidget* parent);

    void add(STONE, STONE_TYPE); // under the tower
    void removeBottom();
    void clear();
    void onMove() override; // closes when the set-up is over

    CELL* m_pCell = nullptr;

private:
    QGroupBox* createSide(STONE);
    QPushButton* createButton(QString const& name, QString const& text, QIcon const&,
                              std::function<void()> onClick);
    bool isEditing() const;
};
