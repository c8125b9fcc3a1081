// Any piece for a cell of a position that is being set up: one window, which each game fills from a table.
#pragma once
#include "app/widgets/windows.h"
#include "core/board/codes.h"

#include <QDialog>
#include <vector>

class CELL;
class QGridLayout;
class QHBoxLayout;
class QPushButton;
class QRadioButton;

class SetupPicker : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    struct Piece {
        STONE side;
        STONE_TYPE type;
        QString name, tip, picture; // the name is the button's, without "cmd"
    };
    struct Row {
        QString label;
        std::vector<Piece> pieces; // one without a name leaves a gap
    };
    struct Table {
        QString title;
        QStringList headings; // share the columns
        std::vector<Row> rows;
    };

    static QPushButton* pieceButton(Piece const&);

    virtual void pickFor(CELL*);
    void onMove() override; // closes when the set-up is over

protected:
    SetupPicker(QWidget* parent, Table const&);

    virtual void select(STONE, STONE_TYPE);
    virtual void clear();
    void finish();

    CELL* m_pCell = nullptr;
    QHBoxLayout* const m_pButtonRow;
    std::vector<std::pair<QPushButton*, STONE_TYPE>> m_pieceButtons;

private:
    void addPieces(QGridLayout&, Table const&);
};

class MyChessSelectStone : public SetupPicker {
    Q_OBJECT

public:
    explicit MyChessSelectStone(QWidget* parent);

    static Piece piece(STONE, STONE_TYPE); // named without its side
};

class MyXiangqiSelectStone : public SetupPicker {
    Q_OBJECT

public:
    explicit MyXiangqiSelectStone(QWidget* parent);
};

// Also adds pieces to a hand, and takes them out of it.
class MyShogiSelectStone : public SetupPicker {
    Q_OBJECT

public:
    explicit MyShogiSelectStone(QWidget* parent);

    void pickFor(CELL*) override;
    void pickForHand(STONE, STONE_TYPE); // "Clear" takes this piece away

private:
    void select(STONE, STONE_TYPE) override;
    void clear() override;
    void setHandBoard(bool inHand);

    QRadioButton *const m_pOnBoard, *const m_pInHand;
    STONE m_handSide = STONE_X;
    STONE_TYPE m_handType = type_SHOGI_PAWN;
};
