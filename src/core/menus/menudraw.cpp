// How the menus on the board look: a path of titles, the choices in columns, "Back" and "Cancel" below them.
#include "base/graphics.h"
#include "base/messages.h"
#include "base/style.h"
#include "base/text.h"
#include "core/menus/menu.h"

#include <algorithm>
#include <ranges>
#include <utility>

namespace {

using mylb::BaseRGB;

constexpr unsigned CENTRED_AND_WRAPPED = 0x1084, LEFT_AND_WRAPPED = 0x1080, RIGHT = 0x82; // Qt's
constexpr int GAP = 8, PADDING = 8, ROUNDING = 8, SMALLEST_TEXT = 9;
constexpr int NARROWEST_COLUMN = 90, NARROWEST_WITH_ICON = 150;
constexpr BaseRGB WHITE{255, 255, 255, 0}, ACCENT{48, 140, 198, 0};

bool isWayOut(MenuItem const& item) { return item.m_code == msg_BACK || item.m_code == msg_CANCEL; }

mylb::BaseColorItem shade(BaseRGB color, double top, double bottom) {
    mylb::BaseColorItem item;
    item.setRGBa(color.red, color.green, color.blue, top);
    item.setRGBb(color.red, color.green, color.blue, bottom);
    return item;
}

class MenuPainter {
public:
    MenuPainter(MyMenuP& menu, mylb::MyGraphics& g, int width, int height)
        : m_menu(menu)
        , m_g(g)
        , m_width(width)
        , m_height(height)
        , m_letters(
              std::clamp(std::min(width, height) / 30, MyMenuP::s_fontHeight, MyMenuP::s_fontHeight * 3 / 2))
        , m_text(g_curStyle ? g_curStyle->textColor : BaseRGB{}) {
        for (auto& item : menu.m_items) {
            if (!item->m_visible) continue;
            (isWayOut(*item) ? m_waysOut : m_choices).push_back(item.get());
            m_hasIcons |= !isWayOut(*item) && !item->m_icon.empty();
        }
    }

    void draw() {
        arrange();
        drawTitles();
        int letters = m_letters;
        for (auto const* items : {&m_choices, &m_waysOut}) {
            letters = lettersFor(*items, letters);
            for (MenuItem const* item : *items) drawItem(*item, letters);
        }
    }

private:
    // As many columns as the menu wants, and more where its rows wouldn't fit.
    void arrange() {
        int const title = 2 * m_letters;
        int const wanted = std::max(m_icon + GAP, m_letters * (m_menu.m_linesPerItem + 1));
        int const count = int(m_choices.size());
        int const mostColumns = std::min(count, (m_width - GAP) / NARROWEST_COLUMN);
        int columns = std::max(1, std::min(m_menu.m_columns, m_width / NARROWEST_WITH_ICON)), rows,
            itemHeight;
        for (;; ++columns) {
            rows = (count + columns - 1) / columns;
            itemHeight = std::min(wanted, (m_height - title - GAP) / (rows + 1) - GAP);
            if (itemHeight >= wanted * 2 / 3 || columns >= mostColumns) break;
        }
        itemHeight = std::max(itemHeight, SMALLEST_TEXT);
        int const widest = m_letters * (columns == 1              ? 20
                                        : m_hasIcons              ? 15
                                        : m_menu.m_markerSize > 0 ? 10
                                                                  : 8);
        int const columnStep = std::min(widest, (m_width - GAP) / columns), rowStep = itemHeight + GAP;
        int const whole = columns * columnStep;
        m_isNarrow = columnStep < std::min(widest, NARROWEST_WITH_ICON);

        m_left = (m_width - whole + GAP) / 2;
        m_titleTop = std::max(0, (m_height - title - (rows + 1) * rowStep) / 2);
        int const top = m_titleTop + title;
        auto const place = [&](MenuItem& item, int x, int y, int itemWidth) {
            item.m_x = m_left + x;
            item.m_y = top + y;
            item.m_width = itemWidth - GAP;
            item.m_height = itemHeight;
        };
        for (int i = 0; i < count; ++i)
            place(*m_choices[i], i / rows * columnStep, i % rows * rowStep, columnStep);
        int x = whole;
        for (MenuItem* item : m_waysOut | std::views::reverse)
            place(*item, x -= whole / 2, rows * rowStep, whole / 2);
    }

    bool fits(MenuItem const& item, int letters) {
        constexpr int ROUNDING_ERROR = 3; // of words that are measured one by one
        m_g.setTextHeight(letters);
        int const room = textWidth(item) - ROUNDING_ERROR, blank = m_g.getTextWidth(L" ");
        int lines = 0;
        for (std::wstring const& line : mylb::splitByWords(labelOf(item), L"\n")) {
            int used = room + 1;
            for (std::wstring const& word : mylb::splitByWords(line, L" ")) {
                int const width = m_g.getTextWidth(word);
                if (width > room) return false;
                if (used + width > room) {
                    ++lines;
                    used = 0;
                }
                used += width + blank;
            }
        }
        return lines * letters * 7 / 5 <= item.m_height;
    }

    // The largest letters in which all these labels have the place they need.
    int lettersFor(std::vector<MenuItem*> const& items, int letters) {
        auto const fitting = [&](MenuItem const* item) { return fits(*item, letters); };
        while (letters > SMALLEST_TEXT && !std::ranges::all_of(items, fitting)) --letters;
        return letters;
    }

    std::wstring labelOf(MenuItem const& item) const {
        std::wstring const& separator = m_menu.m_lineSeparator;
        return separator.empty() ? item.m_label : mylb::searchAndReplace(item.m_label, separator, L"\n");
    }

    bool hasIcon(MenuItem const& item) const {
        return isWayOut(item) || (!m_isNarrow && (m_hasIcons || m_menu.m_markerSize > 0));
    }
    int textLeft(MenuItem const& item) const { return PADDING + (hasIcon(item) ? m_icon + GAP : 0); }
    int textWidth(MenuItem const& item) const {
        return item.m_width - textLeft(item) - PADDING - (item.m_pSubmenu ? PADDING : 0);
    }

    // Those above the menu's own lead back there.
    void drawTitles() {
        static constexpr wchar_t const* BETWEEN = L"  /  ";
        int const depth = std::min<int>(m_menu.m_depth, m_menu.m_titleRects.size());
        std::wstring path;
        for (int i = 0; i < depth; ++i) path += m_menu.getParent(i)->m_title + BETWEEN;
        path += m_menu.m_title;

        int letters = m_letters;
        m_g.setTextHeight(letters);
        int const room = m_width - 2 * GAP, needed = m_g.getTextWidth(path);
        if (needed > room) m_g.setTextHeight(letters = std::max(SMALLEST_TEXT, letters * room / needed));

        m_g.setTextColor(m_text);
        int const baseline = m_titleTop + m_letters * 5 / 4;
        int x = std::clamp(m_width - GAP - needed, GAP, m_left);
        auto const write = [&](std::wstring const& text) {
            m_g.drawText(x, baseline, text);
            return std::exchange(x, x + m_g.getTextWidth(text));
        };
        for (int i = 0; i < depth; ++i) {
            int const left = write(m_menu.getParent(i)->m_title);
            m_menu.m_titleRects[i] = {left, x, baseline - letters, baseline + letters / 3};
            write(BETWEEN);
        }
        write(m_menu.m_title);
    }

    void drawItem(MenuItem const& item, int letters) {
        bool const isPressed = &item == m_menu.m_pPressed, isMarked = item.m_checked;
        bool const isDark = m_text.green > 127; // the scheme: its text is light
        double const light = isDark ? 0.2 : isWayOut(item) ? 0.5 : 0.85;
        int const x = item.m_x, y = item.m_y, width = item.m_width, height = item.m_height;
        mylb::BaseColorItem card = isMarked    ? shade(ACCENT, 0.9, 1)
                                   : isPressed ? shade(ACCENT, 0.4, 0.4)
                                               : shade(WHITE, light, light * 0.8);
        if (&item == m_menu.m_pHovered) {
            card.setRGBEdge(ACCENT.red, ACCENT.green, ACCENT.blue);
            card.border = 2;
        }
        if (!isDark) m_g.drawRoundRectangle(x, y + 2, width, height, ROUNDING, shade({}, 0.2, 0.2));
        m_g.drawRoundRectangle(x, y, width, height, ROUNDING, card);

        std::wstring const& icon = isPressed && !item.m_openIcon.empty() ? item.m_openIcon : item.m_icon;
        if (auto const* image =
                icon.empty() || !hasIcon(item) ? nullptr : mylb::MyBaseImage::findMyImage(icon)) {
            int const size = std::min(m_icon, height - 4);
            int const shown = image->shownWidth() * size / std::max(1, image->shownHeight());
            int const left = x + PADDING + (m_icon - shown) / 2, top = y + (height - size) / 2;
            if (isMarked) m_g.drawRoundRectangle(left, top, shown, size, ROUNDING, shade(WHITE, 0.9, 0.9));
            m_g.drawImage(image, left, top, shown, size);
        } else if (m_menu.m_markerSize > 0 && hasIcon(item)) {
            drawMarker(item, isMarked);
        }

        m_g.setTextHeight(letters);
        m_g.setTextColor(isMarked ? WHITE : m_text);
        m_g.drawText(x + textLeft(item), y, textWidth(item), height, labelOf(item),
                     hasIcon(item) ? LEFT_AND_WRAPPED : CENTRED_AND_WRAPPED);
        if (item.m_pSubmenu) m_g.drawText(x, y, width - PADDING, height, L"\u203a", RIGHT);
    }

    // As large as what the pictures show inside their margins.
    void drawMarker(MenuItem const& item, bool isMarked) {
        constexpr int PICTURE_SIZE = 32;
        int const size = std::min(m_icon * m_menu.m_markerSize / PICTURE_SIZE, item.m_height - 4) * 2 / 3;
        int const x = item.m_x + PADDING + (m_icon - size) / 2, y = item.m_y + (item.m_height - size) / 2;
        mylb::BaseColorItem fill = shade(WHITE, 1, 0.85);
        if (g_curStyle && !isMarked) fill = g_curStyle->board;
        BaseRGB const edge = isMarked ? WHITE : m_text;
        fill.setRGBEdge(edge.red, edge.green, edge.blue);
        fill.border = m_menu.m_markerShape == marker_SQUARE ? 2 : 1;
        mylb::MyPoint<int> const triangle[] = {{x, y}, {x + size, y}, {x + size, y + size}};
        switch (m_menu.m_markerShape) {
        case marker_CIRCLE: return m_g.drawEllipse(x, y, size, size, fill);
        case marker_SQUARE: return m_g.drawRectangle(x, y, size, size, fill);
        case marker_TRIANGLE: return m_g.drawPolygon(triangle, 3, fill);
        }
    }

    MyMenuP& m_menu;
    mylb::MyGraphics& m_g;
    int const m_width, m_height, m_letters, m_icon = m_letters * 17 / 10;
    BaseRGB const m_text;
    std::vector<MenuItem*> m_choices, m_waysOut; // those that are shown
    bool m_hasIcons = false;
    bool m_isNarrow = false; // the words need the room of the icons
    int m_left = 0, m_titleTop = 0;
};

} // namespace

void MyMenuP::draw(mylb::MyGraphics* g, mylb::IRect const& r) {
    int const before = g->m_textHeight;
    MenuPainter(*this, *g, r.right - r.left + 1, r.bottom - r.top + 1).draw();
    g->setTextHeight(before);
}
