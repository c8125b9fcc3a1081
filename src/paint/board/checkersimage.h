#pragma once

#include <QImage>

class CELL;
class QPainter;
struct XStyle;

// A draughts piece, drawn as a flat cylinder in the colours of the current scheme.
class MyCheckersImage {
public:
    enum Item { X_MAN, O_MAN, X_TOWER_MAN, O_TOWER_MAN, X_TOWER_KING, O_TOWER_KING };

    MyCheckersImage(Item item, int layers, bool killed = false)
        : m_item(item)
        , m_layers(layers)
        , m_killed(killed) {}

    static MyCheckersImage xMan, xKing, oMan, oKing, xManTower, oManTower, xManKilled, xKingKilled,
        oManKilled, oKingKilled;

    // Draws the piece centred on (x, y) for a cell of that size; the picture is kept while nothing about it
    // changes. False: too small.
    bool draw(QPainter&, int x, int y, int w, int h);
    // Straight on the painter, into the rectangle.
    void drawCheckers(QPainter&, int x, int y, int w, int h) const;

    // The tower on the cell, centred on (x, y); the side that plays White has its own colours.
    static void drawTower(QPainter&, int x, int y, int w, int h, CELL const&, bool firstIsWhite);

private:
    Item m_item;
    int m_layers;
    bool m_killed;
    QImage m_picture;
    XStyle const* m_pStyle = nullptr; // of the picture
};
