#include "core/menu.h"

#include "base/graphics.h"

#include <algorithm>
#include <cmath>
#include <utility>

using std::chrono::steady_clock;

namespace {

constexpr unsigned CENTRED_AND_WRAPPED = 0x1080;
constexpr int ICON_SIZE = 32;

mylb::BaseColorItem gradient(int red, int green, int blue, int red2, int green2, int blue2) {
    mylb::BaseColorItem item;
    item.setRGBa(red, green, blue);
    item.setRGBb(red2, green2, blue2);
    return item;
}

} // namespace

void MyMenuP::clear() {
    m_items.clear();
    m_pPressed = m_pChosen = nullptr;
}

MenuItem* MyMenuP::insert(int position, MyMenuP* submenu) {
    MenuItem& item = **m_items.insert(m_items.begin() + position, std::make_unique<MenuItem>());
    item.m_index = itemCount() - 1;
    item.m_pOwner = this;
    item.m_pSubmenu = submenu;
    return &item;
}

static MenuItem* label(MenuItem* item, int code, std::wstring const& text, std::wstring const& icon) {
    item->m_code = code;
    item->m_label = text;
    item->m_icon = icon;
    if (MyMenuP* const submenu = item->m_pSubmenu) {
        item->m_icon = MyMenuP::s_folderIconClosed;
        item->m_openIcon = MyMenuP::s_folderIconOpen;
        submenu->m_pParent = item->m_pOwner;
        submenu->m_pParentItem = item;
        submenu->m_title = text;
        submenu->m_depth = item->m_pOwner->m_depth + 1;
    }
    return item;
}

MenuItem* MyMenuP::addItem(MSGCode code, MyMenuP* submenu) { return insertItem(itemCount(), code, submenu); }

MenuItem* MyMenuP::addItem(std::wstring const& text, MyMenuP* submenu) {
    return label(insert(itemCount(), submenu), 0, text, {});
}

MenuItem* MyMenuP::addTextItem(MSGCode code, std::wstring const& text) {
    MenuItem* const item = addItem(code);
    item->m_text = text;
    return item;
}

MenuItem* MyMenuP::insertItem(int position, MSGCode code, MyMenuP* submenu) {
    return label(insert(position, submenu), code, mylb::getMessage(code), mylb::getIcon(code));
}

void MyMenuP::addBackAndCancel() {
    addItem(msg_BACK);
    addItem(msg_CANCEL);
}

void MyMenuP::select(MSGCode code, bool on) {
    for (auto& item : m_items)
        if (item->m_code == code) item->m_checked = on;
}

void MyMenuP::select(bool on) {
    for (auto& item : m_items) item->m_checked = on;
}

MenuItem* MyMenuP::selectChoosenOnly() {
    select(false);
    if (m_pChosen) m_pChosen->m_checked = true;
    return m_pChosen;
}

MenuItem* MyMenuP::findMenuItem(int x, int y) {
    for (auto& item : m_items) {
        mylb::IRect const rect{item->m_x, item->m_x + item->m_width, item->m_y, item->m_y + item->m_height};
        if (item->m_visible && rect.holds(x, y)) return item.get();
    }
    return nullptr;
}

MenuItem* MyMenuP::getItemByCode(MSGCode code) {
    for (auto& item : m_items)
        if (item->m_code == code) return item.get();
    return nullptr;
}

MyMenuP* MyMenuP::getParent(int depth) {
    MyMenuP* menu = this;
    while (menu->m_depth > depth && menu->m_pParent) menu = menu->m_pParent;
    return menu;
}

bool MyMenuP::onSelect(int x, int y) {
    m_pressTime = steady_clock::now();
    m_pPressed = findMenuItem(x, y);
    return m_pPressed != nullptr;
}

int MyMenuP::onClick(int x, int y) {
    m_pPressed = nullptr;
    m_pressDuration = std::chrono::duration<double>(steady_clock::now() - m_pressTime).count();
    for (int depth = 0; depth < std::min<int>(m_depth, m_titleRects.size()); ++depth) {
        if (!m_titleRects[depth].holds(x, y)) continue;
        s_me = getParent(depth);
        return menu_MOVED;
    }
    s_text.clear();
    s_textCode.clear();

    MenuItem* const item = findMenuItem(x, y);
    MenuItem* const before = std::exchange(m_pChosen, item);
    s_isDoubleClick = false;
    if (!item || !item->m_enabled) return menu_NOTHING;
    if (item->m_code == msg_CANCEL) return menu_CLOSE;
    if (item->m_code == msg_BACK) {
        if (!m_pParent) return menu_CLOSE;
        s_me = m_pParent;
        return menu_MOVED;
    }
    s_selected = item->m_pOwner;
    s_selectedMenu = item;
    if (item->m_pSubmenu) {
        s_me = item->m_pSubmenu;
        if (s_agent) s_agent->beforeSelectMenu(item, item->m_pSubmenu);
        return menu_SUBMENU;
    }
    s_isDoubleClick = item == before;
    s_textCode = item->m_text;
    return item->m_code;
}

void MyMenuP::draw(mylb::MyGraphics* g, mylb::IRect const& r) {
    int const previousHeight = g->setTextHeight(s_fontHeight);
    g->setFontValues();

    int const visible =
        int(std::count_if(m_items.begin(), m_items.end(), [](auto& item) { return item->m_visible; }));
    int const rows = std::max(1, (visible + m_columns - 1) / m_columns);
    int const width = std::abs(r.right - r.left), height = std::abs(r.bottom - r.top);
    int const line = g->m_textHeight;
    int const gap = 36 / m_columns;
    int const columnWidth = (width - (m_columns + 1) * gap) / m_columns;
    // As high as it looks well, lower when the menu wouldn't fit below its titles.
    int const wanted = int(std::lround(s_fontHeight / 2 * 2.5)) + std::max(width, height) / 35;
    int const itemHeight = std::max(line, std::min(wanted * m_linesPerItem, (height - 3 * line) / rows - 1));
    int const top = std::max(2 * line + line / 2, (height - itemHeight * rows) / 2);

    g->setTextColor(0, 0, 0);
    int x = gap;
    int const titleY = top - line - line / 2;
    for (int depth = 0; depth < std::min<int>(m_depth, m_titleRects.size()); ++depth) {
        std::wstring const& title = getParent(depth)->m_title;
        int const right = x + g->getTextWidth(title);
        m_titleRects[depth] = {x, right, titleY - line, titleY};
        g->drawText(x, titleY, title);
        g->drawText(right, titleY, L" / ");
        x = right + g->getTextWidth(L" / ");
    }
    g->drawText(x, titleY, m_title);

    static mylb::BaseColorItem const raised = gradient(255, 255, 255, 192, 192, 192),
                                     pressed = gradient(192, 192, 192, 255, 255, 255),
                                     marked = gradient(255, 255, 0, 192, 192, 0),
                                     unmarked = gradient(0, 255, 255, 0, 192, 192);
    int index = 0;
    for (auto& item : m_items) {
        if (!item->m_visible) continue;
        bool const isPressed = item.get() == m_pPressed, isMarked = item->m_checked && !item->m_pSubmenu;
        item->m_x = gap + index / rows * (columnWidth + gap);
        item->m_y = top + index % rows * (itemHeight + 1);
        item->m_width = columnWidth;
        item->m_height = itemHeight;
        ++index;
        g->drawRectangle(item->m_x, item->m_y, columnWidth, itemHeight, isPressed ? pressed : raised);

        int left = item->m_x + 8;
        std::wstring const& icon = isPressed && !item->m_openIcon.empty() ? item->m_openIcon : item->m_icon;
        if (mylb::MyBaseImage const* const image =
                icon.empty() ? nullptr : mylb::MyBaseImage::findMyImage(icon)) {
            int const size = std::min(ICON_SIZE, itemHeight - 2);
            int const shownWidth = image->shownWidth() * size / std::max(1, image->shownHeight());
            g->drawImage(image, left, item->m_y + (itemHeight - size) / 2, shownWidth, size);
            left += std::max(shownWidth, ICON_SIZE);
        } else if (m_markerSize > 0) {
            int const size = std::min(m_markerSize, itemHeight - 2);
            int const y = item->m_y + (itemHeight - size) / 2;
            mylb::BaseColorItem fill = isMarked ? marked : unmarked;
            if (item->m_markerShape == 2) {
                mylb::MyPoint<int> const corners[] = {{left, y}, {left + size, y}, {left + size, y + size}};
                g->drawPolygon(corners, 3, fill);
            } else if (item->m_markerShape == 1) {
                fill.setRGBEdge(0, 0, 0);
                fill.border = 2;
                g->drawRectangle(left, y, size, size, fill);
            } else {
                int const diameter = size - size / 12;
                g->drawEllipse(left, item->m_y + (itemHeight - diameter) / 2, diameter, diameter, fill);
            }
            left += m_markerSize;
        }

        if (isPressed)
            g->setTextColor(127, 127, 127);
        else
            g->setTextColor(isMarked ? 127 : 0, 0, 0);
        std::wstring text = item->m_label;
        if (!m_lineSeparator.empty()) {
            size_t at = 0;
            while ((at = text.find(m_lineSeparator, at)) != text.npos)
                text.replace(at, m_lineSeparator.size(), L"\n");
        }
        g->drawText(left + 4, item->m_y, item->m_x + columnWidth - left - 4, itemHeight, text,
                    CENTRED_AND_WRAPPED);
    }
    g->setTextHeight(previousHeight);
}

namespace sg {
MyMenuP* getMenu() { return MyMenuP::s_me; }
bool onMenuSelect(int x, int y) { return MyMenuP::s_me && MyMenuP::s_me->onSelect(x, y); }
int onMenuClick(int x, int y) { return MyMenuP::s_me ? MyMenuP::s_me->onClick(x, y) : int(menu_CLOSE); }
} // namespace sg
