#include "app/dialogs/schemelist.h"

#include "base/style.h"
#include "paint/surface/qtgraphics.h"

#include <QPainter>

namespace {

constexpr int CELL = 30, CELLS = 4, PIECE = 22;
constexpr QSize PATCH(CELL* CELLS, CELL);
constexpr int ID = Qt::UserRole; // not the row: the schemes aren't listed in the order of their ids

QIcon patchOf(XStyle const& scheme, double pixelRatio) {
    QPixmap picture(PATCH * pixelRatio);
    picture.setDevicePixelRatio(pixelRatio);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    MyQTGraphics qt(&painter);
    mylb::MyGraphics& surface = qt;
    for (auto const* const ground : {&scheme.background, &scheme.board}) // cells may be translucent
        surface.drawRectangle(0, 0, PATCH.width(), PATCH.height(), *ground);
    for (int i = 0; i < CELLS; ++i) {
        if (auto const* const tile = i % 2 ? scheme.darkTile : scheme.lightTile)
            surface.drawRectangle(i * CELL, 0, CELL, CELL, *tile);
        else
            surface.drawRectangle(i * CELL, 0, CELL, CELL, i % 2 ? scheme.oddcell : scheme.evencell);
    }
    constexpr int MARGIN = (CELL - PIECE) / 2;
    surface.drawEllipse(CELL + MARGIN, MARGIN, PIECE, PIECE, scheme.x);
    surface.drawEllipse(2 * CELL + MARGIN, MARGIN, PIECE, PIECE, scheme.o);
    painter.end();
    QIcon icon(picture);
    icon.addPixmap(picture, QIcon::Selected); // else the selection would tint it
    return icon;
}

} // namespace

SchemeList::SchemeList() {
    constexpr int GAP = 4;
    setObjectName("lstColorScheme");
    setIconSize(PATCH);
    for (XStyle const* const scheme : g_styles) {
        QString name = QString::fromStdWString(scheme->name);
        name[0] = name[0].toUpper();
        auto* const item = new QListWidgetItem(patchOf(*scheme, devicePixelRatioF()), name, this);
        item->setData(ID, scheme->id);
        item->setSizeHint({0, CELL + GAP});
    }
    setMinimumHeight(count() * (CELL + GAP) + 2 * frameWidth());
}

void SchemeList::load() {
    for (int row = 0; row < count(); ++row)
        if (item(row)->data(ID) == getStyleIndex()) setCurrentRow(row);
}

void SchemeList::apply() { selectStyle(currentItem()->data(ID).toInt()); }
