#include "base/style.h"

#include "base/color.h"
#include "base/numbers.h"
#include "base/text.h"
#include "base/xml.h"

#include <algorithm>

using mylb::BaseRGB;
using mylb::MyColorItem3;
using mylb::XmlElement;

XStyle g_desert{L"desert", 0}, g_forest{L"forest", 1}, g_winter{L"winter", 4}, g_orange{L"orange", 2},
    g_sea{L"sea", 3}, g_wood{L"wood", 5}, g_night{L"night", 6};
std::array<XStyle*, 7> const g_styles{&g_desert, &g_forest, &g_winter, &g_orange, &g_sea, &g_wood, &g_night};
XStyle* g_curStyle = &g_desert;

namespace {

template<class T>
struct Field {
    std::wstring_view name;
    T XStyle::*place;
};

#define FIELD(name)                                                                                          \
    { L"" #name, &XStyle::name }
constexpr Field<MyColorItem3> g_items[] = {
    FIELD(background),
    FIELD(card),
    FIELD(board),
    FIELD(oddcell),
    FIELD(evencell),
    FIELD(selectedCell),
    FIELD(oddSelectedCell),
    FIELD(evenSelectedCell),
    FIELD(lastMove),
    FIELD(x),
    FIELD(o),
    FIELD(block),
    FIELD(xCheckersMan),
    FIELD(oCheckersMan),
    FIELD(xTowerMan),
    FIELD(oTowerMan),
    FIELD(xTowerKing),
    FIELD(oTowerKing),
    FIELD(markedStone),
    FIELD(xCrown),
    FIELD(oCrown),
    FIELD(notUsedCell),
    FIELD(availableMark),
    FIELD(availableBox),
    FIELD(availableBoxX),
    FIELD(availableBoxO),
    FIELD(nonAvailableBox),
    FIELD(footerRow),
    FIELD(enable_dice_background),
    FIELD(enable_dice_dot),
    FIELD(disable_dice_background),
    FIELD(disable_dice_dot),
};
constexpr Field<BaseRGB> g_colors[] = {
    FIELD(sudokuUndRow), FIELD(regCoordText), FIELD(selCoordText), FIELD(cellTextX),   FIELD(cellTextO),
    FIELD(moveLine),     FIELD(hintLine),     FIELD(markedText1),  FIELD(markedText2), FIELD(textOnBoard),
    FIELD(grid),         FIELD(textColor),    FIELD(linkColor),    FIELD(refusal),
};
#undef FIELD

MyColorItem3* findItem(XStyle& style, std::wstring const& name) {
    for (auto const& field : g_items)
        if (field.name == name) return &(style.*field.place);
    for (size_t i = 0; i < style.marked.size(); ++i)
        if (name == L"marked" + std::to_wstring(i + 1)) return &style.marked[i];
    return nullptr;
}

BaseRGB* findColor(XStyle& style, std::wstring const& name) {
    for (auto const& field : g_colors)
        if (field.name == name) return &(style.*field.place);
    return nullptr;
}

void readItem(MyColorItem3& item, XmlElement const& element) {
    std::wstring const& orientation = element.attribute(L"orientation");
    item.orientation = orientation == L"hor"    ? mylb::HORIZONTAL
                       : orientation == L"diag" ? mylb::DIAGONAL
                                                : mylb::VERTICAL;
    item.count = 0;
    item.border = mylb::toInt(element.attribute(L"border"));
}

// One colour of an item: 0 to 2 of its gradient, 3 its edge.
void readItemColor(MyColorItem3& item, int slot, XmlElement const& element) {
    mylb::ColorValue value;
    if (std::wstring const& name = element.attribute(L"color"); !name.empty()) {
        BaseRGB color;
        if (!mylb::colorByName(name, color)) return;
        value = {color.red / 255., color.green / 255., color.blue / 255., 1};
    } else {
        auto const part = [&](wchar_t const* key) { return mylb::toDouble(element.attribute(key)); };
        value = {part(L"red") / 255, part(L"green") / 255, part(L"blue") / 255,
                 element.attribute(L"alpha").empty() ? 1 : part(L"alpha")};
    }
    if (slot == 3) {
        item.edge = value;
    } else {
        item.values[slot] = value;
        item.count = slot + 1;
    }
}

void readColor(BaseRGB& color, XmlElement const& element) {
    if (std::wstring const& name = element.attribute(L"color"); !name.empty()) {
        mylb::colorByName(name, color);
        return;
    }
    auto const part = [&](wchar_t const* key, uint8_t& byte) {
        std::wstring const& text = element.attribute(key);
        if (!text.empty()) byte = uint8_t(std::max(mylb::toInt(text), 0));
    };
    part(L"red", color.red);
    part(L"green", color.green);
    part(L"blue", color.blue);
}

// An element is known by its name, wherever it stands; a colour belongs to the item before it.
void read(XStyle& style, XmlElement const& element, MyColorItem3*& item) {
    static constexpr std::wstring_view slots[] = {L"a", L"b", L"c", L"edge"};
    if (auto const slot = std::ranges::find(slots, element.name); slot != std::end(slots)) {
        if (item) readItemColor(*item, int(slot - slots), element);
    } else if (MyColorItem3* found = findItem(style, element.name)) {
        item = found;
        readItem(*item, element);
    } else if (BaseRGB* color = findColor(style, element.name)) {
        readColor(*color, element);
    }
    for (XmlElement const& child : element.children) read(style, child, item);
}

bool readFile(XStyle& style, std::wstring const& folder) {
    auto const [root, error] = mylb::readXml(folder + L"/" + style.name + L".xml");
    if (root.name.empty()) return false;
    style.textColor = {0, 0, 0, style.textColor.alpha};
    style.linkColor = {0, 0, 255, style.linkColor.alpha};
    MyColorItem3* item = nullptr;
    read(style, root, item);
    return error.empty();
}

} // namespace

bool XStyle::isDark() const {
    constexpr BaseRGB BLACK{};
    return mylb::contrast(textColor, BLACK) > mylb::contrast(mylb::meanColor(card), BLACK);
}

int getStyleIndex() { return g_curStyle->id; }

void selectStyle(int id) {
    for (XStyle* style : g_styles)
        if (style->id == id) g_curStyle = style;
}

void setStoneAlpha(float alpha) {
    for (XStyle* style : g_styles)
        for (MyColorItem3* stone : {&style->x, &style->o})
            stone->values[0].alpha = stone->values[1].alpha = alpha;
}

void loadStylesFromResource() { loadStyleFromFile(L":/resources/styles", nullptr); }

bool loadStyleFromFile(wchar_t const* folder, wchar_t const* name) {
    bool const all = !name || !mylb::cmpi(name, L"*");
    bool done = false;
    for (XStyle* style : g_styles)
        if (all || !mylb::cmpi(name, style->name)) done |= readFile(*style, folder);
    return done;
}
