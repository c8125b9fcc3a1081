// What a step of the board's picture changes of its surface, and puts back at its end.
#pragma once

#include "base/graphics.h"

#include <utility>

// Texts have this height while it lives; their colour is put back, too.
class Letters {
public:
    Letters(mylb::MyGraphics& surface, int height)
        : m_surface(surface)
        , m_height(surface.setTextHeight(height))
        , m_color(surface.m_textColor) {}
    ~Letters() {
        m_surface.setTextHeight(m_height);
        m_surface.setTextColor(m_color);
    }

private:
    mylb::MyGraphics& m_surface;
    int const m_height;
    mylb::BaseRGB const m_color;
};

// Lines have this colour and width while it lives.
class Pen {
public:
    Pen(mylb::MyGraphics& surface, mylb::BaseRGB color, int width)
        : m_surface(surface)
        , m_width(std::exchange(surface.m_penWidth, width)) {
        surface.setPenColor(color);
        surface.onPenColorChange();
    }
    ~Pen() { m_surface.m_penWidth = m_width; }

private:
    mylb::MyGraphics& m_surface;
    int const m_width;
};
