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
    m_notify = std::exchange(engine.m_notify, false);
    m_handleEnd = std::exchange(engine.m_handleEnd, false);
    m_mode = base.m_mode;
    m_endText = engine.m_endText;
    m_endReason = engine.m_endReason;
    keep(*base.m_pGame, currentGame());
}

GuestGames::~GuestGames() {
    for (auto kept = m_kept.rbegin(); kept != m_kept.rend(); ++kept) restore(*kept);
    XBase& base = *XBase::me();
    base.setMode(m_mode);
    base.m_engine.m_endText = m_endText;
    base.m_engine.m_endReason = m_endReason;
    base.m_computerFirst = m_computerToMove;
    base.m_engine.m_notify = m_notify;
    base.m_engine.m_handleEnd = m_handleEnd;
}

void GuestGames::keep(BaseGame& game, GameInfo record) {
    m_kept.push_back({&game,
                      std::move(record),
                      {game.m_usedTime[0], game.m_usedTime[1]},
                      game.m_isEnded,
                      game.m_playerNames,
                      game.m_openingIndex,
                      game.m_pOpening});
}

void GuestGames::restore(Kept const& kept) {
    BaseGame& game = *kept.game;
    if (&kept == &m_kept.front()) {
        show(game);
        replay(kept.record, file_NATIVE);
        showMove(kept.record.m_shownMove);
        game.keepGame();
    } else {
        configure(game, kept.record);
        game.m_movesText = kept.record.m_moves;
        game.m_boardSetup = kept.record.m_board;
        game.m_gameSetup = kept.record.m_gameSetup;
        game.m_shownMove = kept.record.m_shownMove;
    }
    game.m_playerNames = kept.names;
    game.setGameDate(kept.record.m_year, kept.record.m_month, kept.record.m_day);
    std::ranges::copy(kept.usedTime, game.m_usedTime);
    game.m_isEnded = kept.isEnded;
    game.m_openingIndex = kept.openingIndex;
    game.m_pOpening = kept.opening;
}

void GuestGames::show(BaseGame& game) {
    if (std::ranges::none_of(m_kept, [&](Kept const& kept) { return kept.game == &game; }))
        keep(game, storedGame(game));
    XBase& base = *XBase::me();
    base.m_pGame = &game;
    base.m_engine.setGame(&game);
}

void GuestGames::tryVariant(int subCode) {
    XBase const& base = *XBase::me();
    GameInfo& own = m_kept.front().record;
    replay(own, file_NATIVE);
    bool const ends = base.m_pGame->m_isEnded;
    int const length = base.m_engine.m_historyLength;

    GameInfo changed = own;
    changed.m_subType = subCode;
    bool const replays = replay(changed, file_NATIVE) && base.m_engine.m_historyLength == length;
    if (replays && (ends || !base.m_pGame->m_isEnded)) own.m_subType = subCode;
}

} // namespace nuvik
