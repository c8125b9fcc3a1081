// "Engine Manager": the engines of the game on the board.
#pragma once
#include "app/widgets/gridmodel.h"
#include "app/widgets/sidewindow.h"

#include <vector>

class ExternalEngine;
class QTableView;

class EngineGrid : public mylb::MyGridBase {
public:
    enum Column { CHOSEN, NAME, PROTOCOL, PROGRAM, NOTE };

    EngineGrid();
    std::wstring getData(int row, int col) const override;
    void redraw() override;

    std::vector<ExternalEngine*> m_engines; // null: the built-in search
    int m_chosenRow = -1;
};

class MyEngineManager : public SideWindow {
    Q_OBJECT

public:
    explicit MyEngineManager(Windows&);
    void start();

    void onNewGame() override;
    void onMove() override { refresh(); } // the engine may have been chosen elsewhere
    bool sharesMainSettings() const override { return true; }

protected:
    void applyTheme() override;

private:
    void refresh();
    void refreshButtons();
    ExternalEngine* current() const;

    void choose();
    void openAddress();
    void remove();

    EngineGrid m_grid;
    MyGridModel m_model{&m_grid, &m_theme};
    QTableView* m_pTable;
    QToolButton *m_pChoose, *m_pAbout, *m_pAddress, *m_pEdit, *m_pDelete;
};
