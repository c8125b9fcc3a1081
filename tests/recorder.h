// A drawing surface that remembers what was drawn.
#pragma once
#include "base/graphics.h"

#include <string>
#include <vector>

struct Recorder : mylb::MyGraphics {
    using Image = mylb::MyBaseImage;
    using Item = mylb::BaseColorItem;
    struct Line {
        int x1, y1, x2, y2;
        bool operator==(Line const&) const = default;
    };
    struct Text {
        int x, y;
        std::wstring text;
        mylb::BaseRGB color;
    };

    void drawRectangle(int, int, int, int, Image const&) override {}
    void drawRectangle(int, int, int, int, Item const&) override {}
    void drawEllipse(int, int, int, int, Item const&) override { ++ellipses; }
    void drawRectangle(int, int, int, int, int, int, int, int) override {}
    void drawPolygon(mylb::MyPoint<int> const*, int, Item const&) override {}
    void drawImage(Image const* image, int, int) override { images.push_back(image); }
    void drawImage(Image const* image, int, int, int, int) override { images.push_back(image); }
    void drawLine(int x1, int y1, int x2, int y2) override { lines.push_back({x1, y1, x2, y2}); }
    void drawText(int x, int y, std::wstring_view text) override {
        texts.push_back({x, y, std::wstring(text), m_textColor});
    }
    void drawText(int x, int y, int, int, std::wstring_view text, unsigned) override { drawText(x, y, text); }
    int getTextWidth(std::wstring_view text) const override { return int(text.size()) * 10; }
    void drawH(int, int, int, Item const&) override {}
    void onPenColorChange() override { ++penChanges; }
    void onTextColorChange() override {}
    void onTextStyleChange() override {}
    void setFontValues() override { ++fontChanges; }

    std::vector<Line> lines;
    std::vector<Text> texts;
    std::vector<Image const*> images;
    int ellipses = 0, penChanges = 0, fontChanges = 0;
};
