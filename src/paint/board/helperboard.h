#pragma once

#include "paint/board/gboard.h"
#include "paint/surface/image.h"
#include "paint/surface/qtgraphics.h"

#include <QObject>

#include <deque>

class QPainter;

// The board painter of the window. It owns every picture that boards, menus and texts show.
class HelperBoard : public QObject, public GBoard {
    Q_OBJECT

public:
    HelperBoard();
    ~HelperBoard() override;

    void paint(QPainter*, int width, int height);

    void onNewMode() override { emit newBoardMode(m_boardMode); }
    bool drawCheckers(STONE, STONE_TYPE, int x, int y, int w, int h) override;
    void drawTower(CELL const*, int x, int y, int w, int h) override;

    static constexpr int TEXT_POINTS = 12;
    int m_textPoints = TEXT_POINTS; // of text pages; larger letters than these aren't made smaller to fit

signals:
    void newBoardMode(BoardMode);

private:
    MyImage* load(std::wstring const& name, std::wstring const& path = {});
    void loadNamedImages();
    void loadSchemeTiles();
    void loadPieces();
    void loadShogi();

    MyQTGraphics m_surface;
    std::deque<MyImage> m_store;
};
