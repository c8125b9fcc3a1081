// The game on the board, once more, to play on beside it.
#pragma once
#include "core/diagram/sandbox.h"
#include "core/files/replay.h"
#include "core/play/xbase.h"

namespace chat {

struct Piece {
    STONE stone;
    STONE_TYPE type;

    bool operator==(Piece const&) const = default;
};
using Pieces = std::vector<Piece>; // by cell

Pieces piecesOf(BaseBoard const&);

class GameCopy {
public:
    GameCopy();

    XBase& base() { return m_sandbox.base(); }
    BaseGame& game() { return *m_sandbox.base().m_pGame; }
    BaseBoard& board() { return *m_sandbox.base().m_pBoard; }
    XEngine& engine() { return m_sandbox.base().m_engine; }

    Pieces pieces() { return piecesOf(board()); }
    std::wstring nameOf(int cell, Piece const&); // "pawn e5"

    // Some positions are more than their cells. They are read anew from them; false: no such position.
    bool readBoard(STONE sideToMove);

private:
    nuvik::GameInfo const m_record;
    Sandbox m_sandbox;
};

} // namespace chat
