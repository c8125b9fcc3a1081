// A laid-out page: what stands where. It can be measured, kept, drawn and clicked.
#pragma once
#include "base/graphics.h"

#include <functional>
#include <string>
#include <vector>

namespace mylb {

struct TextStyle {
    int height = 12;
    bool bold = false, italic = false, pale = false;
    int link = -1; // index in TextPage::links

    bool operator==(TextStyle const&) const = default;
};

enum ItemKind { item_WEB_LINK = 1, item_COMMAND_LINK = 2, item_BUTTON = 3 };

// A link or button. One that is broken over two lines has two pieces.
struct MyItem {
    std::wstring m_text; // what it opens or commands
    ItemKind m_kind = item_WEB_LINK;
};

// What is no text: a picture, a playing piece, a table; without `draw` an empty space.
struct TextPicture {
    int width = 0, ascent = 0, descent = 0; // above and below the line that the letters stand on
    std::function<void(MyGraphics&, int x, int y)> draw;
};

// Words of one style on one line, or a picture.
struct TextPiece {
    TextStyle style;
    std::wstring text; // empty: a picture
    TextPicture picture;
    int x = 0, y = 0; // where the line that the letters stand on begins
    int width = 0;

    bool isPicture() const { return text.empty(); }
    int ascent() const { return isPicture() ? picture.ascent : style.height; }
    int descent() const { return isPicture() ? picture.descent : 0; }
};

struct TextPage {
    std::vector<TextPiece> pieces;
    std::vector<MyItem> links;
    int left = 0;
    int bottom = 0;

    void draw(MyGraphics&, BaseRGB text, BaseRGB link) const;
    // The link at a point. One that begins its line has the rest of the line, too, where no other is.
    MyItem const* find(int x, int y) const;
};

// Sets words and pictures in lines, as many as fit.
class TextLayout {
public:
    struct Area {
        int left, right;
        int firstLine; // where the letters of the first line stand
        int gap;       // between lines
    };

    TextLayout(MyGraphics&, Area, TextStyle const&);

    // Runs of blanks are one blank, and none begins a line.
    void addText(std::wstring_view);
    void addPicture(TextPicture);
    void addBlock(TextPicture); // on a line of its own
    void addSpace(int width) { append({m_style, {}, {width, 0, 0, {}}}); }
    void indent() { m_indent = m_x - m_area.left; } // the lines of this paragraph begin here
    void newLine();
    void skip(int height) { m_y += height; }
    bool isLineEmpty() const { return m_line.empty(); }
    bool isLineFull() const { return m_isLineFull; }
    bool isPageEmpty() const { return m_line.empty() && m_pieces.empty(); }
    int x() const { return m_x; }
    int lineWidth() const { return m_area.right - m_area.left; }
    int width(std::wstring const& text) const { return measure({m_style, text, {}}); }
    TextPage finish(); // the page as it is now; ends the layout

    TextStyle m_style; // of what comes next
    std::vector<MyItem> m_links;
    bool m_isCentred = false; // the lines that end from now on

private:
    void addWord(std::wstring_view);
    void append(TextPiece);
    void wrap();
    bool splitWord();
    void breakLine(size_t piece, size_t end, size_t next);
    void endLine();
    int measure(TextPiece const&) const;

    MyGraphics& m_surface;
    Area const m_area;
    std::vector<TextPiece> m_pieces; // of finished lines
    std::vector<TextPiece> m_line;
    int m_x, m_y; // y: the lower edge of the line before
    int m_indent = 0;
    bool m_isLineFull = false; // by a block
    bool m_isPastEdge = false; // since a word can't be broken
};

} // namespace mylb
