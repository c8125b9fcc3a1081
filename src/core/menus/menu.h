// Menus drawn on the board: large items with icons, a path of titles, Back and Cancel.
#pragma once

#include "base/geometry.h"
#include "base/messagecode.h"

#include <array>
#include <chrono>
#include <memory>
#include <string>
#include <vector>

class MyMenuP;

namespace mylb {
class MyGraphics;
} // namespace mylb

// What a click on a menu answers, besides the chosen item's code.
enum MenuResult : int { menu_SUBMENU = -10, menu_CLOSE = -11, menu_MOVED = -12, menu_NOTHING = -14 };

// Item codes that are no message.
enum MenuItemCode : int { item_SIZE = -2, item_LEVEL = -3, item_MAX_MOVES = -4 };

enum MarkerShape : int { marker_CIRCLE, marker_SQUARE, marker_TRIANGLE };

struct MenuItem {
    int m_code = 0; // MSGCode of the label, 0 literal, or a MenuItemCode
    std::wstring m_label;
    std::wstring m_text; // message key of the page it opens
    std::wstring m_icon, m_openIcon;
    bool m_visible = true, m_enabled = true, m_checked = false;
    int m_value = 0;
    int m_index = 0;
    int m_x = 0, m_y = 0, m_width = 0, m_height = 0; // where it was drawn
    MyMenuP* m_pSubmenu = nullptr;
    MyMenuP* m_pOwner = nullptr;
};

// Hears of a submenu before it is shown.
class MenuAgent {
public:
    virtual ~MenuAgent() = default;
    virtual void beforeSelectMenu(MenuItem*, MyMenuP*) = 0;
};

class MyMenuP {
public:
    static inline MyMenuP* s_me = nullptr; // being shown
    static inline MenuAgent* s_agent = nullptr;
    static inline MyMenuP* s_selected = nullptr;
    static inline MenuItem* s_selectedMenu = nullptr;
    static inline bool s_isDoubleClick = false;
    static inline std::wstring s_text;     // page composed at run time
    static inline std::wstring s_textCode; // message key of the page shown
    static bool isTextPage() { return !s_text.empty() || !s_textCode.empty(); }
    static void closeTextPage() {
        s_text.clear();
        s_textCode.clear();
    }
    static inline int s_fontHeight = 19;
    static constexpr wchar_t const* s_folderIconClosed = L"folder_closed.png";
    static constexpr wchar_t const* s_folderIconOpen = L"folder_open.png";

    MyMenuP* m_pParent = nullptr;
    MenuItem* m_pParentItem = nullptr;
    std::wstring m_title;
    std::vector<std::unique_ptr<MenuItem>> m_items; // in display order
    // What an item without a picture shows in its place. The size is that beside pictures of 32, 0: nothing.
    MarkerShape m_markerShape = marker_CIRCLE;
    int m_markerSize = 32;
    int m_columns = 1;
    int m_linesPerItem = 1;
    std::wstring m_lineSeparator;
    int m_depth = 0;
    std::chrono::steady_clock::time_point m_pressTime;
    double m_pressDuration = 0;
    MenuItem* m_pPressed = nullptr;
    MenuItem* m_pHovered = nullptr; // the pointer is above it
    MenuItem* m_pChosen = nullptr;

    int itemCount() const { return int(m_items.size()); }
    void clear(); // no items, nothing pressed or chosen

    MenuItem* addItem(MSGCode, MyMenuP* submenu = nullptr);
    MenuItem* addItem(std::wstring const& label, MyMenuP* submenu = nullptr);
    MenuItem* addTextItem(MSGCode, std::wstring const& text);
    void addBackAndCancel();
    MenuItem* insertItem(int position, MSGCode, MyMenuP* submenu = nullptr);

    void select(MSGCode, bool on);
    void select(bool on);

    MenuItem* findMenuItem(int x, int y);
    MenuItem* getItemByCode(MSGCode);
    MyMenuP* getParent(int depth);

    bool onHover(int x, int y);  // has the item under the pointer changed?
    bool onSelect(int x, int y); // press
    int onClick(int x, int y);   // release: an item's code or a MenuResult
    // In the middle of the rectangle's size, from the surface's origin. Says where clicks will hit.
    void draw(mylb::MyGraphics*, mylb::IRect const&);

    std::array<mylb::IRect, 10> m_titleRects; // of the titles above, by depth

private:
    MenuItem* insert(int position, MyMenuP* submenu);
};

namespace sg {
MyMenuP* getMenu();
bool onMenuSelect(int x, int y);
int onMenuClick(int x, int y);
} // namespace sg
