// Laid-out pages: lines, links, tables, and texts that make no sense.
#include "paint/board/helperboard.h"
#include "program.h"
#include "wide.h"

#include <doctest/doctest.h>

#include <QPainter>

#include <random>

namespace {

class Text : public mylb::MyGText {
public:
    explicit Text(int width) {
        m_pGraphics = &m_surface;
        setSize(width, 400);
    }

    // The lines as they would be drawn, pictures as "#".
    std::vector<std::wstring> lines(std::wstring const& text) {
        std::vector<std::wstring> out;
        int y = INT_MIN;
        for (mylb::TextPiece const& piece : layout(text).pieces) {
            if (piece.y != y) out.emplace_back();
            y = piece.y;
            out.back() += piece.isPicture() ? L"#" : piece.text;
            if (!piece.isPicture()) CHECK(piece.width == widthOf(piece));
        }
        return out;
    }

    int widthOf(mylb::TextPiece const& piece) {
        m_surface.m_bold = piece.style.bold;
        m_surface.m_italic = piece.style.italic;
        m_surface.onTextStyleChange();
        m_surface.setTextHeight(piece.style.height);
        return m_surface.getTextWidth(piece.text);
    }

    std::wstring clicked;

protected:
    void onCmdLink(std::wstring const& text) override { clicked = L"command " + text; }
    void onWebLink(std::wstring const& text) override { clicked = L"web " + text; }

private:
    MyQTGraphics m_surface;
};

using Lines = std::vector<std::wstring>;

} // namespace

TEST_CASE("texts become lines") {
    struct {
        wchar_t const* text;
        Lines lines;
    } const cases[]{
        {L"a  b\n\tc(br) d", {L"a b c", L"d"}},
        {L"one(br)x", {L"one", L"x"}},
        {L"He\\'s \\\\ here", {L"He's \\ here"}},
        {L"A draw (a draw) (no diagonals)", {L"A draw (a draw) (no diagonals)"}},
        {L"In (b)any(/b) way (B)out(/B), so", {L"In any way out, so"}},
        {L"(h1)Goal(/h1)(p)Win.", {L"Goal", L"Win."}},
        {L"a (android)hidden (b)(/android)b (not_ios)c(/not_ios)", {L"a b c"}},
        {L"(ul)(li)x(br)(li)y", {L"1#x", L"2#y"}},
        {L"no (circle size=1)disc, one (circle size=9)", {L"no disc, one #"}},
        {L"un{closed (b and) }more(", {L"un{closed (b and) }more("}},
        {L"{unknown}a(button)Cancel(/button)", {L"#a#"}},
        {L"", {}},
    };
    for (auto const& [text, lines] : cases) {
        CAPTURE(std::wstring(text));
        CHECK(Text(2000).lines(text) == lines);
    }
}

TEST_CASE("lines break at blanks, and only long words elsewhere") {
    Text text(200);
    Lines const lines =
        text.lines(L"The king moves (b)one single square(/b), in any direction, but never to an "
                   L"attacked (i)square(/i). Long: e2-e4,e7-e5,g1-f3,b8-c6,f1-b5,a7-a6,b5-a4,g8-f6");
    std::wstring all;
    for (std::wstring const& line : lines) {
        CHECK(line.front() != L' ');
        CHECK(line.front() != L',');
        CHECK(line.front() != L'.');
        all += line + (line.back() == L',' && line.find(L"-") != line.npos ? L"" : L" ");
    }
    CHECK(lines.size() > 4);
    CHECK(all ==
          L"The king moves one single square, in any direction, but never to an attacked square. Long: "
          L"e2-e4,e7-e5,g1-f3,b8-c6,f1-b5,a7-a6,b5-a4,g8-f6 ");
    for (mylb::TextPiece const& piece : text.layout(all).pieces) CHECK(piece.x + piece.width <= 190);
}

TEST_CASE("words without end are laid out, too") {
    for (wchar_t const* const part : {L".", L"a,", L"{", L"(b)a(/b)", L"(", L"(li)"}) {
        std::wstring text;
        while (text.size() < 30000) text += part;
        Lines const lines = Text(200).lines(text + L" (i)end");
        CAPTURE(part);
        CHECK(lines.size() > 1);
        CHECK(lines.back().ends_with(L"end"));
        CHECK(lines.back().size() < 100);
    }
}

TEST_CASE("each link is hit where it stands") {
    Text text(400);
    MyQTGraphics surface;
    QImage picture(400, 400, QImage::Format_RGB32);
    QPainter painter(&picture);
    surface.bind(&painter);
    text.m_pGraphics = &surface;
    std::wstring const page = L"(a)http://one(/a) and (link)menu(/link)(br)(button)Cancel(/button)";
    text.drawText(page);
    for (mylb::TextPiece const& piece : text.layout(page).pieces) {
        if (piece.style.link < 0) continue;
        wchar_t const* const expected[]{L"web http://one", L"command menu", L"command Cancel"};
        CHECK(text.onClick(piece.x + piece.width / 2, piece.y - 3));
        CHECK(text.clicked == expected[piece.style.link]);
    }
    CHECK(text.onClick(390, 20)); // the rest of a line belongs to the link that begins it
    CHECK(text.clicked == L"web http://one");
    CHECK(!text.onClick(20, 300));

    text.drawText(L"(table)(th)A(/th)(tr)(td)1(/td)(/table)");
    QImage const first = picture;
    picture.fill(Qt::black);
    text.drawText(L"(table)(th)B(/th)(th)C(/th)(tr)(td)2(/td)(td)3(/td)(td)too much(/td)(/table)");
    CHECK(picture != first);
    surface.bind(nullptr);
}

TEST_CASE("every game tells its rules, its history and its goal") {
    Program p;
    HelperBoard const pictures;
    Text text(500);
    for (auto const& game : p.games)
        for (std::wstring const& key : {game->m_rulesKey, game->m_historyKey, game->m_goalKey}) {
            CAPTURE(game->m_displayName);
            CAPTURE(key);
            std::wstring page;
            for (std::wstring const& line : text.lines(mylb::getText(key))) page += line;
            CHECK(page.size() > 50);
            CHECK(page.find_first_of(L"{}") == page.npos);
            CHECK(page.find(L"(/") == page.npos); // a tag that doesn't exist
        }
}

TEST_CASE("any text can be drawn and clicked") {
    Program p;
    HelperBoard board;
    std::mt19937 random(7);
    static wchar_t const* const parts[]{L"(",
                                        L")",
                                        L"{",
                                        L"}",
                                        L"king ",
                                        L" ",
                                        L",",
                                        L"\\",
                                        L"(b)",
                                        L"(/i)",
                                        L"(h1)",
                                        L"(br)",
                                        L"(p)",
                                        L"(table)",
                                        L"(td)",
                                        L"(/td)",
                                        L"(/th)",
                                        L"(tr)",
                                        L"(a)",
                                        L"(/a)",
                                        L"(li)",
                                        L"(link)",
                                        L"(/li)",
                                        L"(button)",
                                        L"{game}",
                                        L"[game]",
                                        L"{winner}",
                                        L"(/table)",
                                        L"=",
                                        L"(circle size=99999)",
                                        L"(fun mode=win,sizeX=-5,sizeY=9)",
                                        L"aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaa",
                                        L"\x1F600",
                                        L"(android)",
                                        L"(/android)",
                                        L"(show_stone_total)",
                                        L"(/button)",
                                        L"(/link)",
                                        L"(table width=-9)"};
    QImage picture(300, 200, QImage::Format_RGB32);
    for (int round = 0; round < 300; ++round) {
        std::wstring text;
        for (int count = int(random() % 200); count-- > 0;) text += parts[random() % std::size(parts)];
        CAPTURE(text);
        MyMenuP::s_text = text;
        QPainter painter(&picture);
        board.paint(&painter, 1 + int(random() % 300), 1 + int(random() % 200));
        board.m_text.scroll(int(random() % 100) - 50);
        Text plain(int(random() % 300));
        MyQTGraphics surface(&painter);
        plain.m_pGraphics = &surface;
        plain.drawText(text);
        plain.onClick(int(random() % 300), int(random() % 200));
    }
    MyMenuP::s_text.clear();
}
