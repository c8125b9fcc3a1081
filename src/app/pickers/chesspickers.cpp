#include "app/pickers/chesspickers.h"

#include "core/play/xbase.h"

#include <QGridLayout>
#include <QPushButton>

#include <algorithm>

namespace {

struct Piece {
    STONE_TYPE type;
    char const* name;
};
constexpr Piece PIECES[] = {{type_CHESS_KING, "King"}, {type_QUEEN, "Queen"},   {type_ROOK, "Rook"},
                            {type_BISHOP, "Bishop"},   {type_KNIGHT, "Knight"}, {type_PAWN, "Pawn"}};

QPushButton* pieceButton(STONE side, Piece const& piece) {
    bool const white = side == STONE_X;
    auto* const button = new QPushButton;
    button->setIcon(QIcon(
        QString(":/images/chess/45/%1_%2.png").arg(white ? 'w' : 'b').arg(QString(piece.name).toLower())));
    button->setIconSize({45, 45});
    button->setToolTip(QWidget::tr(piece.name));
    return button;
}

} // namespace

ChessSelectForm::ChessSelectForm(QWidget* window, XBase& base)
    : QWidget(window)
    , m_base(base)
    , m_pFrom(base.m_pBoard->m_pSelectedFrom)
    , m_pTo(base.m_pBoard->m_pSelectedTo)
    , m_moveNumber(base.m_engine.m_moveNumber)
    , m_mode(base.m_mode) {
    setAttribute(Qt::WA_DeleteOnClose);
    setAutoFillBackground(true);
    auto* const layout = new QHBoxLayout(this);
    layout->setContentsMargins(4, 4, 4, 4);
    layout->setSpacing(2);
    for (Piece const& piece : PIECES) {
        if (piece.type == type_CHESS_KING || piece.type == type_PAWN) continue;
        QPushButton* const button = pieceButton(base.m_engine.m_sideToMove, piece);
        button->setObjectName(QString("cmd") + piece.name);
        connect(button, &QPushButton::clicked, this, [this, type = piece.type] { choose(type); });
        layout->addWidget(button);
    }
    adjustSize();
}

void ChessSelectForm::moveInside(QRect const& area, QPoint corner) {
    move(std::max(area.left(), std::min(corner.x(), area.right() - width())),
         std::max(area.top(), std::min(corner.y(), area.bottom() - height())));
}

void ChessSelectForm::closeIfOutdated() {
    if (m_base.m_mode == m_mode && m_base.m_engine.m_moveNumber == m_moveNumber) return;
    if (m_base.m_mode == mode_PICK_PIECE) m_base.setMode(mode_PLAY);
    close();
}

void ChessSelectForm::choose(STONE_TYPE type) {
    closeIfOutdated();
    if (isHidden()) return;
    m_base.m_pBoard->m_pSelectedFrom = m_pFrom;
    m_base.m_pBoard->m_pSelectedTo = m_pTo;
    m_base.turnSelectModeOff(m_base.m_engine.m_sideToMove, type);
    close();
}

MyChessSelectStone::MyChessSelectStone(QWidget* parent)
    : QDialog(parent) {
    setWindowTitle(tr("Select"));
    setModal(true);
    auto* const layout = new QGridLayout(this);
    for (STONE const side : {STONE_X, STONE_O})
        for (int column = 0; column < int(std::size(PIECES)); ++column) {
            Piece const& piece = PIECES[column];
            QPushButton* const button = pieceButton(side, piece);
            button->setObjectName(QString("cmd%1%2").arg(piece.name, side == STONE_X ? "White" : "Black"));
            connect(button, &QPushButton::clicked, this,
                    [this, side, type = piece.type] { select(side, type); });
            layout->addWidget(button, side, column);
        }
    auto* const clear = new QPushButton(QIcon(":/images/clear.png"), tr("Clear"));
    auto* const cancel = new QPushButton(QIcon(":/images/cancel.png"), tr("Cancel"));
    clear->setObjectName("cmdClear");
    cancel->setObjectName("cmdCancel");
    connect(clear, &QPushButton::clicked, this, [this] { select(STONE_FREE, m_pCell->m_type); });
    connect(cancel, &QPushButton::clicked, this, &QDialog::reject);
    layout->addWidget(clear, 2, 0, 1, 3);
    layout->addWidget(cancel, 2, 3, 1, 3);
}

void MyChessSelectStone::select(STONE stone, STONE_TYPE type) {
    m_pCell->m_stone = stone;
    m_pCell->m_type = type;
    BaseBoard::pMe->refresh();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    accept();
}
