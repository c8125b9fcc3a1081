#include "paint/chart/chart.h"

#include "base/numbers.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace mylb {

constexpr int GAP = 4; // between a text and what it stands by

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

// A negative zero would be labelled "-0".
void MyChart::add(double value) { m_values.push_back(std::isnan(value) || value == 0 ? 0 : value); }

int MyChart::getYDraw(double value) const {
    double const share = value == 0 ? 0 : std::clamp(value / m_largest, -1., 1.);
    return m_top + m_height - m_height / 2 - int(share * (m_height / 2));
}

void MyChart::paint(MyGraphics* g) {
    if (m_values.empty() || m_width < 1 || m_height < 1) return;
    m_largest = std::numeric_limits<double>::min();
    for (double const value : m_values)
        if (std::isfinite(value)) m_largest = std::max(m_largest, std::abs(value));

    g->setPenColor(0, 0, 0);
    g->setTextColor(0, 0, 0);
    if (g->m_penWidth != 2) {
        g->m_penWidth = 2;
        g->onPenColorChange();
    }
    g->drawRectangle(m_left, m_top, m_width, m_height, m_background);
    g->drawLine(m_left, getYDraw(0), m_left + m_width, getYDraw(0));
    paintValues(g);
    g->drawText(m_left + GAP, m_top + GAP + g->m_textHeight, m_topCaption);
    g->drawText(m_left + GAP, m_top + m_height - 2 * GAP, m_bottomCaption);
    if (m_showValues) paintLabels(g);
}

void MyChart::paintValues(MyGraphics* g) {
    constexpr double WIDEST_BAR = 10, SHOWS_COLOUR = 3;
    double const bar = std::clamp(step() / 4, std::min(SHOWS_COLOUR, step() / 2), WIDEST_BAR);
    int const axis = getYDraw(0);
    for (int i = 0; i < std::ssize(m_values); ++i) {
        onDrawItem(i);
        int const y = getYDraw(m_values[i]);
        if (m_isBars)
            g->drawRectangle(int(std::lround(middleOf(i) - bar / 2)), std::min(axis, y),
                             std::max(int(std::lround(bar)), 1), std::abs(axis - y), m_bar);
        else if (i > 0)
            g->drawLine(int(middleOf(i - 1)), getYDraw(m_values[i - 1]), int(middleOf(i)), y);
    }
}

// The highest and the lowest row that is drawn on, in a strip so wide round a value.
std::pair<int, int> MyChart::rowsNear(int index, int width) const {
    int const reach = int(width / step() / 2 + 0.5);
    int top = getYDraw(0), bottom = top;
    for (int i = std::max(index - reach, 0); i <= index + reach && i < std::ssize(m_values); ++i) {
        top = std::min(top, getYDraw(m_values[i]));
        bottom = std::max(bottom, getYDraw(m_values[i]));
    }
    return {top, bottom};
}

// From the last value backwards, as many as have room between the captions. A label stands beyond its value,
// or else across the axis.
void MyChart::paintLabels(MyGraphics* g) const {
    constexpr int LETTERS_APART = 4;
    int const letter = g->m_textHeight, width = g->getTextWidth(L"0");
    int const first = m_top + 2 * letter, last = m_top + m_height - 2 * letter;
    int taken = std::numeric_limits<int>::max(); // from this column on
    for (int i = int(m_values.size()) - 1; i >= 0; --i) {
        double const value = m_values[i];
        int const left = int(middleOf(i)) - width / 2;
        if (!std::isfinite(value) || left < 0 || left + LETTERS_APART * width > taken) continue;
        std::wstring const label = doubleToStr(value, 1);
        int const height = int(label.size()) * letter + GAP;
        auto const [top, bottom] = rowsNear(i, width);
        bool const fitsAbove = top - height >= first, fitsBelow = bottom + height <= last;
        if (!fitsAbove && !fitsBelow) continue;
        bool const isAbove = fitsAbove && (value >= 0 || !fitsBelow);
        g->drawTextVert(left, (isAbove ? top - height : bottom + GAP) + letter, label);
        taken = left;
    }
}

} // namespace mylb
