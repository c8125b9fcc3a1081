#include "app/pickers/promotion.h"

#include "app/pickers/setuppicker.h"
#include "app/start/look.h"
#include "core/notation/shogipieces.h"
#include "core/play/xbase.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>

#include <algorithm>

PromotionQuestion::PromotionQuestion(QWidget* window, XBase& base)
    : QWidget(window)
    , m_base(base)
    , m_pFrom(base.m_pBoard->m_pSelectedFrom)
    , m_pTo(base.m_pBoard->m_pSelectedTo)
    , m_moveNumber(base.m_engine.m_moveNumber)
    , m_mode(base.m_mode) {
    setAttribute(Qt::WA_DeleteOnClose);
    setAutoFillBackground(true);
}

void PromotionQuestion::moveInside(QRect const& area, QPoint corner) {
    move(std::max(area.left(), std::min(corner.x(), area.right() - width())),
         std::max(area.top(), std::min(corner.y(), area.bottom() - height())));
}

void PromotionQuestion::closeIfOutdated() {
    XEngine const& engine = m_base.m_engine;
    if (engine.m_busy || m_base.m_mode != m_mode || engine.m_moveNumber != m_moveNumber) withdraw();
}

void PromotionQuestion::withdraw() {
    if (m_base.m_mode == mode_PICK_PIECE) m_base.setMode(mode_PLAY);
    close();
}

void PromotionQuestion::keyPressEvent(QKeyEvent* event) {
    event->key() == Qt::Key_Escape ? withdraw() : QWidget::keyPressEvent(event);
}

void PromotionQuestion::choose(STONE_TYPE type) {
    closeIfOutdated();
    if (isHidden()) return;
    m_base.m_pBoard->m_pSelectedFrom = m_pFrom;
    m_base.m_pBoard->m_pSelectedTo = m_pTo;
    m_base.turnSelectModeOff(m_base.m_engine.m_sideToMove, type);
    close();
}

ChessSelectForm::ChessSelectForm(QWidget* window, XBase& base)
    : PromotionQuestion(window, base) {
    auto* const layout = new QHBoxLayout(this);
    layout->setContentsMargins(4, 4, 4, 4);
    layout->setSpacing(2);
    for (STONE_TYPE const type : {type_QUEEN, type_ROOK, type_BISHOP, type_KNIGHT}) {
        QPushButton* const button =
            SetupPicker::pieceButton(MyChessSelectStone::piece(base.m_engine.m_sideToMove, type));
        connect(button, &QPushButton::clicked, this, [this, type] { choose(type); });
        layout->addWidget(button);
    }
    adjustSize();
}

PromoteAsk::PromoteAsk(QWidget* window, XBase& base)
    : PromotionQuestion(window, base) {
    setWindowTitle(tr("Promote"));
    auto* const layout = new QGridLayout(this);
    layout->addWidget(new QLabel(tr("Promote ?")), 0, 0, 1, 2, Qt::AlignCenter);
    int column = 0;
    auto const answer = [&](char const* name, QString const& text, char const* picture, STONE_TYPE type) {
        auto* const button = new QPushButton(nuvik::icon(picture), text);
        button->setObjectName(name);
        button->setAutoDefault(true);
        connect(button, &QPushButton::clicked, this, [this, type] { choose(type); });
        layout->addWidget(button, 1, column++);
        return button;
    };
    setFocusProxy(answer("cmdOK", tr("OK"), "yes", xshogi::piece(m_pFrom->m_type).promoted));
    answer("cmdCancel", tr("No"), "cancel", m_pFrom->m_type);
    adjustSize();
}
