#pragma once

#include "base/image.h"

#include <QBrush>
#include <QIcon>
#include <QImage>

class QPainter;

// A picture of the resources or of a file, drawn with Qt.
class MyImage : public mylb::MyBaseImage {
public:
    // Reads the picture and registers it under the name; without a path the name is the path.
    MyImage* load(std::wstring const& name, std::wstring const& path = {});
    void freeMe() override;
    int width() const override { return m_image.width(); }
    int height() const override { return m_image.height(); }

    void draw(QPainter& painter, int x, int y) const;
    void draw(QPainter& painter, int x, int y, int w, int h) const;
    QBrush const& brush() const; // tiles of the picture
    QIcon const& icon() const;

private:
    QImage const& shown() const;

    QImage m_image;
    mutable QImage m_turned;
    mutable QBrush m_brush;
    mutable QIcon m_icon;
};
