#include "core/files/guestgames.h"

#include "core/files/gamerecord.h"
#include "core/play/xbase.h"

#include <algorithm>

namespace nuvik {

GuestGames::GuestGames() {
    XBase& base = *XBase::me();
    XEngine& engine = base.m_engine;
    m_computerToMove = engine.m_busy || engine.m_computerToMove || base.m_computerFirst;
    engine.interrupt();
    m_moveNumber = engine.m_moveNumber;
    m_notify = std::exchange(engine.m_notify, false);
    m_handleEnd = std::exchange(engine.m_handleEnd, false);
    m_mode = base.m_mode;
    keep(*base.m_pGame, currentGame());
}

GuestGames::~GuestGames() {
    for (auto kept = m_kept.rbegin(); kept != m_kept.rend(); ++kept) restore(*kept);
    XBase& base = *XBase::me();
    base.setMode(m_mode);
    base.m_computerFirst = m_computerToMove;
    base.m_engine.m_notify = m_notify;
    base.m_engine.m_handleEnd = m_handleEnd;
}

void GuestGames::keep(BaseGame& game, GameInfo record) {
    m_kept.push_back({&game, std::move(record), {game.m_usedTime[0], game.m_usedTime[1]}, game.m_isEnded});
}

void GuestGames::restore(Kept const& kept) {
    BaseGame& game = *kept.game;
    if (&kept == &m_kept.front()) {
        show(game);
        setUp(kept.record);
        playMoves(kept.record, file_NATIVE);
        XEngine& engine = *XEngine::pMe;
        if (engine.m_moveNumber > m_moveNumber) engine.back(false, engine.m_moveNumber - m_moveNumber);
    } else {
        configure(game, kept.record);
        game.m_movesText = kept.record.m_moves;
        game.m_boardSetup = kept.record.m_board;
        game.m_gameSetup = kept.record.m_gameSetup;
    }
    game.setGameDate(kept.record.m_year, kept.record.m_month, kept.record.m_day);
    std::ranges::copy(kept.usedTime, game.m_usedTime);
    game.m_isEnded = kept.isEnded;
}

void GuestGames::show(BaseGame& game) {
    if (std::ranges::none_of(m_kept, [&](Kept const& kept) { return kept.game == &game; }))
        keep(game, storedGame(game));
    XBase& base = *XBase::me();
    base.m_pGame = &game;
    base.m_engine.setGame(&game);
}

} // namespace nuvik
