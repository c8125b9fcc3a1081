#include "paint/pages/markupreader.h"

#include "base/aswritten.h"
#include "base/color.h"
#include "base/text.h"

#include <algorithm>

namespace mylb {

namespace {

constexpr std::wstring_view SIGNS = L"(){}";

// The tag or the name of a picture that begins here, with its brackets; empty: there is none.
std::wstring_view bracketed(std::wstring_view text, wchar_t closing) {
    size_t const end = text.find_first_of(SIGNS, 1);
    return end != text.npos && text[end] == closing ? text.substr(0, end + 1) : std::wstring_view();
}

// "(a draw)" is prose, but "(a)" and "(circle size=8)" are tags.
bool isProse(MyTextCommand const& tag) {
    return !tag.m_attributes.empty() &&
           std::ranges::all_of(tag.m_attributes, [](auto const& one) { return one.m_value.empty(); });
}

} // namespace

std::map<std::wstring_view, MarkupReader::Action> const MarkupReader::ACTIONS{
    {L"br", [](MarkupReader& r, auto&) { r.m_layout.newLine(); }},
    {L"p",
     [](MarkupReader& r, auto&) {
         r.m_layout.newLine();
         r.m_layout.skip(r.m_layout.m_style.height / 2);
     }},
    {L"space", [](MarkupReader& r, auto&) { r.m_layout.addSpace(r.m_layout.width(L" ")); }},
    {L"b", [](MarkupReader& r, auto&) { r.m_layout.m_style.bold = true; }},
    {L"/b", [](MarkupReader& r, auto&) { r.m_layout.m_style.bold = false; }},
    {L"i", [](MarkupReader& r, auto&) { r.m_layout.m_style.italic = true; }},
    {L"/i", [](MarkupReader& r, auto&) { r.m_layout.m_style.italic = false; }},
    {L"hr", [](MarkupReader& r, auto&) { r.addRule(); }},
    {L"title", [](MarkupReader& r, auto&) { r.setLetters(1.65, true); }},
    {L"h1", [](MarkupReader& r, auto&) { r.startHeading(1.25); }},
    {L"h2", [](MarkupReader& r, auto&) { r.startHeading(1.13); }},
    {L"h3", [](MarkupReader& r, auto&) { r.startHeading(1.07); }},
    {L"h4", [](MarkupReader& r, auto&) { r.startHeading(1); }},
    {L"small", [](MarkupReader& r, auto&) { r.setLetters(0.88, false); }},
    {L"/title", [](MarkupReader& r, auto&) { r.setLetters(1, false); }},
    {L"/h1", [](MarkupReader& r, auto&) { r.setLetters(1, false); }},
    {L"/h2", [](MarkupReader& r, auto&) { r.setLetters(1, false); }},
    {L"/h3", [](MarkupReader& r, auto&) { r.setLetters(1, false); }},
    {L"/h4", [](MarkupReader& r, auto&) { r.setLetters(1, false); }},
    {L"/small", [](MarkupReader& r, auto&) { r.setLetters(1, false); }},
    {L"center", [](MarkupReader& r, auto&) { r.m_layout.m_isCentred = true; }},
    {L"/center",
     [](MarkupReader& r, auto&) {
         if (!r.m_layout.isLineEmpty()) r.m_layout.newLine();
         r.m_layout.m_isCentred = false;
     }},
    {L"a", [](MarkupReader& r, auto&) { r.openLink(item_WEB_LINK); }},
    {L"/a", [](MarkupReader& r, auto&) { r.closeLink(); }},
    {L"link", [](MarkupReader& r, auto&) { r.openLink(item_COMMAND_LINK); }},
    {L"/link", [](MarkupReader& r, auto&) { r.closeLink(); }},
    {L"button", [](MarkupReader& r, auto&) { r.openLink(item_BUTTON); }},
    {L"/button", [](MarkupReader& r, auto&) { r.closeLink(); }},
    {L"ul", [](MarkupReader& r, auto&) { r.m_listNumber = 0; }},
    {L"li", [](MarkupReader& r, auto&) { r.addNumber(); }},
    {L"circle", [](MarkupReader& r, MyTextCommand const& tag) { r.addCircle(tag); }},
    {L"fun",
     [](MarkupReader& r, MyTextCommand const& tag) {
         if (std::wstring const* const mode = tag.find(L"mode"))
             r.m_layout.addPicture(r.m_owner.drawFun(*mode, tag.getInt(L"sizeX"), tag.getInt(L"sizeY")));
     }},
    {L"table", [](MarkupReader& r, MyTextCommand const& tag) { r.startTable(tag); }},
    {L"android", [](MarkupReader& r, auto&) { r.m_isShown = false; }},
    {L"not_ios", [](MarkupReader&, auto&) {}},
    {L"/android", [](MarkupReader&, auto&) {}},
    {L"/not_ios", [](MarkupReader&, auto&) {}},
    {L"large", [](MarkupReader&, auto&) {}},
    {L"/large", [](MarkupReader&, auto&) {}},
    {L"fi6", [](MarkupReader&, auto&) {}},
    {L"/fi6", [](MarkupReader&, auto&) {}},
};

std::map<std::wstring_view, MarkupReader::Action> const MarkupReader::TABLE_ACTIONS{
    {L"left", [](MarkupReader& r, auto&) { r.m_grid->m_align = align_LEFT; }},
    {L"center", [](MarkupReader& r, auto&) { r.m_grid->m_align = align_CENTER; }},
    {L"right", [](MarkupReader& r, auto&) { r.m_grid->m_align = align_RIGHT; }},
    {L"th", [](MarkupReader& r, auto&) { r.m_cell.clear(); }},
    {L"/th", [](MarkupReader& r, auto&) { r.m_grid->addCol(trim(r.m_cell)); }},
    {L"tr", [](MarkupReader& r, auto&) { r.m_grid->addRow(); }},
    {L"/tr", [](MarkupReader&, auto&) {}},
    {L"td", [](MarkupReader& r, auto&) { r.m_cell.clear(); }},
    {L"/td", [](MarkupReader& r, auto&) { r.m_grid->addData(trim(r.m_cell)); }},
    {L"/table", [](MarkupReader& r, auto&) { r.endTable(); }},
};

MarkupReader::MarkupReader(MyGText& owner)
    : m_owner(owner)
    , m_layout(*owner.m_pGraphics,
               {owner.m_leftMargin, owner.m_width - owner.m_leftMargin, owner.m_top, owner.m_lineGap},
               {owner.m_defaultTextHeight}) {}

TextPage MarkupReader::read(std::wstring const& source) {
    std::wstring const prepared = prepare(source);
    std::wstring_view text = prepared;
    while (!text.empty()) {
        std::wstring_view part;
        if (text[0] == L'(' && !(part = bracketed(text, L')')).empty())
            addTag(std::wstring(part));
        else if (text[0] == L'{' && text.find(mylb::NO_TAG) != 1 && !(part = bracketed(text, L'}')).empty())
            addPicture(std::wstring(part.substr(1, part.size() - 2)));
        else
            addText(part = text.substr(0, text.find_first_of(L"({", 1)));
        text.remove_prefix(part.size());
    }
    closeLink();
    endTable();
    addFigures();
    return m_layout.finish();
}

// Line ends and tabs are blanks; a backslash only marks the letter behind it.
std::wstring MarkupReader::prepare(std::wstring const& text) const {
    std::wstring out;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == L'\\' && ++i == text.size()) break;
        out += text[i] < L' ' ? L' ' : text[i];
    }
    return m_owner.decodeText(out);
}

void MarkupReader::addTag(std::wstring const& text) {
    if (m_owner.isTag(text)) {
        if (text[1] != L'/' && !m_layout.isLineEmpty()) m_layout.newLine();
        m_isShown = m_owner.isShowText(text);
        return;
    }
    if (text == L"(/android)" || text == L"(/not_ios)") m_isShown = true;
    if (!m_isShown) return;

    MyTextCommand const tag(text);
    std::wstring const command = lowerCase(tag.m_command);
    if (command == L"board" && !isProse(tag) && !m_grid) {
        m_figures.push_back({m_owner.drawBoard(text, m_layout.lineWidth()), {}});
        m_isCaption = true;
        return;
    }
    if (m_isCaption && command != L"/board") return addText(text); // a caption is plain text
    if (std::exchange(m_isCaption, false)) return;
    addFigures();

    auto const inTable = TABLE_ACTIONS.find(command), action = ACTIONS.find(command);
    if (m_grid && inTable != TABLE_ACTIONS.end())
        inTable->second(*this, tag);
    else if (action == ACTIONS.end() || isProse(tag))
        addText(text);
    else if (!m_grid) // cells are plain text
        action->second(*this, tag);
}

void MarkupReader::addText(std::wstring_view text) {
    if (!m_isShown) return;
    if (m_grid || m_isCaption) {
        (m_grid ? m_cell : m_figures.back().caption) += text;
        return;
    }
    if (!m_figures.empty() && trim(text).empty()) return; // another may follow
    addFigures();
    int const link = m_layout.m_style.link;
    if (link >= 0) m_layout.m_links[link].m_text += text;
    if (link < 0 || m_layout.m_links[link].m_kind != item_BUTTON) m_layout.addText(text);
}

void MarkupReader::addPicture(std::wstring const& name) {
    if (!m_isShown || m_grid || m_isCaption) return;
    addFigures();
    std::wstring const decoded = m_owner.decodeImage(name);
    MyBaseImage const* const image = MyBaseImage::findMyImage(decoded);
    if (!image) return m_layout.addPicture(m_owner.drawItem(decoded));
    int const height = image->shownHeight();
    int const below =
        std::max(height / 2 - m_layout.m_style.height * 3 / 8, 0); // its middle is that of the letters
    m_layout.addPicture({image->shownWidth(), height - below, below,
                         [=](MyGraphics& g, int x, int y) { g.drawImage(image, x, y + below - height); }});
}

void MarkupReader::addCircle(MyTextCommand const& tag) {
    int const size = tag.getInt(L"size", 8);
    if (size < 2) return;
    BaseRGB inner, outer{255, 255, 255};
    if (std::wstring const* const color = tag.find(L"clr")) {
        colorByName(*color, inner);
        colorByName(*color, outer);
    }
    if (std::wstring const* const color = tag.find(L"clr1")) colorByName(*color, outer);
    BaseColorItem item;
    item.setRGBa(inner.red, inner.green, inner.blue);
    item.setRGBb(outer.red, outer.green, outer.blue);
    int const below = size / 2 - m_layout.m_style.height / 3; // its middle is that of the letters
    m_layout.addPicture({size + 2, size - below, std::max(below, 0), [=](MyGraphics& g, int x, int y) {
                             g.drawEllipse(x, y - size + below, size, size, item);
                         }});
}

void MarkupReader::addNumber() {
    std::wstring const number = std::to_wstring(++m_listNumber);
    m_layout.addText(number);
    m_layout.addSpace(std::max(m_layout.width(L"%%%") - m_layout.width(number), 0));
    m_layout.indent();
}

// It is nearer to the text below than to that above.
void MarkupReader::startHeading(double scale) {
    if (m_layout.isLineFull()) m_layout.newLine();
    if (m_layout.isLineEmpty() && !m_layout.isPageEmpty()) m_layout.skip(m_owner.m_defaultTextHeight / 2);
    setLetters(scale, true);
}

void MarkupReader::setLetters(double scale, bool bold) {
    m_layout.m_style.height = int(m_owner.m_defaultTextHeight * scale + 0.5);
    m_layout.m_style.bold = bold;
    m_layout.m_style.pale = scale < 1;
}

void MarkupReader::addRule() {
    int const width = m_layout.lineWidth();
    BaseColorItem const line = filled(m_owner.m_textColor, 0.18);
    m_layout.addBlock(
        {width, 1, 0, [=](MyGraphics& g, int x, int y) { g.drawRectangle(x, y, width, 1, line); }});
    m_layout.newLine();
}

void MarkupReader::addFigures() {
    for (TextPicture& row :
         layOutFigures(std::exchange(m_figures, {}), *m_owner.m_pGraphics, m_layout.lineWidth(),
                       m_owner.m_defaultTextHeight, m_owner.m_textColor))
        m_layout.addBlock(std::move(row));
}

void MarkupReader::openLink(ItemKind kind) {
    closeLink();
    m_layout.m_style.link = int(m_layout.m_links.size());
    m_layout.m_links.push_back({{}, kind});
}

void MarkupReader::closeLink() {
    int const link = m_layout.m_style.link;
    if (link < 0) return;
    MyItem& item = m_layout.m_links[link];
    item.m_text = trim(item.m_text);
    if (item.m_kind == item_BUTTON) addButton();
    m_layout.m_style.link = -1;
}

void MarkupReader::addButton() {
    std::wstring const text = m_layout.m_links[m_layout.m_style.link].m_text;
    int const height = m_layout.m_style.height, border = m_layout.width(L"XX");
    int const width = m_layout.width(text) + 2 * border, above = height * 3 / 2 - 2, distance = height / 2;
    BaseRGB const color = m_owner.m_textColor;
    m_layout.addPicture({width, above + distance, 2 * height - above, [=](MyGraphics& g, int x, int y) {
                             g.drawRoundRectangle(x, y - above, width, 2 * height, height / 3,
                                                  filled(color, 0.1));
                             g.setTextColor(color);
                             g.drawText(x + border, y, text);
                         }});
}

void MarkupReader::startTable(MyTextCommand const& tag) {
    m_grid = std::make_shared<MyGTextGrid>(m_layout.m_style.height);
    m_grid->m_width = tag.getInt(L"width", m_owner.m_width - 2 * m_owner.m_leftMargin);
}

void MarkupReader::endTable() {
    std::shared_ptr<MyGTextGrid> const grid = std::move(m_grid);
    m_grid = nullptr;
    if (!grid || grid->m_columns.empty()) return;
    grid->setColors(m_owner.m_textColor);
    m_layout.addBlock({grid->m_width, 0, grid->paintedHeight(), [grid](MyGraphics& g, int x, int y) {
                           grid->m_left = x;
                           grid->m_top = y;
                           grid->paintDetail(g);
                       }});
}

} // namespace mylb
