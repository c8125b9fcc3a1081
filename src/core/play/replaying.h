// Inside the core: moves that are played again, not by the players.
#pragma once

#include "core/play/engine.h"

// As long as it lives no computer answers, and nobody hears of the moves unless that is wanted.
class Replaying {
public:
    explicit Replaying(XEngine& engine, bool notify)
        : m_engine(engine)
        , m_notify(engine.m_notify)
        , m_kinds{kind(0), kind(1)} {
        engine.m_notify = notify && m_notify;
        kind(0) = kind(1) = player_MAN;
    }
    ~Replaying() {
        kind(0) = m_kinds[0];
        kind(1) = m_kinds[1];
        m_engine.m_notify = m_notify;
    }

private:
    GAME_PLAYER& kind(int side) { return m_engine.m_pBoard->m_players[side].kind; }

    XEngine& m_engine;
    bool m_notify;
    GAME_PLAYER m_kinds[2];
};
