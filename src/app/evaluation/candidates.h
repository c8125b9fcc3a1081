// The moves that were played in a position, and how those games ended.
#pragma once
#include "app/widgets/gridmodel.h"
#include "app/widgets/sidewindow.h"
#include "core/play/moveeval.h"

class FittingTable;
class QLabel;

class EvaluateGrid : public mylb::MyGridBase {
public:
    void setMoveEval(BaseGame const&, std::vector<MoveEval>); // the game names the sides
    void sort();                                              // as MoveEval says

    std::wstring getData(int row, int col) const override;
    void redraw() override { m_rowCount = int(m_moves.size()); }

private:
    std::vector<MoveEval> m_moves;
};

// It keeps the moves of the position that they were asked for.
class EvaluateForm : public SideWindow {
    Q_OBJECT

public:
    static constexpr size_t MOST_MOVES = 80;

    explicit EvaluateForm(QWidget* parent);

    void start();              // for the position on the board; says so if nothing is known of it
    void onNewGame() override; // it closes with its game
    void exportTo(std::wstring const& path);

private:
    void applyTheme() override;
    void sortByColumn(int);
    void sort();
    void exportToFile();

    BaseGame const* m_pGame = nullptr;
    EvaluateGrid m_grid;
    MyGridModel m_model{&m_grid, &m_theme};
    QLabel* m_pPosition;
    FittingTable* m_pTable;
};
