// Sokoban's level sets: look at one, choose it, and add, edit or delete a person's own.
#pragma once
#include "app/widgets/gridmodel.h"
#include "app/widgets/sidewindow.h"
#include "games/sokoban/levelsets.h"

class QTableView;
class Sokoban;
class SokobanLevelEditor;

class SokobanGrid : public mylb::MyGridBase {
public:
    enum Column { NAME, AUTHOR, URL, SIZE, COMMENT };

    explicit SokobanGrid(sokoban::LevelSets const&);

    std::wstring getData(int row, int col) const override;
    void redraw() override { m_rowCount = m_sets.count(); }
    QVariant getCellBackground(int row, int col) const override;

private:
    sokoban::LevelSets const& m_sets;
};

class SokobanModel : public MyGridModel {
public:
    using MyGridModel::MyGridModel;
    QVariant data(QModelIndex const&, int role) const override;
};

class MySokobanManager : public SideWindow {
    Q_OBJECT

public:
    explicit MySokobanManager(Windows&);
    void start();

    void addFile(std::wstring const& path); // asks for the set's name
    void onNewGame() override { close(); }

protected:
    void applyTheme() override;

private:
    void addSetButton(char const* icon, char const* tip, void (MySokobanManager::*operation)(int set));
    void refresh(int currentRow);
    int currentRow() const;

    void select(int set);
    void openWeb(int set);
    void level(int set);
    void add();
    void edit(int set);
    void remove(int set);

    Windows& m_windows;
    Sokoban& m_game;
    sokoban::LevelSets& m_sets;
    SokobanGrid m_grid{m_sets};
    SokobanModel m_model{&m_grid, &m_theme};
    QTableView* m_pTable;
    SokobanLevelEditor* m_pEditor;
};
