#pragma once

#include "base/graphics.h"

#include <string>

namespace mylb {

// Draws the program's text pages; for now as plain text.
class MyXText {
public:
    void setSize(int width, int height) {
        m_width = width;
        m_height = height;
    }

    void drawText(std::wstring const& text) {
        int const height = m_pGraphics->setTextHeight(m_defaultTextHeight);
        m_pGraphics->setTextColor(m_textColor);
        m_pGraphics->drawText(10, 10, m_width - 20, m_height - 20, text, 0x1000);
        m_pGraphics->setTextHeight(height);
    }

    bool onClick(int, int) { return false; } // was a link hit?

    MyGraphics* m_pGraphics = nullptr;
    BaseRGB m_textColor, m_linkColor{0, 0, 255};
    int m_defaultTextHeight = 12;

private:
    int m_width = 0, m_height = 0;
};

} // namespace mylb
