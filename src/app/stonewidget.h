// A side's piece in the look of the current game.
#pragma once
#include "core/codes.h"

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
