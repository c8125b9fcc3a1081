#include "app/pickers/towercelledit.h"

#include "app/start/look.h"
#include "app/start/qtext.h"
#include "app/widgets/stonewidget.h"
#include "core/board/board.h"
#include "core/play/env.h"
#include "core/play/xbase.h"

#include <QBoxLayout>
#include <QGroupBox>
#include <QPushButton>

static constexpr int ICON_SIZE = 32, BUTTON_HEIGHT = 50;

TowerCellEdit::TowerCellEdit(QWidget* parent)
    : QDialog(parent) {
    setWindowTitle(tr("Cell Editor"));
    auto* const sides = new QHBoxLayout;
    for (STONE const side : {STONE_X, STONE_O}) sides->addWidget(createSide(side));

    auto* const others = new QHBoxLayout;
    others->addWidget(createButton("Clear", tr("Clear"), nuvik::icon("clear"), [this] { clear(); }));
    others->addWidget(
        createButton("Delete", tr("Delete"), nuvik::icon("delete"), [this] { removeBottom(); }));
    others->addWidget(createButton("Cancel", tr("Cancel"), nuvik::icon("cancel"), [this] { close(); }));

    auto* const layout = new QVBoxLayout(this);
    layout->addLayout(sides);
    layout->addLayout(others);
    resize(400, 216);
}

QGroupBox* TowerCellEdit::createSide(STONE side) {
    bool const isWhite = side == STONE_X;
    auto* const box = new QGroupBox(tr("Add %1").arg(text(XBase::me()->m_pGame->getStoneName(side))));
    auto* const buttons = new QVBoxLayout(box);
    auto const offer = [&](STONE_TYPE type, QString const& name, QString const& text) {
        buttons->addWidget(createButton((isWhite ? "AddWhite" : "AddBlack") + name, text,
                                        nuvik::pieceIcon(type, side, ICON_SIZE),
                                        [=, this] { add(side, type); }));
    };
    offer(type_STONE, "Checkers", tr("Checkers"));
    offer(type_KING, "King", isWhite ? tr(" King") : tr("King"));
    return box;
}

QPushButton* TowerCellEdit::createButton(QString const& name, QString const& text, QIcon const& icon,
                                         std::function<void()> onClick) {
    auto* const button = new QPushButton(icon, text);
    button->setObjectName("cmd" + name);
    button->setMinimumHeight(BUTTON_HEIGHT);
    button->setIconSize({ICON_SIZE, ICON_SIZE});
    connect(button, &QPushButton::clicked, this, std::move(onClick));
    return button;
}

// The editor stays open beside the board, and the game may have gone on.
bool TowerCellEdit::isEditing() const { return m_pCell && BaseBoard::pMe->m_setupState == setup_EDITING; }

void TowerCellEdit::onMove() {
    if (!isEditing()) close();
}

static void showChange() {
    BaseBoard::pMe->refresh();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
}

void TowerCellEdit::add(STONE stone, STONE_TYPE type) {
    if (!isEditing()) return;
    CELL& cell = *m_pCell;
    if (cell.isFree()) {
        cell.m_stone = stone;
        cell.m_type = type;
        cell.m_towerBelow = cell.m_towerColours = cell.m_towerKings = 0;
    } else if (cell.m_towerBelow + 1 < MAX_TOWER) {
        cell.m_towerColours = cell.m_towerColours << 1 | (stone == STONE_O);
        cell.m_towerKings = cell.m_towerKings << 1 | (type == type_KING);
        ++cell.m_towerBelow;
    }
    int const top = 1 << cell.m_towerBelow;
    cell.m_towerColours = (cell.m_towerColours & ~top) | (cell.m_stone == STONE_O ? top : 0);
    cell.m_towerKings = (cell.m_towerKings & ~top) | (cell.m_type == type_KING ? top : 0);
    showChange();
}

void TowerCellEdit::removeBottom() {
    if (!isEditing()) return;
    CELL& cell = *m_pCell;
    if (!cell.m_towerBelow) return clear();
    --cell.m_towerBelow;
    cell.m_towerColours >>= 1;
    cell.m_towerKings >>= 1;
    showChange();
}

void TowerCellEdit::clear() {
    if (!isEditing()) return;
    m_pCell->m_stone = STONE_FREE;
    m_pCell->m_type = type_STONE;
    m_pCell->m_towerBelow = m_pCell->m_towerColours = m_pCell->m_towerKings = 0;
    showChange();
}
