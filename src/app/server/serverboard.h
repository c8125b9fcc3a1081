// Shows the server's game on the main board. The server is right: each of its board lines is held against the
// board, which is brought to that position by the smallest step.
#pragma once
#include "app/server/boardloan.h"
#include "core/files/gamepos.h"
#include "core/play/netclient.h"
#include "games/chess/chessboard.h"
#include "online/table.h"

class ServerBoard : public QObject, public MyNetClient {
public:
    ServerBoard(XBase&, online::Table&);

    bool isOwnTurn() const override;
    void doMove(XMoveH const&) override;
    int getMoveNumber() const override { return game().board->moveNumber; }
    std::wstring getPlayersName(STONE) const override;
    bool mayLeave() const override { return !m_table.isPlaying(); }
    void leave() override;

private:
    online::ServerGame const& game() const { return *m_table.game(); }

    void begin();
    void seatPlayers();
    void follow();
    void playEarlierMoves();
    bool takeBackTo(ChessBoard const&, int halfMoves);
    bool playTo(ChessBoard const&);
    void setUp(ChessBoard const&, int halfMoves);
    void showClocks();
    void end();
    void archive();

    XBase& m_base;
    online::Table& m_table;
    std::optional<BoardLoan> m_loan;
    std::vector<ChessBoard> m_positions; // from the first one shown to the one on the board
    int m_firstHalfMove = 0;             // the server's count for the first of them
    STONE m_side = STONE_FREE;           // the person's, as the board stands
    XPuzzle m_puzzle;                    // the moves that the robot has let stand
};
