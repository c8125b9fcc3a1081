// The board, lent to a chess server's game for as long as this lives. Then all that the person had is back.
#pragma once
#include "core/board/board.h"
#include "core/files/gameaside.h"

class MyNetClient;
class XBase;

class BoardLoan {
public:
    BoardLoan(XBase&, MyNetClient&); // with chess and two people on it
    ~BoardLoan();
    BoardLoan(BoardLoan const&) = delete;
    BoardLoan& operator=(BoardLoan const&) = delete;

private:
    void show(BaseGame&);

    XBase& m_base;
    std::array<BoardPlayer, 2> m_players;
    bool const m_rowsFromTop;
    std::wstring m_halfSetUp; // a position that the person was setting up
    nuvik::GameAside m_own, m_chess;
    GAME_MODE m_mode;
};
