// The picture of a diagram; core/diagram/diagram.h tells how one is written.
#pragma once

#include <QImage>

#include <string>

class BaseGame;

struct DiagramPicture {
    QImage image;       // in the current scheme, with the pixel ratio that was asked for
    std::wstring fault; // why there is none

    QSize size() const { return image.size() / image.devicePixelRatio(); }
};

// Of a tag "(board ...)", to go with letters of that height. The last pictures are kept. For the window's
// thread, also while the computer thinks.
DiagramPicture paintDiagram(std::wstring const& tag, BaseGame const* gameOfPage, int textHeight,
                            double pixelRatio);
