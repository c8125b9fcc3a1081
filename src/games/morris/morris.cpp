#include "games/morris/morris.h"

#include "base/numbers.h"
#include "core/play/endreason.h"
#include "core/play/shownote.h"
#include "games/settings.h"

#include <algorithm>

using namespace nuvik;

namespace {

double share(MorrisPosition const& position, STONE side, std::span<MorrisWeights const> phases) {
    constexpr double OPEN_PAIR = 10; // side by side, and the third point of their line is free
    MorrisWeights const& w = phases[position.inHand[side] ? 0 : position.flies(side) ? 2 : 1];
    uint64_t const own = position.men[side], enemy = position.men[otherSide(side)];
    double value = w.men * position.menLeft(side);
    for (int const cell : cellsOf(own)) {
        uint64_t const beside = position.board->neighbours[cell];
        value += w.freeNeighbours * std::popcount(beside & position.free()) -
                 w.enemyNeighbours * std::popcount(beside & enemy) - w.enclosed * !(beside & ~enemy);
    }
    for (auto const& [line, middle] : position.board->lines) {
        if (!(own & middle) || (own & line) == middle) continue;
        value += (own & line) == line ? w.mills : enemy & line ? w.closedPairs : OPEN_PAIR;
    }
    return value;
}

bool closesMill(MorrisPosition position, STONE side, XMove move) {
    return position.play(side, move) == move_AGAIN;
}

// The points on which the side could close a mill, were it to move.
uint64_t threats(MorrisPosition const& position, STONE side, XMove* list) {
    uint64_t points = 0;
    for (XMove const move : std::span(list, position.moves(side, list)))
        if (closesMill(position, side, move)) points |= bit(move.to);
    return points;
}

// By a blockade, or by a mill that takes the third last man.
bool canWinAtOnce(MorrisPosition const& position, STONE side, XMove* list) {
    bool const isLastMill = position.menLeft(otherSide(side)) == MorrisPosition::MILL;
    return std::ranges::any_of(std::span(list, position.moves(side, list)), [&](XMove move) {
        MoveCode const code = MorrisPosition(position).play(side, move);
        return code == move_WIN || (code == move_AGAIN && isLastMill);
    });
}

// After this mill: a removal that leaves the other side without a win.
bool isMillSafe(MorrisPosition const& position, STONE side) {
    XMove removals[MAX_MOVES], answers[MAX_MOVES];
    return std::ranges::any_of(std::span(removals, position.moves(side, removals)), [&](XMove removal) {
        MorrisPosition after = position;
        return after.play(side, removal) == move_WIN || !canWinAtOnce(after, otherSide(side), answers);
    });
}

} // namespace

NineMenMorris::NineMenMorris()
    : NineMenMorris(settings::NineMenMorris, MorrisBoard::NINE) {}

TwleveMenMorris::TwleveMenMorris()
    : NineMenMorris(settings::TwleveMenMorris, MorrisBoard::TWELVE) {}

NineMenMorris::NineMenMorris(GameSettings const& settings, MorrisBoard const& lines)
    : SkippingGame(settings)
    , m_lines(lines) {
    m_moveAnimation = anim_BLINK;
    m_showsCaptures = m_showStrongerSide = true;
    setBeam({24, 22, 20, 18, 16, 14, 12, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 10, 4});
    offerRule(msg_FLYING_RULE, NO_FLYING, {{msg_YES, 0}, {msg_NO, NO_FLYING}});
    offerMaxMoves();

    using W = MorrisWeights;
    for (auto const& [name, weight] : {std::pair{L"Total stones", &W::men},
                                       {L"Total moves", &W::freeNeighbours},
                                       {L"Closed edges", &W::enemyNeighbours},
                                       {L"2 pieces", &W::closedPairs},
                                       {L"Total mills", &W::mills},
                                       {L"Blocked cells", &W::enclosed}})
        for (size_t phase = 0; phase < std::size(m_weights); ++phase)
            addWeight(name + (L", Phases " + std::to_wstring(phase)), m_weights[phase].*weight);
}

void NineMenMorris::onBegin(bool) {
    for (CELL& cell : m_pBoard->cells())
        if (!(m_lines.points & bit(cell.m_index))) cell.m_available = available_NEVER;
    MorrisPosition start{{}, &m_lines, !(m_subCode & NO_FLYING), {m_lines.men, m_lines.men}};
    if (size_t const comma = m_gameSetup.find(L','); comma != m_gameSetup.npos) {
        start.toPlace[STONE_X] = mylb::toInt(m_gameSetup);
        start.toPlace[STONE_O] = mylb::toInt(m_gameSetup.substr(comma + 1));
    }
    startFrom(start);
}

// What is in hand stays there. Who begins with an empty board sets up a position without the placing.
void NineMenMorris::afterSetupModeOn() {
    MorrisPosition edited = position();
    if (edited.occupied()) std::ranges::copy(edited.inHand, edited.toPlace);
    startFrom(edited);
}

void NineMenMorris::afterSetupModeOff() {
    auto const& [x, o] = position().inHand;
    m_gameSetup = x + o ? std::to_wstring(x) + L',' + std::to_wstring(o) : L"";
}

// A short search would put a mill off, to have it as its last word. So it begins by closing one, or by
// blocking one, wherever that doesn't lose at once; only a blockade, which ends the game, counts for more.
int NineMenMorris::getListMoves(GAMEMOVE* list, STONE side) {
    constexpr int SHORT_SEARCH = 3;
    XEngine const& engine = *XEngine::pMe;
    if (engine.m_searchLevel < ROOT_LEVEL || engine.searchDepth() > SHORT_SEARCH || position().removalDue)
        return SkippingGame::getListMoves(list, side);
    uint64_t const blocks = threats(position(), otherSide(side), s_moves);
    auto const urgency = [&](XMove move) {
        enum { LOSES, PLAIN, BLOCKS, CLOSES, WINS };
        MorrisPosition after = position();
        MoveCode const code = after.play(side, move);
        if (code == move_WIN) return WINS;
        if (code == move_AGAIN) return isMillSafe(after, side) ? CLOSES : LOSES;
        if (canWinAtOnce(after, otherSide(side), s_moves)) return LOSES;
        return blocks & bit(move.to) ? BLOCKS : PLAIN;
    };
    std::vector<XMove> moves(s_moves, s_moves + position().moves(side, s_moves));
    int most = 0;
    for (XMove const move : moves) most = std::max<int>(most, urgency(move));
    std::erase_if(moves, [&](XMove move) { return urgency(move) < most; });
    return admit(list, moves);
}

double NineMenMorris::judge(STONE side, MorrisPosition const&, MorrisPosition const& after, XMove) {
    m_moveActive = after.removalDue; // a mill shows its worth only with the removal
    return share(after, side, m_weights) - share(after, otherSide(side), m_weights);
}

wchar_t const* NineMenMorris::setupFault(MorrisPosition const& position, STONE) const {
    if (position.occupied() & ~m_lines.points) return L"morris_off_points";
    for (STONE const side : {STONE_X, STONE_O}) {
        if (position.menLeft(side) < MorrisPosition::MILL) return L"morris_too_few";
        if (position.menLeft(side) > m_lines.men) return L"setup_too_many";
    }
    return nullptr;
}

// ----- what the players are told

wchar_t const* NineMenMorris::refusalText(CELL const&, CELL const& to) const {
    if (!position().removalDue) return nullptr;
    return to.m_stone == otherSide(XEngine::pMe->m_sideToMove) ? L"morris_in_mill" : L"morris_remove";
}

std::wstring NineMenMorris::turnText() const {
    return position().removalDue ? nuvik::textForPerson(L"morris_remove") : L"";
}

int NineMenMorris::getMoveValue(XMoveH const* move) { return m_pBoard->m_cells[move->to].isFree(); }

std::wstring NineMenMorris::moveAsShown(XMoveH const& move) const {
    return (move.moveValue ? L"x" : L"") + SkippingGame::moveAsShown(move);
}

// The last drop's turn may go on with a removal.
void NineMenMorris::afterPermanentMove(XMoveH const& move) {
    XEngine const& engine = *XEngine::pMe;
    if (position().inHand[move.side] || position().removalDue || m_isEnded) return;
    bool const isRemoval = m_pBoard->m_cells[move.to].isFree();
    bool const hasDropped = engine.m_history[engine.m_moveNumber - 1 - isRemoval].from < 0;
    if (hasDropped && m_pBoard->m_players[move.side].kind == player_MAN)
        showNote(mylb::getText(L"morris_dropped"));
}

void NineMenMorris::onNewPosition() {
    // A drop may go to every free point, and marks would only hide them.
    m_availableMarkFlags = show_OCCUPIED_TARGETS | (position().inHand[STONE_O] ? 0 : show_FREE_TARGETS);
}

std::wstring NineMenMorris::whyEnded(MoveCode, STONE mover) const {
    STONE const loser = otherSide(mover);
    return position().menLeft(loser) < MorrisPosition::MILL ? mylb::getText(L"morris_two_left")
                                                            : whyStuck(*this, loser);
}

bool NineMenMorris::isStoneInfo() const {
    return !m_isEnded && position().inHand[STONE_X] + position().inHand[STONE_O] > 0;
}

std::wstring NineMenMorris::getStoneInfoText() const {
    return isStoneInfo() ? mylb::getText(L"in_hand") : L"";
}

int NineMenMorris::getStoneInfo(STONE side) const {
    return isStoneInfo() ? position().inHand[side] : BaseGame::getStoneInfo(side);
}

// After "Yes" and "No", a page says what flying is.
MyMenuP* NineMenMorris::getGameMenu() {
    MyMenuP& flying = *BaseGame::getGameMenu()->m_items.front()->m_pSubmenu;
    if (!flying.getItemByCode(msg_GENERAL_INFORMATION))
        flying.insertItem(2, msg_GENERAL_INFORMATION)->m_text = L"morris_flying";
    return &m_gameMenu;
}

CommandAnswer NineMenMorris::onCommand(int code, MenuItem* item) {
    return code == msg_GENERAL_INFORMATION ? command_CLOSE : BaseGame::onCommand(code, item);
}
