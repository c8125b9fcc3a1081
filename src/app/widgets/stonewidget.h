// A side's piece in the look of the current game.
#pragma once
#include "core/board/codes.h"

#include <QIcon>
#include <QWidget>

class StoneWidget : public QWidget {
    Q_OBJECT

public:
    StoneWidget(STONE side, QWidget* parent);

protected:
    void paintEvent(QPaintEvent*) override;

private:
    STONE const m_side;
};

namespace nuvik {

QIcon pieceIcon(STONE_TYPE, STONE, int size); // also in that look

} // namespace nuvik
