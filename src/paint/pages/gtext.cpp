#include "paint/pages/gtext.h"

#include "base/color.h"
#include "paint/pages/markupreader.h"

#include <algorithm>

namespace mylb {

namespace {

constexpr int ROUNDING = 10;

} // namespace

TextPage MyGText::layout(std::wstring const& text) {
    int const height = m_pGraphics->m_textHeight;
    TextPage page = MarkupReader(*this).read(text);
    m_pGraphics->setTextHeight(height);
    return page;
}

void MyGText::drawText(std::wstring const& text) {
    m_isOnCard = false;
    m_page = layout(text);
    m_page.draw(*m_pGraphics, m_textColor, m_linkColor);
}

void MyGText::drawPage(std::wstring const& text) {
    int const letters = m_defaultTextHeight, margin = std::min(letters, m_width / 40);
    int const padding = std::min(2 * letters, m_width / 16), edge = letters / 2;
    int const width = std::min(m_lineLength * letters + 2 * padding, m_width - 2 * margin);
    int const left = (m_width - width) / 2, room = m_height - 2 * margin;
    m_leftMargin = left + padding;
    if (text != m_sheet.text) m_scroll = 0;

    int const needed = fitPage(text, room), height = std::min(needed, room);
    auto const [x, top] = findPlace(width, height, margin);
    m_cardRect = {x, x + width - 1, top, top + height - 1};
    m_isOnCard = true;
    m_scrollEnd = needed - height;
    m_scroll = std::clamp(m_scroll, 0, m_scrollEnd);
    m_page.left += x - left;
    for (TextPiece& piece : m_page.pieces) {
        piece.x += x - left;
        piece.y += top - m_scroll;
    }

    drawCard();
    m_pGraphics->pushClip(x, top + edge, width, height - 2 * edge);
    m_page.draw(*m_pGraphics, m_textColor, m_linkColor);
    m_pGraphics->popClip();
    if (m_scrollEnd) drawScrollBar();
}

MyPoint<int> MyGText::findPlace(int width, int height, int margin) const {
    int const farX = m_width - margin - width, farY = m_height - margin - height;
    MyPoint<int> const middle{(m_width - width) / 2, (m_height - height) / 2};
    auto const hidden = [&](MyPoint<int> place) {
        int area = 0;
        for (IRect const& what : m_inSight)
            area += std::max(std::min(what.right, place.x + width) - std::max(what.left, place.x), 0) *
                    std::max(std::min(what.bottom, place.y + height) - std::max(what.top, place.y), 0);
        return area;
    };
    std::vector<MyPoint<int>> places{middle, {middle.x, farY}, {middle.x, margin}};
    for (int const x : {farX, margin})
        for (int const y : {middle.y, farY, margin}) places.push_back({x, y});
    return *std::ranges::min_element(places, {}, hidden);
}

// Lays the page out, in slightly smaller letters if that saves scrolling. Returns its height.
int MyGText::fitPage(std::wstring const& text, int room) {
    int const fullHeight = m_defaultTextHeight, smallest = m_fits ? fullHeight * 7 / 8 : fullHeight;
    auto const heightIn = [&](int letters) {
        m_defaultTextHeight = letters;
        m_top = letters * 9 / 4;
        m_lineGap = letters / 2;
        m_page = layout(text);
        m_defaultTextHeight = fullHeight;
        return m_page.bottom + letters * 3 / 2;
    };
    if (Sheet const sheet{text, m_width, m_height, fullHeight}; sheet != m_sheet) {
        m_sheet = sheet;
        int const full = heightIn(fullHeight);
        bool const nearlyFits = full > room && full < room * 4 / 3;
        m_fittingHeight = nearlyFits && heightIn(smallest) <= room ? smallest : fullHeight;
    }
    return heightIn(m_fittingHeight);
}

void MyGText::drawCard() const {
    auto const [left, right, top, bottom] = m_cardRect;
    int const width = right + 1 - left, height = bottom + 1 - top;
    for (int const spread : {5, 3, 1}) // its shadow
        m_pGraphics->drawRoundRectangle(left - spread, top - spread + 2, width + 2 * spread,
                                        height + 2 * spread, ROUNDING + spread, filled({}, 0.05));
    m_pGraphics->drawRoundRectangle(left, top, width, height, ROUNDING, m_card);
}

void MyGText::drawScrollBar() const {
    constexpr int WIDTH = 6;
    int const x = m_cardRect.right - 2 * WIDTH, top = m_cardRect.top + ROUNDING;
    int const track = m_cardRect.bottom - ROUNDING - top, length = track * track / (track + m_scrollEnd);
    m_pGraphics->drawRoundRectangle(x, top, WIDTH, track, WIDTH / 2, filled(m_textColor, 0.08));
    m_pGraphics->drawRoundRectangle(x, top + (track - length) * m_scroll / m_scrollEnd, WIDTH, length,
                                    WIDTH / 2, filled(m_textColor, 0.4));
}

bool MyGText::scroll(int pixels) {
    int const before = m_scroll;
    m_scroll = std::clamp(m_scroll + pixels, 0, m_scrollEnd);
    return m_scroll != before;
}

bool MyGText::isOnScrollBar(int x, int y) const {
    constexpr int REACH = 24;
    return m_isOnCard && m_scrollEnd && m_cardRect.holds(x, y) && x > m_cardRect.right - REACH;
}

void MyGText::dragScrollBar(int y) {
    int const height = m_cardRect.bottom - m_cardRect.top;
    if (height > 0) scroll((y - m_cardRect.top) * (height + m_scrollEnd) / height - height / 2 - m_scroll);
}

bool MyGText::onClick(int x, int y) {
    if (m_isOnCard && !m_cardRect.holds(x, y)) return false;
    MyItem const* const found = m_page.find(x, y);
    if (!found) return false;
    MyItem const item = *found; // what it starts may draw another page
    if (item.m_kind == item_WEB_LINK)
        onWebLink(item.m_text);
    else
        onCmdLink(item.m_text);
    return true;
}

} // namespace mylb
