// What the imported games of the archive played in the position on the board, and how they ended.
#pragma once
#include "app/widgets/sidewindow.h"
#include "store/movetree.h"

class QLabel;
class TextTable;

class TreeMoveDialog : public SideWindow {
    Q_OBJECT

public:
    explicit TreeMoveDialog(QWidget* parent);

    void start(); // not while the computer thinks
    void onArchiveChanged();
    void onMove() override;

protected:
    void applyTheme() override;

private:
    void refresh();

    std::vector<nuvik::MoveTree> m_moves;
    std::wstring m_position; // that they belong to, empty: they are to be read again
    TextTable* m_pTable;
    QLabel* m_pStatus;
};
