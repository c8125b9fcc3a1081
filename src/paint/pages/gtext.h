// Draws texts in the program's markup.
#pragma once
#include "paint/pages/textpage.h"

#include <string>

namespace mylb {

// Reads "(h1)Goal(/h1)(p)Take the king {king}.": tags stand in parentheses, names of pictures in braces. What
// is no known tag is text. Where texts, pictures and links come from and lead to is up to the subclass.
//
//   (h1) to (h4), (b), (i)      headings, bold and italic text, each ended by (/h1) ...
//   (title) (small) (center)    the largest letters, small and pale ones, lines in the middle; ended likewise
//   (br) (p) (hr) (space)       new line, new paragraph, a line across the page, a blank of its own
//   (a) (link) (button)         open, or command, the text up to (/a), (/link), (/button)
//   (ul) (li)                   starts a list, its next number
//   (circle size=15,clr=red,clr1=black)    (fun mode=win,sizeX=64,sizeY=64)
//   (table width=300) (left) (center) (right) (th)..(/th) (tr) (td)..(/td) (/table)
//   (board ...)Caption(/board)  a small board: see core/diagram/diagram.h
class MyGText {
public:
    virtual ~MyGText() = default;

    void setSize(int width, int height) { m_width = width, m_height = height; }

    TextPage layout(std::wstring const& text); // needs the surface only to measure
    void drawText(std::wstring const& text);
    // On a card in the middle, or where it hides less of m_inSight, in lines of a readable length. What
    // doesn't fit can be scrolled.
    void drawPage(std::wstring const& text);
    bool onClick(int x, int y); // was a link or button of the last drawing hit?
    bool isOnScrollBar(int x, int y) const;
    void dragScrollBar(int y); // its middle goes there
    IRect cardRect() const { return m_cardRect; }
    bool scroll(int pixels); // false: the page stands still

    MyGraphics* m_pGraphics = nullptr;
    BaseRGB m_textColor, m_linkColor{0, 0, 255};
    BaseColorItem m_card;
    int m_defaultTextHeight = 12;
    int m_lineLength = 35; // of a page, in heights of its text: some 75 letters
    int m_top = 24;        // where the letters of the first line stand
    int m_lineGap = 10;
    int m_leftMargin = 10; // and the right one
    bool m_fits = true;    // a page that nearly fits is drawn in smaller letters
    std::vector<IRect> m_inSight;

protected:
    virtual void onCmdLink(std::wstring const&) = 0;
    virtual void onWebLink(std::wstring const&) = 0;
    virtual std::wstring decodeText(std::wstring text) { return text; }
    virtual std::wstring decodeImage(std::wstring name) { return name; }
    virtual TextPicture drawItem(std::wstring const& /*name*/) { return {}; } // of a name without a picture
    virtual TextPicture drawFun(std::wstring const& /*mode*/, int /*sizeX*/, int /*sizeY*/) { return {}; }
    virtual TextPicture drawBoard(std::wstring const& /*tag*/, int /*widest*/) { return {}; }
    // Tags of the subclass: each begins a new line, and shows or hides the text up to its end.
    virtual bool isTag(std::wstring const&) { return false; }
    virtual bool isShowText(std::wstring const&) { return true; }

private:
    friend class MarkupReader;
    int fitPage(std::wstring const& text, int room);
    MyPoint<int> findPlace(int width, int height, int margin) const;
    void drawCard() const;
    void drawScrollBar() const;

    int m_width = 0, m_height = 0;
    struct Sheet {
        std::wstring text;
        int width = 0, height = 0, textHeight = 0;

        bool operator==(Sheet const&) const = default;
    };

    TextPage m_page; // as drawn last
    IRect m_cardRect;
    bool m_isOnCard = false;
    Sheet m_sheet;
    int m_fittingHeight = 0; // of the letters on it
    int m_scroll = 0, m_scrollEnd = 0;
};

} // namespace mylb
