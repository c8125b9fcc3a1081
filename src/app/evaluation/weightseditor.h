// The weights of the current game: a row for each, a column for each set. No search reads the sets, so they
// may be changed at any time.
#pragma once
#include "app/widgets/gridmodel.h"
#include "app/widgets/sidewindow.h"

class BaseGame;
class FittingTable;
class QLabel;

class MyAttrGrid : public mylb::MyGridBase {
public:
    static constexpr int NAME = 0, FIRST_SET = 1; // columns

    MyAttrGrid();

    std::wstring getData(int row, int col) const override;
    void redraw() override;

    BaseGame* m_pGame = nullptr;
};

class MyEVGridDialog : public SideWindow {
    Q_OBJECT

public:
    explicit MyEVGridDialog(QWidget* parent);

    void start();
    void onNewGame() override;

    void saveSet(int set, QString const& path); // an empty path: none was chosen
    void loadSet(int set, QString const& path);

private:
    void applyTheme() override;
    void keyPressEvent(QKeyEvent*) override;

    BaseGame& game() const { return *m_grid.m_pGame; }
    void edit(QModelIndex const&);
    void load();
    void save();
    void setToDefault(int set);
    void showContextMenu(QPoint const&);
    void onChange();

    MyAttrGrid m_grid;
    MyGridModel m_model{&m_grid, &m_theme};
    FittingTable* m_pTable;
    QLabel* m_pNone;                           // in place of the table, in a game without weights
    std::vector<QToolButton*> m_weightButtons; // of no use in a game without weights
};
