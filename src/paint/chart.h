#pragma once
#include "base/graphics.h"

#include <string>
#include <vector>

namespace mylb {

// Values as bars or as a line above and below an axis.
class MyChart {
public:
    MyChart();
    virtual ~MyChart() = default;

    void setSize(int width, int height);
    void reset() { m_values.clear(); }
    void add(double value) { m_values.push_back(value); }
    int getYDraw(double value) const; // the row of a value
    void paint(MyGraphics*);          // nothing without values

    virtual void onDrawItem(int /*index*/) {} // may change the colours of one bar

    MyColorItem m_background, m_bar;
    bool m_isBars = true; // else a line
    bool m_showValues = true;
    std::wstring m_topCaption, m_bottomCaption;

private:
    int m_left = 0, m_top = 0, m_width = 0, m_height = 0; // of the plot
    double m_scale = 0;                                   // pixels for 1
    std::vector<double> m_values;
};

} // namespace mylb
