#include "core/play/endreason.h"

#include "base/messages.h"
#include "base/text.h"
#include "core/game/sidenames.h"
#include "core/play/engine.h"

#include <algorithm>
#include <vector>

static std::wstring textAbout(BaseGame const& game, STONE side, wchar_t const* key) {
    return mylb::fillParts(mylb::getText(key), {nuvik::nameInTexts(game, side)});
}

std::wstring nuvik::whyStuck(BaseGame const& game, STONE side) {
    bool const hasPiece = std::ranges::count(game.m_pBoard->cells(), side, &CELL::m_stone) > 0;
    return textAbout(game, side, hasPiece ? L"end_no_move" : L"end_no_piece");
}

std::wstring nuvik::whyEnded(XEngine const& engine) {
    BaseGame* const game = engine.m_pGame;
    if (!engine.m_endReason.empty() || !game || !game->m_isEnded) return engine.m_endReason;
    STONE const winner = engine.m_winnerSide, loser = otherSide(winner);
    if (!isSide(winner)) return mylb::getText(game->m_keyName + L"_drawn");
    if (game->m_isPuzzle) // whichever side the last move is counted for
        return mylb::getText(game->m_keyName + (engine.m_lastResult == move_WIN ? L"_won" : L"_lost"));
    if (engine.m_resigned) return textAbout(*game, loser, L"end_resigned");
    std::wstring const usual = mylb::getText(game->m_keyName + L"_won");
    if (!usual.empty())
        return mylb::fillParts(usual, {nameInTexts(*game, winner), nameInTexts(*game, loser)});

    std::vector<XMove> moves(MAX_MOVES);
    auto const isStuck = [&](STONE side) { return game->legalMoves(moves.data(), side) == 0; };
    if (isStuck(winner) != isStuck(loser)) return whyStuck(*game, isStuck(loser) ? loser : winner);
    return textAbout(*game, winner, L"end_won");
}
