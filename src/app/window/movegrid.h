// The moves of the game as a table: a row for a move of the first player and the answer of the second.
// A puzzle has one column.
#pragma once
#include "core/board/move.h"

#include <QAbstractTableModel>
#include <vector>

class XBase;

// Where each move stands and what is written there. Two moves of one player in a row leave a cell of the
// other empty.
class XMoveGrid {
public:
    struct Cell {
        int row = 0, col = 0;
    };

    void refresh(XBase const&);
    bool isUpToDate(XBase const&) const;

    bool isPuzzle() const { return m_style.isPuzzle; }
    int getMoves() const { return int(m_entries.size()); }
    int getMoveRows() const { return int(m_rows.size()); }
    int getMoveNo(int row, int col) const; // the move's index in the history, -1: an empty cell
    Cell getRowColForMove(int move) const { return m_entries[move].cell; }
    std::wstring text(int move) const;
    std::wstring const& moveAlone(int move) const { return m_entries[move].text; }
    double duration(int move) const { return m_entries[move].duration; }

private:
    struct Entry {
        int from, to;
        STONE_TYPE typeFrom, typeTo;
        STONE side;
        double duration;
        std::wstring comment;
        Cell cell;
        std::wstring text; // of the move alone: the time is switched also while the computer thinks
    };
    struct Style {
        int gameCode;
        MoveNotation notation;
        bool isPuzzle;

        bool operator==(Style const&) const = default;
    };
    static Style styleOf(XBase const&);
    int countSame(XBase const&) const; // moves whose texts can stay
    void place(Entry&);

    std::vector<Entry> m_entries;
    std::vector<std::array<int, 2>> m_rows; // the moves in them
    Style m_style{game_NONE, notation_NONE, false};
    bool m_showTime = false;
};

class MoveModel : public QAbstractTableModel {
    Q_OBJECT

public:
    using QAbstractTableModel::QAbstractTableModel;

    bool refresh(XBase const&);                                       // false: nothing has changed
    QModelIndex indexOf(int move) const;                              // invalid: there is no such move
    QModelIndex current() const { return indexOf(m_moveNumber - 1); } // the last move played
    int getMoveNo(QModelIndex const&) const;
    XMoveGrid const& grid() const { return m_grid; }

    int rowCount(QModelIndex const& parent = {}) const override;
    int columnCount(QModelIndex const& parent = {}) const override;
    QVariant data(QModelIndex const&, int role) const override;
    QVariant headerData(int section, Qt::Orientation, int role) const override;

private:
    XMoveGrid m_grid;
    int m_moveNumber = 0;
};
