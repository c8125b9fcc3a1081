#include "paint/board/diagrampicture.h"

#include "base/color.h"
#include "core/diagram/diagram.h"
#include "core/play/xbase.h"
#include "paint/board/gboard.h"
#include "paint/surface/qtgraphics.h"

#include <QPainter>

#include <algorithm>
#include <map>
#include <tuple>

namespace {

// In heights of the text. Two boards of the usual size stand side by side; one of many cells is larger.
constexpr double USUAL_SIZE = 15, LARGEST_SIZE = 27, SMALLEST_CELL = 1.35, LARGEST_CELL = 2.4;
constexpr double LABEL_HEIGHT = 0.7;
constexpr size_t KEPT_PICTURES = 64;

// The cells to be shown, in pixels of the board's layout.
QRect viewOf(Diagram& diagram) {
    BaseBoard const& board = diagram.board();
    OutputAttributes const& layout = board.m_layout;
    if (diagram.m_view.empty()) {
        int const unused = std::max(XBase::me()->m_pGame->m_firstRow, 0) * layout.m_cellHeight;
        QRect const all(QPoint(layout.m_left, layout.m_top + unused),
                        QPoint(layout.m_right - 1, layout.m_bottom - unused - 1));
        return board.m_dimension == 6 ? all.adjusted(-2, -2, 2, 2) : all;
    }
    int const size = layout.m_cellWidth * (board.m_dimension == 6 ? 2 : 1);
    QRect view;
    for (int const corner : diagram.m_view)
        view |= QRect(board.m_cells[corner].m_left, board.m_cells[corner].m_top, size, size);
    return view;
}

// Lays the board out for the size that suits what is shown of it.
void fit(Diagram& diagram, int textHeight) {
    BaseBoard& board = diagram.board();
    QRect const view = viewOf(diagram);
    int const perCell = board.m_dimension == 6 ? 2 : 1;
    double const cells =
        double(std::max(view.width(), view.height())) / (perCell * board.m_layout.m_cellWidth);
    double const cell =
        std::min(std::clamp(USUAL_SIZE / cells, SMALLEST_CELL, LARGEST_CELL), LARGEST_SIZE / cells);
    int const wanted = std::max(int(cell * textHeight / perCell), 2);
    board.m_layout.m_width = board.m_layout.m_height = 0;
    do {
        board.m_layout.m_height = board.m_layout.m_width += 4;
        board.findCellLocation(board.m_layout);
    } while (board.m_layout.m_cellWidth < wanted);
}

// Room for the coordinates.
QMargins marginsOf(BaseBoard const& board, int textHeight) {
    int const rim = textHeight / 3, label = textHeight * 5 / 4;
    if (board.m_dimension == 6) return {rim, rim, rim, rim};
    bool const hasMoreLabels = board.m_boardKind == field_SHOGI || board.m_boardKind == field_XIANGQI;
    return {board.m_rows > 9 ? label + rim : label, label, hasMoreLabels ? label : rim,
            hasMoreLabels ? label : rim};
}

DiagramPicture paint(std::wstring const& tag, BaseGame const* gameOfPage, int textHeight, double pixelRatio) {
    Diagram diagram(mylb::MyTextCommand(tag), gameOfPage);
    if (!diagram.m_fault.empty()) return {{}, diagram.m_fault};
    fit(diagram, textHeight);
    QRect const view = viewOf(diagram), whole = view + marginsOf(diagram.board(), textHeight);

    QImage image(whole.size() * pixelRatio, QImage::Format_ARGB32_Premultiplied);
    image.setDevicePixelRatio(pixelRatio);
    image.fill(toQColor(mylb::meanColor(g_curStyle->card)));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(-whole.topLeft());
    MyQTGraphics surface(&painter);
    surface.setTextHeight(int(textHeight * LABEL_HEIGHT));
    mylb::MyGraphics* const before = GBoard::me->set(&surface);
    GBoard::me->drawDiagram(diagram, {view.left(), view.right(), view.top(), view.bottom()});
    GBoard::me->set(before);
    painter.end();
    return {image, {}};
}

} // namespace

DiagramPicture paintDiagram(std::wstring const& tag, BaseGame const* gameOfPage, int textHeight,
                            double pixelRatio) {
    if (!GBoard::me) return {{}, L"there is no painter"};
    using Choices = std::array<int, 5>; // of the page's game
    static std::map<std::tuple<std::wstring, Choices, int, double, int>, DiagramPicture> kept;
    BaseGame const* const game = gameOfPage;
    Choices const choices =
        game ? Choices{game->m_gameCode, game->m_rows, game->m_cols, game->getSubCode(), game->m_pieceSet}
             : Choices{};
    std::tuple const key(tag, choices, textHeight, pixelRatio, getStyleIndex());
    if (auto const found = kept.find(key); found != kept.end()) return found->second;
    if (kept.size() >= KEPT_PICTURES) kept.clear();

    DiagramPicture const picture = paint(tag, gameOfPage, textHeight, pixelRatio);
    GBoard::me->findGame(); // the sandbox is gone
    return kept[key] = picture;
}
