// What sets each game apart: its rules, its menu, its weights.
#include "games/tafl/tafl.h"

#include "games/settings.h"

namespace {

// All games of the family begin their list with these.
void addCommonWeights(BaseGame& game, TaflWeights& w) {
    game.addWeight(L"Open edges for king", w.openEdges);
    game.addWeight(L"# of stones", w.stones);
    game.addWeight(L"# of closed cells", w.closedCells);
    game.addWeight(L"Freedom of kings", w.kingFreedom);
    game.addWeight(L"Moves of  kings", w.kingMoves);
    game.addWeight(L"Bad lines", w.badLines);
    game.addWeight(L"Good lines", w.goodLines);
}

constexpr TaflWeights WEIGHTS_ON_11{.kingMoves = 580, .badLines = 480};

// clang-format off
constexpr std::array<int8_t, 49> KING_IN_BRANDUB{
    0, 8, 2, 0, 2, 8, 0,
    8, 8, 6, 6, 6, 8, 8,
    2, 6, 1, 1, 1, 4, 2,
    0, 6, 1, 0, 1, 4, 0,
    2, 6, 1, 1, 1, 4, 2,
    8, 8, 6, 6, 6, 8, 8,
    0, 8, 2, 0, 2, 8, 0};
constexpr std::array<int8_t, 49> KING_IN_ARD_RI{
    0, 0, 0, 0, 0, 0, 0,
    0, 8, 4, 4, 4, 8, 0,
    0, 4, 1, 1, 1, 4, 0,
    0, 4, 1, 0, 1, 4, 0,
    0, 4, 1, 1, 1, 4, 0,
    0, 8, 4, 4, 4, 8, 0,
    0, 0, 0, 0, 0, 0, 0};
// clang-format on

} // namespace

// ----- 9 x 9 and 11 x 11

TablutBase::TablutBase(GameSettings const& settings, TaflWeights const& weights)
    : TaflGame(settings)
    , m_weights(weights) {
    addCommonWeights(*this, m_weights);
    addWeight(L"Empty lines", m_weights.emptyLines);
    addWeight(L"Empty Killer lines", m_weights.killerLines);
    addWeight(L"Isolated atackers", m_weights.isolated);
    if (sizes().empty()) return;
    offerSizes(msg_BOARD_SIZE);
    offerMaxMoves();
}

Tablut::Tablut()
    : TablutBase(settings::Tablut,
                 {.badLines = 180, .goodLines = 400, .emptyLines = 100, .killerLines = 200}) {}

Papillon::Papillon()
    : TablutBase(settings::Papillon, {.badLines = 80, .kingPlace = 400}) {
    addWeight(L"King position", m_weights.kingPlace);
}

Tawlbwrdd::Tawlbwrdd()
    : TablutBase(settings::Tawlbwrdd, WEIGHTS_ON_11) {}

TaflRules Tawlbwrdd::rules() const {
    return {.size = m_rows,
            .layout = m_rows == 9 ? &tafl_layout::TABLUT : &tafl_layout::TAWLBWRDD,
            .attackers = STONE_X,
            .kingReentersThrone = true,
            .kingCapturedByTwo = TaflRules::everywhere};
}

Hnefatafl::Hnefatafl()
    : TablutBase(settings::Hnefatafl, WEIGHTS_ON_11) {}

TaflRules Hnefatafl::rules() const {
    return {.size = m_rows,
            .layout = m_rows == 9 ? &tafl_layout::TABLUT : &tafl_layout::HNEFATAFL,
            .attackers = STONE_X,
            .cornerEscape = true,
            .kingReentersThrone = true,
            .armedKing = true};
}

// ----- 7 x 7

Tafl7::Tafl7(GameSettings const& settings, Places const& kingPlaces)
    : TaflGame(settings)
    , m_kingPlaces(kingPlaces) {
    addCommonWeights(*this, m_weights);
    addWeight(L"Attackers position", m_weights.attackerPlace);
    addWeight(L"King position", m_weights.kingPlace);
}

Brandub::Brandub()
    : Tafl7(settings::Brandub, KING_IN_BRANDUB) {
    offerRule(L"Start Position", SECOND_START, {{msg_BRANDUB_V1, 0}, {msg_BRANDUB_V2, SECOND_START}});
    offerRule(L"Variant", SECOND_VARIANT, {{msg_VARIANT1, 0}, {msg_VARIANT2, SECOND_VARIANT}});
    offerMaxMoves();
    Brandub::setSubCode(0);
}

void Brandub::setSubCode(int code) {
    Tafl7::setSubCode(code);
    m_rulesKey = m_subCode & SECOND_VARIANT ? L"brandub1_move" : L"brandub0_move";
    m_searchMode = m_subCode & SECOND_START ? search_BUILT_IN : search_BOOK;
}

TaflRules Brandub::rules() const {
    bool const closedThrone = m_subCode & SECOND_VARIANT;
    return {.size = 7,
            .layout = m_subCode & SECOND_START ? &tafl_layout::BRANDUB_RING : &tafl_layout::BRANDUB_CROSS,
            .attackers = STONE_X,
            .cornerEscape = true,
            .kingReentersThrone = !closedThrone,
            .armedKing = true,
            .kingCapturedByTwo = closedThrone ? TaflRules::awayFromThrone : TaflRules::everywhere,
            .hostileThrone = closedThrone,
            .cornersEnclose = true};
}

ArdRi::ArdRi()
    : Tafl7(settings::ArdRi, KING_IN_ARD_RI) {
    offerRule(msg_WIN_KING_MUST_REACH, TO_CORNER, {{msg_CORNER, TO_CORNER}, {msg_EDGE, 0}});
    offerMaxMoves();
}

TaflRules ArdRi::rules() const {
    return {.size = 7,
            .layout = &tafl_layout::ARD_RI,
            .slidingMoves = false,
            .cornerEscape = (m_subCode & TO_CORNER) != 0,
            .kingReentersThrone = true,
            .armedKing = true,
            .hostileThrone = false,
            .cornersEnclose = true};
}

// ----- Breakthru

Breakthru::Breakthru()
    : TaflGame(settings::Breakthru) {
    m_hasThrone = false;
    addCommonWeights(*this, m_weights);
    addWeight(L"Isolated black", m_weights.isolated);
    offerMaxMoves();
}
