#include "app/pickers/setuppicker.h"

#include "app/start/look.h"
#include "app/start/qtext.h"
#include "core/play/xbase.h"
#include "games/eastern/shogi.h"

#include <QGridLayout>
#include <QLabel>
#include <QPushButton>
#include <QRadioButton>

namespace {

constexpr QSize PICTURE_SIZE(45, 45);

SetupPicker::Table chessTable() {
    SetupPicker::Table table{QWidget::tr("Select"), {}, {}};
    for (STONE const side : {STONE_X, STONE_O}) {
        auto& pieces = table.rows.emplace_back().pieces;
        for (STONE_TYPE const type :
             {type_CHESS_KING, type_QUEEN, type_ROOK, type_BISHOP, type_KNIGHT, type_PAWN}) {
            pieces.push_back(MyChessSelectStone::piece(side, type));
            pieces.back().name += side == STONE_X ? "White" : "Black";
        }
    }
    return table;
}

// Each piece twice: with its sign, and as a figure.
SetupPicker::Table xiangqiTable() {
    struct Kind {
        STONE_TYPE type;
        char const *label, *name, *picture;
    };
    constexpr Kind KINDS[] = {{type_XQ_KING, "General", "King", "general"},
                              {type_XQ_ROOK, "Chariots", "Rook", "chariots"},
                              {type_XQ_CANNON, "Cannon", "Cannon", "cannon"},
                              {type_XQ_HORSE, "Horses", "Horse", "horse"},
                              {type_XQ_ELEPHANT, "Elephants", "Elephants", "minister"},
                              {type_XQ_ADVISOR, "Advisors", "Advisor", "advisor"},
                              {type_XQ_PAWN, " Pawn", "Pawn", "pawn"}};
    BaseGame const& game = *XBase::me()->getGame(game_XIANGQI);
    QStringList const sides{text(game.getStoneName(STONE_X)), text(game.getStoneName(STONE_O))};
    SetupPicker::Table table{QWidget::tr("Select"), sides, {}};
    for (Kind const& kind : KINDS) {
        table.rows.push_back({QWidget::tr(kind.label), {}});
        for (auto const& [side, colour] : {std::pair{STONE_X, QString("W")}, {STONE_O, "B"}})
            for (auto const& [suffix, set] : {std::pair{"", "china"}, {"a", "alfaerie"}})
                table.rows.back().pieces.push_back(
                    {side, kind.type, kind.name + colour + suffix, QWidget::tr(kind.label).trimmed(),
                     QString("xiangqi/xiangqi_%1_%2_%3").arg(kind.picture, colour.toLower(), set)});
    }
    return table;
}

// Each piece beside what it is promoted to.
SetupPicker::Table shogiTable() {
    struct Kind {
        STONE_TYPE type;
        char const *label, *promotedTip;
    };
    constexpr Kind KINDS[] = {{type_SHOGI_KING, "King", nullptr},
                              {type_GOLD, "Gold", nullptr},
                              {type_SILVER, "Silver", "Silver Promoted"},
                              {type_SHOGI_KNIGHT, "Knight", "Knight Promoted"},
                              {type_SHOGI_ROOK, "Rook", "Rook Promoted - dragon king"},
                              {type_SHOGI_BISHOP, "Bishop", "Bishop Promoted - dragon horse"},
                              {type_LANCE, "Lance", "Lance Promoted"},
                              {type_SHOGI_PAWN, "Pawn", "Pawn Promoted - tokin"}};
    SetupPicker::Table table{QWidget::tr("Set stone"), {QWidget::tr("Gote"), QWidget::tr("Sente")}, {}};
    for (Kind const& kind : KINDS) {
        table.rows.push_back({QWidget::tr(kind.label), {}});
        auto& pieces = table.rows.back().pieces;
        xshogi::Piece const& piece = xshogi::piece(kind.type);
        QString const letter = QChar(piece.letters[0]);
        for (auto const& [side, mark] : {std::pair{STONE_O, QString("G")}, {STONE_X, "S"}}) {
            QString const folder = "shogi/50/original/" + mark.toLower();
            pieces.push_back(
                {side, kind.type, mark + letter, QWidget::tr(kind.label), folder + letter.toLower()});
            pieces.emplace_back();
            if (kind.promotedTip)
                pieces.back() = {side, piece.promoted, mark + letter + 'P', QWidget::tr(kind.promotedTip),
                                 folder + 'p' + letter.toLower()};
        }
    }
    return table;
}

Shogi& shogi() { return static_cast<Shogi&>(*XBase::me()->getGame(game_SHOGI)); }

} // namespace

SetupPicker::SetupPicker(QWidget* parent, Table const& table)
    : QDialog(parent)
    , m_pButtonRow(new QHBoxLayout) {
    setWindowTitle(table.title);
    auto* const layout = new QVBoxLayout(this);
    auto* const grid = new QGridLayout;
    layout->setSizeConstraint(QLayout::SetFixedSize);
    layout->addLayout(grid);
    layout->addLayout(m_pButtonRow);
    addPieces(*grid, table);

    auto const addButton = [this](char const* text, char const* picture, auto slot) {
        auto* const button = new QPushButton(nuvik::icon(picture), tr(text));
        button->setObjectName(QString("cmd") + text);
        connect(button, &QPushButton::clicked, this, slot);
        m_pButtonRow->addWidget(button);
    };
    addButton("Clear", "clear", &SetupPicker::clear);
    addButton("Cancel", "cancel", &QDialog::reject);
}

QPushButton* SetupPicker::pieceButton(Piece const& piece) {
    auto* const button = new QPushButton;
    button->setObjectName("cmd" + piece.name);
    button->setIcon(nuvik::icon(piece.picture));
    button->setIconSize(PICTURE_SIZE);
    button->setToolTip(piece.tip);
    return button;
}

// The first row is for the headings, the first column for the labels.
void SetupPicker::addPieces(QGridLayout& grid, Table const& table) {
    for (int i = 0; i < table.headings.size(); ++i) {
        int const span = int(table.rows.front().pieces.size()) / table.headings.size();
        grid.addWidget(new QLabel(table.headings[i]), 0, 1 + i * span, 1, span, Qt::AlignCenter);
    }
    int row = 0;
    for (auto const& [label, pieces] : table.rows) {
        ++row;
        if (!label.isEmpty()) grid.addWidget(new QLabel(label), row, 0);
        int column = 0;
        for (Piece const& piece : pieces) {
            ++column;
            if (piece.name.isEmpty()) continue;
            QPushButton* const button = pieceButton(piece);
            connect(button, &QPushButton::clicked, this, [this, piece] { select(piece.side, piece.type); });
            grid.addWidget(button, row, column);
            m_pieceButtons.emplace_back(button, piece.type);
        }
    }
}

void SetupPicker::pickFor(CELL* cell) {
    m_pCell = cell;
    show();
}

void SetupPicker::onMove() {
    if (BaseBoard::pMe->m_setupState != setup_EDITING) reject();
}

void SetupPicker::select(STONE stone, STONE_TYPE type) {
    m_pCell->m_stone = stone;
    m_pCell->m_type = type;
    finish();
}

void SetupPicker::clear() { SetupPicker::select(STONE_FREE, m_pCell->m_type); }

void SetupPicker::finish() {
    BaseBoard::pMe->refresh();
    if (MyEnv::pMe) MyEnv::pMe->repaint();
    accept();
}

// ----- the games

MyChessSelectStone::MyChessSelectStone(QWidget* parent)
    : SetupPicker(parent, chessTable()) {
    setModal(true);
}

SetupPicker::Piece MyChessSelectStone::piece(STONE side, STONE_TYPE type) {
    constexpr char const* NAMES[] = {"Pawn", "Bishop", "Knight", "Rook", "Queen", "King"};
    char const* const name = NAMES[type - type_PAWN];
    return {side, type, name, tr(name),
            (side == STONE_X ? "chess/45/w_" : "chess/45/b_") + QString(name).toLower()};
}

MyXiangqiSelectStone::MyXiangqiSelectStone(QWidget* parent)
    : SetupPicker(parent, xiangqiTable()) {
    setModal(true);
}

MyShogiSelectStone::MyShogiSelectStone(QWidget* parent)
    : SetupPicker(parent, shogiTable())
    , m_pOnBoard(new QRadioButton(tr("On board")))
    , m_pInHand(new QRadioButton(tr("In hand"))) {
    m_pOnBoard->setObjectName("rdBoard");
    m_pOnBoard->setToolTip(tr("Set piece to board"));
    m_pInHand->setObjectName("rdHand");
    auto* const places = new QVBoxLayout;
    places->addWidget(m_pOnBoard);
    places->addWidget(m_pInHand);
    m_pButtonRow->insertLayout(0, places);
    connect(m_pInHand, &QRadioButton::toggled, this, &MyShogiSelectStone::setHandBoard);
}

void MyShogiSelectStone::pickFor(CELL* cell) {
    m_pOnBoard->setEnabled(cell);
    (cell ? m_pOnBoard : m_pInHand)->setChecked(true);
    SetupPicker::pickFor(cell);
}

void MyShogiSelectStone::pickForHand(STONE side, STONE_TYPE type) {
    m_handSide = side;
    m_handType = type;
    pickFor(nullptr);
}

void MyShogiSelectStone::setHandBoard(bool inHand) {
    for (auto const& [button, type] : m_pieceButtons) button->setEnabled(!inHand || xshogi::isHandKind(type));
}

void MyShogiSelectStone::select(STONE side, STONE_TYPE type) {
    if (m_pOnBoard->isChecked()) return SetupPicker::select(side, type);
    shogi().addParatroup(side, type);
    finish();
}

void MyShogiSelectStone::clear() {
    if (m_pCell) return SetupPicker::clear();
    shogi().useParatroup(m_handSide, m_handType);
    finish();
}
