#include "paint/pages/figures.h"

#include <algorithm>
#include <span>

namespace mylb {

namespace {

constexpr int NARROWEST_CAPTION = 10; // in heights of the text

class FigureRow {
public:
    FigureRow(MyGraphics& surface, int width, int textHeight)
        : m_surface(surface)
        , m_width(width)
        , m_letters(textHeight) {}

    int roomFor(Figure const& figure) const {
        return std::max(figure.picture.width, NARROWEST_CAPTION * m_letters);
    }

    void set(std::span<Figure const> figures) {
        Figure const& first = figures.front();
        int const beside = first.picture.width + m_letters;
        if (figures.size() == 1 && !first.caption.empty() &&
            m_width - beside >= NARROWEST_CAPTION * m_letters) {
            TextPage const words = caption(first, m_width - beside, false);
            add(first.picture, 0, first.picture.ascent);
            return add(words, beside, std::max((first.picture.ascent - words.bottom) / 2, 0));
        }
        int free = m_width, foot = 0;
        for (Figure const& figure : figures) {
            free -= roomFor(figure);
            foot = std::max(foot, figure.picture.ascent);
        }
        int x = 0;
        for (Figure const& figure : figures) {
            int const room = roomFor(figure) + free / int(figures.size());
            add(figure.picture, x + (room - figure.picture.width) / 2, foot);
            add(caption(figure, room - m_letters, true), x + m_letters / 2, foot + m_letters / 4);
            x += room;
        }
    }

    TextPicture picture(BaseRGB color) const {
        return {m_width, 0, m_page.bottom + m_letters / 4,
                [page = m_page, color](MyGraphics& g, int x, int y) {
                    TextPage placed = page;
                    for (TextPiece& piece : placed.pieces) piece.x += x, piece.y += y;
                    placed.draw(g, color, color);
                }};
    }

private:
    TextPage caption(Figure const& figure, int width, bool isCentred) const {
        int const letters = m_letters * 9 / 10;
        TextLayout layout(m_surface, {0, width, letters, letters * 2 / 5}, {letters, false, true});
        layout.m_isCentred = isCentred;
        layout.addText(figure.caption);
        return layout.finish();
    }

    void add(TextPicture const& picture, int x, int foot) {
        m_page.pieces.push_back({{m_letters}, {}, picture, x, foot, picture.width});
        m_page.bottom = std::max(m_page.bottom, foot);
    }

    void add(TextPage const& words, int x, int top) {
        for (TextPiece piece : words.pieces) {
            piece.x += x;
            piece.y += top;
            m_page.pieces.push_back(std::move(piece));
        }
        m_page.bottom = std::max(m_page.bottom, top + words.bottom);
    }

    MyGraphics& m_surface;
    int const m_width, m_letters;
    TextPage m_page;
};

} // namespace

std::vector<TextPicture> layOutFigures(std::vector<Figure> const& figures, MyGraphics& surface, int width,
                                       int textHeight, BaseRGB textColor) {
    std::vector<TextPicture> rows;
    for (std::span rest(figures); !rest.empty();) {
        FigureRow row(surface, width, textHeight);
        size_t count = 1;
        for (int used = row.roomFor(rest[0]); count < rest.size(); ++count)
            if ((used += row.roomFor(rest[count])) > width) break;
        row.set(rest.first(count));
        rows.push_back(row.picture(textColor));
        rest = rest.subspan(count);
    }
    return rows;
}

} // namespace mylb
