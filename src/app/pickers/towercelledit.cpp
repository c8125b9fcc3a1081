#include "app/pickers/towercelledit.h"

#include "app/widgets/stonewidget.h"
#include "core/board/board.h"
#include "core/play/env.h"

#include <QGridLayout>
#include <QGroupBox>
#include <QPushButton>

static constexpr int ICON_SIZE = 32;

TowerCellEdit::TowerCellEdit(QWidget* parent)
    : QDialog(parent) {
    setObjectName("TowerCellEdit");
    setWindowTitle(tr("Cell Editor"));
    auto* const layout = new QGridLayout(this);
    auto const button = [this](char const* name, QString const& text, QIcon const& icon, auto action) {
        auto* const result = new QPushButton(icon, text);
        result->setObjectName(name);
        result->setMinimumHeight(50);
        result->setIconSize({ICON_SIZE, ICON_SIZE});
        connect(result, &QPushButton::clicked, this, action);
        return result;
    };
    auto const side = [&](char const* name, QString const& title, QPushButton* man, QPushButton* king) {
        auto* const box = new QGroupBox(title);
        box->setObjectName(name);
        auto* const buttons = new QVBoxLayout(box);
        buttons->addWidget(man);
        buttons->addWidget(king);
        return box;
    };
    layout->addWidget(
        side("groupBox", tr("Add White"),
             button("cmdAddWhiteCheckers", tr("Checkers"), nuvik::pieceIcon(type_STONE, STONE_X, ICON_SIZE),
                    [this] { add(STONE_X, type_STONE); }),
             button("cmdAddWhiteKing", tr(" King"), nuvik::pieceIcon(type_KING, STONE_X, ICON_SIZE),
                    [this] { add(STONE_X, type_KING); })),
        0, 0, 1, 3);
    layout->addWidget(
        side("groupBox_2", tr("Add Black"),
             button("cmdAddBlackCheckers", tr("Checkers"), nuvik::pieceIcon(type_STONE, STONE_O, ICON_SIZE),
                    [this] { add(STONE_O, type_STONE); }),
             button("cmdAddBlackKing", tr("King"), nuvik::pieceIcon(type_KING, STONE_O, ICON_SIZE),
                    [this] { add(STONE_O, type_KING); })),
        0, 3, 1, 3);
    layout->addWidget(button("cmdClear", tr("Clear"), QIcon(":/images/clear.png"), [this] { clear(); }), 1, 0,
                      1, 2);
    layout->addWidget(
        button("cmdDelete", tr("Delete"), QIcon(":/images/delete.png"), [this] { removeBottom(); }), 1, 2, 1,
        2);
    layout->addWidget(button("cmdCancel", tr("Cancel"), QIcon(":/images/cancel.png"), [this] { close(); }), 1,
                      4, 1, 2);
    resize(400, 216);
}

// The editor stays open beside the board, and the game may have gone on.
bool TowerCellEdit::isEditing() {
    if (m_pCell && BaseBoard::pMe->m_setupState == setup_EDITING) return true;
    close();
    return false;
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
