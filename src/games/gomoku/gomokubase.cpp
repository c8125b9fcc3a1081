#include "games/gomoku/gomokubase.h"

#include "base/messages.h"
#include "base/text.h"

using namespace gomoku;

namespace {

// A smaller board is searched deeper.
int depthOffset(int size) { return size <= 11 ? 5 : size <= 13 ? 4 : size <= 15 ? 3 : 2; }

std::vector<int> beam(int size) {
    if (size < 15) return {25, 20, 20, 15, 12, 10, 8, 8, 6, 6, 4, 4, 4, 4, 2, 2, 2, 2, 2, 2, 2, 2, 4};
    if (size < 19) return {21, 16, 13, 10, 9, 8, 8, 7, 6, 5, 5, 4, 4, 4, 3, 3, 3, 3, 3, 3, 3, 3, 4};
    return {20, 15, 12, 8, 6, 6, 6, 6, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 2, 4};
}

// Threats go first in the beam. Beyond the horizon they would follow each other without end, and the side to
// move couldn't decline them: there only captures are followed, for a move of each side.
bool isActive(XEngine const& engine, Threats const& threats, CELL const& cell) {
    constexpr int DEPTH_STEP = 2; // from the finished depth to the running one
    constexpr int CAPTURE_PLIES = 2;
    int const beyondHorizon = ROOT_LEVEL - engine.m_searchLevel - engine.m_finishedDepth - DEPTH_STEP;
    if (cell.m_captures[STONE_X] || cell.m_captures[STONE_O]) return beyondHorizon < CAPTURE_PLIES;
    return beyondHorizon < 0 && threats.isForcing(cell);
}

// More than any rows and captures are worth.
constexpr double DECISIVE = 1'000'000;

} // namespace

GomokuBase::GomokuBase(GameSettings const& settings, Rules const& rules, Weights const& weights)
    : PositionGame(settings)
    , m_gameRules(rules)
    , m_weights(weights) {
    m_moveAnimation = anim_BLINK;
    m_noMoveCode = move_NULL;  // only fouls are left
    m_looksBeyondBeam = false; // the threats tell what can save a position, and the rest is much
    m_mirrorRows = m_mirrorCols = m_transpose = hasBook();
    m_otherNotations[0] = notation_U2R2;
    m_otherNotations[1] = notation_NONE;
    addWeights();
}

void GomokuBase::addWeights() {
    constexpr wchar_t const* SHAPES[] = {L"2 ends, 0 breaks", L"2 ends, 1 break", L"2 ends, 2 breaks",
                                         L"1 ends, 0 break",  L"1 ends, 1 break", L"1 ends, 2 breaks"};
    addWeight(L"My Stone value", m_weights.stone);
    for (int stones = SHORTEST_ROW; stones <= FIVE; ++stones)
        for (size_t shape = 0; shape < std::size(SHAPES); ++shape) {
            addWeight(L"Row " + std::to_wstring(stones) + L">" + SHAPES[shape],
                      m_weights.rows[stones - SHORTEST_ROW][shape]);
        }
}

// ----- the menu

void GomokuBase::offerSizesAndOpeningRules() {
    offerSizes(msg_BOARD_SIZE);
    offerRule(msg_OPENING_RULES, OPENING_BITS,
              {{msg_NO_LIMITATION, opening_FREE},
               {msg_FIRST_MOVE_TO_CENTER, opening_CENTRE},
               {msg_TOURNAMENT_RULE, opening_TOURNAMENT},
               {msg_G_RULE, opening_G}});
}

// The last opening rule is named after the game.
MyMenuP* GomokuBase::getGameMenu() {
    MyMenuP* const menu = PositionGame::getGameMenu();
    for (auto const& page : menu->m_items)
        if (page->m_code == msg_OPENING_RULES)
            page->m_pSubmenu->m_items[opening_G]->m_label = L"G-" + m_displayName;
    return menu;
}

// ----- the game on the board

// The book counts from the centre, which is another cell on each size.
void GomokuBase::onNewRectSize(int, int) {
    for (Opening& opening : m_vecOpenings) opening.parsedMoves.clear();
}

void GomokuBase::onBegin(bool) {
    Rules rules = m_gameRules;
    rules.size = m_pBoard->m_rows;
    rules.opening = std::max(OpeningRule(getSubCode() & OPENING_BITS), rules.opening);
    rules.overlineWins = getSubCode() & OVERLINE_BIT;
    m_levelDepthOffset = depthOffset(rules.size);
    setBeam(beam(rules.size));
    m_threats.begin(*m_pBoard, rules);
    startFrom({rules});
}

void GomokuBase::onNewPosition() {
    m_threats.forget();
    m_availableMarkFlags = position().mustStayNearCentre() ? show_FREE_TARGETS : show_CLOSED_CELLS;
}

std::optional<XMove> GomokuBase::legalMove(STONE side, XMove wanted) const {
    if (wanted.from >= 0 || wanted.to < 0 || !position().isLegal(side, wanted.to)) return std::nullopt;
    return XMove{-1, wanted.to};
}

MoveCode GomokuBase::onMove(MOVE_TYPE type, CELL* to, CELL* from) {
    if (type == mtype_TEMP_MOVE) return playInSearch(*to);
    return isListing() ? tryInSearch(*to) : PositionGame::onMove(type, to, from);
}

std::wstring GomokuBase::whyEnded(MoveCode code, STONE mover) const {
    if (code != move_WIN || !position().winningRow.empty()) return {};
    return mylb::fillParts(mylb::getText(L"pente_won_by_captures"),
                           {std::to_wstring(position().captured[mover])});
}

// Stones that were set up have no move number.
void GomokuBase::afterSetupModeOn() {
    for (CELL& cell : m_pBoard->cells()) cell.m_moveNumber = 0;
}

wchar_t const* GomokuBase::refusalText(CELL const&, CELL const& to) const {
    if (position().isOpen(to.m_index))
        return position().isFoul(XEngine::pMe->m_sideToMove, to.m_index) ? L"renju_foul" : nullptr;
    constexpr wchar_t const* OPENING[gomoku::Position::OPENING_STONES] = {L"gomoku_first", L"gomoku_second",
                                                                          L"gomoku_third"};
    return OPENING[position().placed];
}

wchar_t const* GomokuBase::setupFault(Position const& position, STONE) const {
    return position.winningRow.empty() ? nullptr : L"setup_over";
}

// ----- the search

// The cells follow, for the analysis; the search puts them back.
MoveCode GomokuBase::playInSearch(CELL& to) {
    STONE const side = XEngine::pMe->m_sideToMove, enemy = otherSide(side);
    Set const before = position().stones[enemy];
    MoveCode const code = PositionGame::onMove(mtype_TEMP_MOVE, &to, nullptr);
    to.m_stone = side;
    for (int const captured : before - position().stones[enemy]) {
        m_pBoard->toStack(m_pBoard->cell(captured));
        m_pBoard->cell(captured)->m_stone = STONE_FREE;
    }
    return code;
}

int GomokuBase::getListMoves(GAMEMOVE* list, STONE side) {
    m_threats.analyse(position(), side);
    if (m_threats.isLost() && XEngine::pMe->m_searchLevel < ROOT_LEVEL) return list_LOST;

    int count = 0;
    for (int const cell : m_threats.candidates()) s_moves[count++] = {-1, cell};
    if (count == 0) count = position().moves(side, s_moves); // all that is near is full or a foul
    return admit(list, std::span(s_moves, count));
}

// m_threats knows all about the moves that are being listed.
MoveCode GomokuBase::tryInSearch(CELL const& to) {
    XEngine const& engine = *XEngine::pMe;
    m_moveValue = rate(position(), engine.m_sideToMove, to);
    m_moveActive = isActive(engine, m_threats, to);
    // The search must see an attack at its horizon, and have the plain answers to one in its beam.
    if (m_moveClass == class_WILL_WIN) m_moveValue += DECISIVE;
    if (m_threats.isDetour(to)) m_moveValue -= DECISIVE;
    return m_threats.wins(to) ? move_WIN : move_OK;
}

double GomokuBase::judge(STONE side, Position const& before, Position const&, XMove move) {
    m_threats.analyse(before, side);
    return rate(before, side, m_pBoard->m_cells[move.to]);
}

// The value of a stone in the analysed position; sets its class.
double GomokuBase::rate(Position const& position, STONE side, CELL const& cell) {
    if (!m_threats.zone().has(cell.m_index)) return 0;
    m_moveClass = m_threats.classOf(cell);
    return value(position, side, cell, m_weights);
}
