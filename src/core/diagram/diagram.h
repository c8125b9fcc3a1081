// The small boards of rule pages and help pages. A diagram is set up in the real game, in a sandbox, and the
// game checks what it claims, so that it can't be out of date.
//
//   (board)The start.(/board)
//   (board x=Ke1 Rh1, o=Ke8, pick=h1)Where the rook may go.(/board)
//   (board play=e2-e4 a7-a6 e4-e5 d7-d5, move=e5-d6, view=a4-h8)En passant.(/board)
//
// The caption is plain text. Diagrams that follow each other stand side by side. Attributes are parted by
// commas, the entries of a list by blanks. Cells and moves are written as in the game's saved moves, or as
// "e4" and "e2-e4". The steps of one turn are joined by "/": "d1-d7/g7"; a capture may be "c3xe5xg7".
//
// The board; all may be left out:
//   game=Gomoku     its name in the menu, or its key; else the game whose page it is
//   size=9x9        rows and columns, as the game's menu has them
//   variant=3       the sub-code. A bare (board) has the size and variant that the person has chosen, any
//                   other those that the game has by default.
//   setup=...       the game's m_gameSetup: a puzzle's start, pieces in hand. ";" stands for a comma.
// The position; without any, the start:
//   x=Ke1 e2, o=Ke8, blocked=d4     the pieces of the first and the second side, and walls or arrows. A
//                   capital names the kind as the board text does; K is also the king of draughts.
//   rows=.xo/3/#x1  all cells in the letters of the board text, the rows as they are seen, from the top;
//                   a number is so many free cells
//   fen=...         as the game reads it
//   turn=o          the side to move
//   sketch=yes      the pieces are only drawn: for what the game can't set up, such as a board without
//                   kings or the end of a game. Nothing can be played or picked on it.
//   play=e2-e4 ...  moves made from there; the last one shows as the last move
// What is shown on it, and checked by the game:
//   pick=g1         that piece is picked, with its targets; pick=all: the cells where a stone may be placed
//   move=g1-f3 ...  arrows for moves that are legal now; a ring for a stone to be placed
//   wins=h5-f7      the same, for a move that wins the game
//   refused=e1-g1   red and crossed out, for steps that are not legal
// And unchecked:
//   arrows=h1-f1    more arrows
//   marks=f7 g8     rings
//   labels=e4:1 d5:A    short texts
//   view=a1-e5      only the part between these two corners
//
// tests/paint/rulepages.cpp checks every diagram of every game; bench/paint/pages.cpp makes pictures of a
// game's pages.
#pragma once

#include "base/markup.h"
#include "core/diagram/sandbox.h"

#include <optional>
#include <string>
#include <vector>

class BaseBoard;

namespace nuvik {
BaseGame* findGameByNameOrKey(std::wstring const&); // null: there is none
}

// While it lives, its position is on the current board of this thread: see Sandbox.
class Diagram {
public:
    struct Arrow {
        int from, to; // from -1: a stone is placed
        bool isRefused = false;
    };
    struct Label {
        int cell;
        std::wstring text;
    };

    Diagram(mylb::MyTextCommand const& tag, BaseGame const* gameOfPage);

    BaseBoard& board();

    std::wstring m_fault; // what is wrong with it. Empty: nothing, and it can be painted.
    std::vector<Arrow> m_arrows;
    std::vector<int> m_marks;
    std::vector<Label> m_labels;
    std::vector<int> m_view; // two corners, or none
    bool m_showsTargets = false;

private:
    using Words = std::vector<std::wstring>;

    void begin(BaseGame const& model);
    void setUp();
    void placePieces(Words const&, STONE);
    void placeRows(std::wstring const&);
    void showMoves(Words const&, bool mustWin);
    void showRefused();
    void showRemarks();
    void pick(std::wstring const&);
    bool play(std::wstring const& turn);

    Words list(wchar_t const* attribute) const;
    int cell(std::wstring const& name);
    Arrow arrow(std::wstring const& text);
    void fail(std::wstring const& reason);

    mylb::MyTextCommand const m_tag;
    std::optional<Sandbox> m_sandbox;
};
