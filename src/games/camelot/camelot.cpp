#include "games/camelot/camelot.h"

#include "base/random.h"
#include "base/text.h"
#include "core/play/endreason.h"
#include "core/search/beam.h"

#include <algorithm>

CamelotBase::CamelotBase(GameSettings const& settings, CamelotVersion const& version)
    : TravellingGame(settings)
    , m_version(version)
    , m_field(version, settings.rows, settings.cols)
    , m_weights(version.weights) {
    m_showsCaptures = true;
    namePages(version.pages);
    addWeight(L"Total pawns", m_weights.men);
    addWeight(L"Advance", m_weights.advance);
    addWeight(L"Best advance", m_weights.bestAdvance);
    addWeight(L"In castle", m_weights.inCastle);
}

void CamelotBase::onBegin(bool) {
    m_firstMove.reset();
    startFrom(CamelotPos(&m_field));
    for (STONE const side : {STONE_X, STONE_O})
        for (int const cell : m_field.castle[side]) m_pBoard->m_cells[cell].m_mark = side + 1;
}

wchar_t const* CamelotBase::setupFault(CamelotPos const& position, STONE) const {
    for (STONE const side : {STONE_X, STONE_O}) {
        if (position.pieces[side].empty()) return L"setup_no_piece";
        if (position.pieces[side].count() > MAX_CAMELOT_STONES) return L"setup_too_many";
        if (position.fillsCastle(side)) return L"setup_over";
    }
    return nullptr;
}

// ----- what the person is told

wchar_t const* CamelotBase::stuckText() const {
    STONE const side = m_pBoard->sideToMove();
    CELL const* const picked = m_pBoard->m_pSelectedFrom;
    if (position().jumper >= 0) return L"camelot_jump_on";
    if (picked && position().inEnemyCastle(side).has(picked->m_index)) return L"camelot_stays";
    CamelotPos::Set const mustLeave = position().inOwnCastle(side);
    if (!mustLeave.empty() && !(picked && mustLeave.has(picked->m_index))) return L"camelot_leave_castle";
    return position().mustCapture(side) ? L"must_take" : TravellingGame::stuckText();
}

wchar_t const* CamelotBase::refusalText(CELL const& from, CELL const& to) const {
    STONE const side = m_pBoard->sideToMove();
    if (!position().movers(side).has(from.m_index)) return stuckText();
    if (position().mustCapture(side)) return L"must_capture";
    return m_field.castle[side].has(to.m_index) ? L"camelot_own_castle" : nullptr;
}

std::wstring CamelotBase::whyEnded(MoveCode code, STONE mover) const {
    if (code == move_NULL) return mylb::getText(L"camelot_lone_piece");
    return position().fillsCastle(mover) ? L"" : nuvik::whyStuck(*this, otherSide(mover));
}

// ----- the search

std::vector<XMove> CamelotBase::firstMoves() const {
    std::vector<XMove> moves;
    for (std::wstring const& text : mylb::splitByWords(std::wstring(m_version.firstMoves), L" "))
        m_pBoard->fromString(text, notation_AN, moves.emplace_back());
    return moves;
}

void CamelotBase::beforeComputer() {
    m_firstMove.reset();
    if (XEngine::pMe->m_moveNumber > 0 || m_pBoard->m_setupState != setup_OFF) return;
    std::vector<XMove> const moves = firstMoves();
    m_firstMove = moves[mylb::getMyRandValue(int(moves.size()))];
}

int CamelotBase::getListMoves(GAMEMOVE* list, STONE side) {
    m_isCaptureDue = position().mustCapture(side);
    if (std::optional<XMove> const move = std::exchange(m_firstMove, {}); move && legalMove(side, *move))
        return admit(list, std::span(&*move, 1));
    return TravellingGame::getListMoves(list, side);
}

int CamelotBase::getMaxMovesForSearch(int level) const {
    constexpr int FEW = 2;
    auto const& pieces = position().pieces;
    bool const isFew = std::min(pieces[STONE_X].count(), pieces[STONE_O].count()) <= FEW;
    return nuvik::beamWidth(isFew ? m_version.beamOfFew : m_version.beam, level);
}
