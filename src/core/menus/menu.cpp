#include "core/menus/menu.h"

#include "base/messages.h"

#include <algorithm>
#include <utility>

using std::chrono::steady_clock;

void MyMenuP::clear() {
    m_items.clear();
    m_pPressed = m_pHovered = m_pChosen = nullptr;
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

bool MyMenuP::onHover(int x, int y) {
    MenuItem* const item = findMenuItem(x, y);
    return std::exchange(m_pHovered, item) != item;
}

bool MyMenuP::onSelect(int x, int y) {
    m_pressTime = steady_clock::now();
    m_pPressed = findMenuItem(x, y);
    return m_pPressed != nullptr;
}

int MyMenuP::onClick(int x, int y) {
    m_pPressed = m_pHovered = nullptr;
    m_pressDuration = std::chrono::duration<double>(steady_clock::now() - m_pressTime).count();
    for (int depth = 0; depth < std::min<int>(m_depth, m_titleRects.size()); ++depth) {
        if (!m_titleRects[depth].holds(x, y)) continue;
        s_me = getParent(depth);
        return menu_MOVED;
    }
    closeTextPage();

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

namespace sg {
MyMenuP* getMenu() { return MyMenuP::s_me; }
bool onMenuSelect(int x, int y) { return MyMenuP::s_me && MyMenuP::s_me->onSelect(x, y); }
int onMenuClick(int x, int y) { return MyMenuP::s_me ? MyMenuP::s_me->onClick(x, y) : int(menu_CLOSE); }
} // namespace sg
