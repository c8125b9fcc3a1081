#include "app/evaluation/chartwindow.h"

#include "core/play/engine.h"
#include "paint/surface/qtgraphics.h"

#include <QBoxLayout>
#include <QComboBox>
#include <QPainter>

void EvaluationChartWidget::paintEvent(QPaintEvent*) {
    QPainter painter(this);
    MyQTGraphics surface(&painter);
    m_chart.setSize(width(), height());
    m_chart.paint(&surface);
}

EvaluationChart::EvaluationChart(QWidget* parent)
    : SideWindow(parent, "evchart")
    , m_pChart(new EvaluationChartWidget) {
    enum Kind { LINE, BARS };
    auto* const kind = new QComboBox;
    kind->addItems({tr("Line "), tr("Bar  ")});
    kind->setCurrentIndex(BARS);
    connect(kind, qOverload<int>(&QComboBox::currentIndexChanged), this, [this](int chosen) {
        m_pChart->m_chart.m_isBars = chosen == BARS;
        m_pChart->update();
    });
    addToRow(kind);
    hideThemeButton();
    m_pChart->setMinimumSize(200, 140);
    body().addWidget(m_pChart, 1);
    resize(600, 400);
}

void EvaluationChart::start() {
    onMove(); // the search leaves the history alone
    standBesideMainWindow();
    present(tr("Evaluation Chart"));
}

void EvaluationChart::onMove() {
    if (m_pChart->m_chart.follow(*XEngine::pMe)) m_pChart->update();
}
