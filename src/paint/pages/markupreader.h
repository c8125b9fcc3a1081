// Reads a text in the program's markup and lays it out as a page.
#pragma once
#include "base/markup.h"
#include "paint/pages/figures.h"
#include "paint/pages/gtext.h"
#include "paint/pages/gtextgrid.h"

#include <map>
#include <memory>

namespace mylb {

class MarkupReader {
public:
    explicit MarkupReader(MyGText&);

    TextPage read(std::wstring const& text);

private:
    using Action = void (*)(MarkupReader&, MyTextCommand const&);
    static std::map<std::wstring_view, Action> const ACTIONS, TABLE_ACTIONS;

    std::wstring prepare(std::wstring const& text) const;
    void addTag(std::wstring const& tag);
    void addText(std::wstring_view);
    void addPicture(std::wstring const& name);
    void addCircle(MyTextCommand const&);
    void addNumber();
    void startHeading(double scale);
    void setLetters(double scale, bool bold);
    void addRule();
    void addFigures();
    void openLink(ItemKind);
    void closeLink();
    void addButton();
    void startTable(MyTextCommand const&);
    void endTable();

    MyGText& m_owner;
    TextLayout m_layout;
    bool m_isShown = true;
    int m_listNumber = 0;
    std::shared_ptr<MyGTextGrid> m_grid; // of the table being read
    std::wstring m_cell;                 // its text so far
    std::vector<Figure> m_figures;       // that follow each other, not yet set
    bool m_isCaption = false;
};

} // namespace mylb
