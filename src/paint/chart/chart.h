#pragma once
#include "base/graphics.h"

#include <string>
#include <utility>
#include <vector>

namespace mylb {

// Values as bars or as a line above and below an axis. The largest finite one sets the scale; an infinite one
// reaches the edge.
class MyChart {
public:
    MyChart();
    virtual ~MyChart() = default;

    void setSize(int width, int height);
    void reset() { m_values.clear(); }
    void add(double value);           // what is no number counts as 0
    int getYDraw(double value) const; // the row of a value
    void paint(MyGraphics*);          // nothing without values

    virtual void onDrawItem(int /*index*/) {} // may change the colours of one bar

    MyColorItem m_background, m_bar;
    bool m_isBars = true; // else a line
    bool m_showValues = true;
    std::wstring m_topCaption, m_bottomCaption;

private:
    double step() const { return double(m_width) / double(m_values.size()); }
    double middleOf(int index) const { return m_left + (index + 0.5) * step(); }
    std::pair<int, int> rowsNear(int index, int width) const;
    void paintValues(MyGraphics*);
    void paintLabels(MyGraphics*) const;

    int m_left = 0, m_top = 0, m_width = 0, m_height = 0; // of the plot
    double m_largest = 0;                                 // the value at the edge
    std::vector<double> m_values;
};

} // namespace mylb
