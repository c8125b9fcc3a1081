#include "paint/gtext.h"

#include "paint/markupreader.h"

#include <algorithm>

namespace mylb {

namespace {

constexpr int SMALLEST_TEXT = 10;
constexpr int LINE_LENGTH = 38; // of a page, in heights of its text: some 75 letters

} // namespace

TextPage MyGText::layout(std::wstring const& text) {
    int const height = m_pGraphics->m_textHeight;
    TextPage page = MarkupReader(*this).read(text);
    m_pGraphics->setTextHeight(height);
    return page;
}

void MyGText::drawText(std::wstring const& text) {
    m_page = layout(text);
    m_page.draw(*m_pGraphics, m_textColor, m_linkColor);
}

void MyGText::drawPage(std::wstring const& text) {
    int const fullHeight = m_defaultTextHeight, margin = fullHeight * 3 / 2;
    m_leftMargin = std::max(margin, (m_width - LINE_LENGTH * fullHeight) / 2);
    if (text != m_sheet.text) m_scroll = 0;
    Sheet const sheet{text, m_width, m_height, fullHeight};
    if (sheet == m_sheet)
        m_defaultTextHeight = m_fittingHeight;
    else
        m_isAiry = true;
    m_sheet = sheet;

    for (;;) {
        m_top = 2 * m_defaultTextHeight;
        m_lineGap = m_defaultTextHeight * (m_isAiry ? 5 : 3) / 8;
        m_page = layout(text);
        m_scrollEnd = std::max(0, m_page.bottom + margin / 2 - m_height);
        if (!m_fits || !m_scrollEnd || m_defaultTextHeight <= SMALLEST_TEXT) break;
        if (!std::exchange(m_isAiry, false)) --m_defaultTextHeight; // the lines come closer first
    }
    m_fittingHeight = std::exchange(m_defaultTextHeight, fullHeight);

    m_scroll = std::clamp(m_scroll, 0, m_scrollEnd);
    for (TextPiece& piece : m_page.pieces) piece.y -= m_scroll;
    m_page.draw(*m_pGraphics, m_textColor, m_linkColor);
    if (m_scrollEnd) drawScrollBar();
}

void MyGText::drawScrollBar() const {
    constexpr int WIDTH = 4;
    int const length = m_height * m_height / (m_height + m_scrollEnd);
    BaseColorItem bar;
    bar.setRGBa(m_textColor.red, m_textColor.green, m_textColor.blue, 0.4);
    m_pGraphics->drawRectangle(m_width - WIDTH, (m_height - length) * m_scroll / m_scrollEnd, WIDTH, length,
                               bar);
}

bool MyGText::scroll(int pixels) {
    int const before = m_scroll;
    m_scroll = std::clamp(m_scroll + pixels, 0, m_scrollEnd);
    return m_scroll != before;
}

bool MyGText::onClick(int x, int y) {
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
