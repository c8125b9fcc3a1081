#pragma once

#include "base/graphics.h"

#include <array>
#include <string>

// A colour scheme: the fills, line and text colours and pictures of everything on a board. Elements of the
// scheme files carry the names of these fields.
struct XStyle {
    XStyle(wchar_t const* name, int id)
        : name(name)
        , id(id) {}

    bool isDark() const; // its pages have light letters on a dark card

    std::wstring const name;
    int const id; // as stored in the settings

    mylb::MyColorItem3 background; // behind boards, menus and pages
    mylb::MyColorItem3 card;       // that a page or a note lies on
    mylb::MyColorItem3 board;      // the field, where there is no picture
    mylb::MyColorItem3 oddcell, evencell;
    mylb::MyColorItem3 selectedCell, oddSelectedCell, evenSelectedCell, lastMove;
    mylb::MyColorItem3 x, o, block;
    mylb::MyColorItem3 xCheckersMan, oCheckersMan, xTowerMan, oTowerMan, xTowerKing, oTowerKing;
    mylb::MyColorItem3 markedStone;    // the ring on a marked stone
    mylb::MyColorItem3 xCrown, oCrown; // of the kings of draughts
    mylb::MyColorItem3 notUsedCell;
    mylb::MyColorItem3 availableMark, availableBox, availableBoxX, availableBoxO, nonAvailableBox;
    mylb::MyColorItem3 footerRow;
    mylb::MyColorItem3 enable_dice_background, enable_dice_dot, disable_dice_background, disable_dice_dot;
    std::array<mylb::MyColorItem3, 6> marked; // marked1 to marked6

    mylb::BaseRGB sudokuUndRow; // digits that don't fit
    mylb::BaseRGB regCoordText, selCoordText;
    mylb::BaseRGB cellTextX, cellTextO;
    mylb::BaseRGB moveLine, hintLine;
    mylb::BaseRGB refusal; // a move that can't be made, and the prompt that says so
    mylb::BaseRGB markedText1, markedText2;
    mylb::BaseRGB textOnBoard, grid;
    mylb::BaseRGB textColor, linkColor{0, 0, 255}; // of text pages

    mylb::MyBaseImage const* groundTile = nullptr;
    mylb::MyBaseImage const* darkTile = nullptr;
    mylb::MyBaseImage const* lightTile = nullptr;
    mylb::MyBaseImage const* boardImage = nullptr;
    mylb::MyBaseImage const* shogiBoardImage = nullptr;
};

extern XStyle g_desert, g_forest, g_winter, g_orange, g_sea, g_wood, g_night;
extern std::array<XStyle*, 7> const g_styles;
extern XStyle* g_curStyle;

int getStyleIndex();
void selectStyle(int id); // an unknown id changes nothing
void setStoneAlpha(float alpha);

void loadStylesFromResource();
// Reads the scheme `name`, or all of them for null and "*", from the folder. False when there is no such
// scheme or file.
bool loadStyleFromFile(wchar_t const* folder, wchar_t const* name);
