// The chart beside the board, which follows the game.
#pragma once
#include "app/evaluation/evchart.h"
#include "app/widgets/sidewindow.h"

class EvaluationChartWidget : public QWidget {
    Q_OBJECT

public:
    mylb::EvChart m_chart;

protected:
    void paintEvent(QPaintEvent*) override;
};

class EvaluationChart : public SideWindow {
    Q_OBJECT

public:
    explicit EvaluationChart(QWidget* parent);

    void start();
    void onMove() override;

private:
    EvaluationChartWidget* m_pChart;
};
