#include "paint/chart.h"

#include "base/numbers.h"

#include <algorithm>
#include <cmath>

namespace mylb {

MyChart::MyChart() {
    m_background.setRGBa(212, 212, 212);
    m_bar.setRGBa(255, 0, 0);
    m_bar.setRGBb(128, 0, 0);
    m_bar.setRGBEdge(0, 0, 0);
}

void MyChart::setSize(int width, int height) {
    constexpr int MARGIN = 10;
    m_left = m_top = MARGIN;
    m_width = width - 2 * MARGIN;
    m_height = height - 2 * MARGIN;
}

int MyChart::getYDraw(double value) const { return m_top + m_height - m_height / 2 - int(value * m_scale); }

void MyChart::paint(MyGraphics* g) {
    constexpr double WIDEST_BAR = 10;
    if (m_values.empty()) return;
    double largest = 0;
    for (double const value : m_values) largest = std::max(largest, std::abs(value));
    m_scale = largest > 0 ? m_height / largest / 2 : 0;

    g->setPenColor(0, 0, 0);
    if (g->m_penWidth != 2) {
        g->m_penWidth = 2;
        g->onPenColorChange();
    }
    int const axis = getYDraw(0);
    g->drawRectangle(m_left, m_top, m_width, m_height, m_background);
    g->drawLine(m_left, axis, m_left + m_width, axis);
    g->drawText(m_left, m_top + 2 * g->m_textHeight, m_topCaption);
    g->drawText(m_left, m_top + m_height - 2 * g->m_textHeight, m_bottomCaption);

    double const step = double(m_width) / double(m_values.size()), bar = std::min(WIDEST_BAR, step / 4);
    for (size_t i = 0; i < m_values.size(); ++i) {
        onDrawItem(int(i));
        double const middle = m_left + (double(i) + 0.5) * step;
        int const y = getYDraw(m_values[i]);
        if (m_isBars)
            g->drawRectangle(int(std::lround(middle - bar / 2)), std::min(axis, y),
                             std::max(int(std::lround(bar)), 1), std::abs(axis - y), m_bar);
        else if (i > 0)
            g->drawLine(int(middle - step), getYDraw(m_values[i - 1]), int(middle), y);
        if (m_showValues) g->drawTextVert(int(std::lround(middle)), y, doubleToStr(m_values[i], 1));
    }
}

} // namespace mylb
