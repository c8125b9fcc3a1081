// While a game of a chess server is on the board, the server's client alone changes it. The person may move
// on their turn, and nothing else: our own rules end no game, and no computer moves or advises.
#pragma once
#include "core/board/current.h"
#include "core/board/move.h"

#include <string>

class MyNetClient {
public:
    // Null: the board is the person's, or a sandbox's.
    static inline Current<MyNetClient*> m_pNetClient{nullptr};

    virtual ~MyNetClient() = default;

    virtual bool isOwnTurn() const = 0;
    virtual void doMove(XMoveH const&) = 0; // the person has made it, and it is to be sent
    virtual int getMoveNumber() const = 0;
    virtual std::wstring getPlayersName(STONE) const = 0; // with the rating
    virtual bool mayLeave() const = 0;                    // without losing a game
    virtual void leave() = 0;                             // if it may; the person's game is back

    bool m_isActing = false; // the client itself is changing the game
};

namespace nuvik {

inline bool isOnServer() { return MyNetClient::m_pNetClient != nullptr; }

// The gate's answer to whatever would change the game. True: it must not, and the person has been told why.
bool refusedOnServer();
std::wstring serverRefusal();

} // namespace nuvik
