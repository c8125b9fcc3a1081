#include "games/eastern/xiangqi.h"

#include "core/notation/barefen.h"
#include "core/play/replaying.h"
#include "core/play/store.h"
#include "games/settings.h"

namespace {

constexpr std::wstring_view TAIL = L" moves";
constexpr int TAIL_MOVES = 3, FIRST_WITH_TAIL = 11;

// "h2e2"
std::wstring engineText(int from, int to) {
    auto const name = [](int cell) {
        return mylb::g_ABC[cell % XiangqiPos::COLS] + std::to_wstring(cell / XiangqiPos::COLS);
    };
    return name(from) + name(to);
}

std::vector<XMove> movesOf(XiangqiPos const& position) {
    std::vector<XMove> moves(MAX_MOVES);
    moves.resize(position.legalMoves(moves.data()));
    return moves;
}

// Empty: one of them isn't legal.
std::optional<std::vector<XMove>> readMoves(XiangqiPos position, std::wstring const& text) {
    std::vector<XMove> read;
    for (std::wstring const& word : mylb::splitByWords(text, L" ")) {
        if (word.empty()) continue;
        std::vector<XMove> const legal = movesOf(position);
        auto const move = std::ranges::find(legal, word, [](XMove m) { return engineText(m.from, m.to); });
        if (move == legal.end() || position.repetition() != move_OK) return {};
        position.make(*move);
        read.push_back(*move);
    }
    return read;
}

} // namespace

Xiangqi::Xiangqi()
    : EasternGame(settings::Xiangqi, L"Perpetual check") {
    m_pieceType = type_XQ_KING;
    offerPieceSets(msg_NONE, {msg_ORIGINAL, msg_WESTERN, msg_ALFAERIE});
    for (int phase = 0; phase < int(std::size(m_weights.material)); ++phase)
        addWeight(L"Material - phase " + std::to_wstring(phase + 1), m_weights.material[phase]);
    addWeight(L"Cannon against king", m_weights.cannonAgainstKing);
    addWeight(L"Linked cannons", m_weights.linkedCannons);
    addWeight(L"Horse/Cannon", m_weights.cannonsWithoutHorse);
    addWeight(L"Linked horses", m_weights.linkedHorses);
    addWeight(L"Horse blocker", m_weights.horseBlocker);
    addWeight(L"Horse mobility", m_weights.horseMobility);
    addWeight(L"Cannon mobility", m_weights.cannonMobility);
    addWeight(L"Chariot mobility", m_weights.chariotMobility);
    addWeight(L"Weak rook", m_weights.weakChariot);
}

// The first move to a position that has won more games than it has lost puts the moves before it aside,
// unless one of them mates.
void Xiangqi::beforeComputer() {
    m_rootMoves.clear();
    if (!m_usePositionBook) return;
    auto const scores = GameStore::me().loadPositionScores(*this);
    STONE const mover = position().side;
    std::vector<XMove> moves = movesOf(position());
    std::ranges::sort(moves, {}, [](XMove move) { return std::pair(move.from, -move.to); });
    auto const isGood = [&](XMove move) {
        XiangqiPos after = position();
        after.make(move);
        auto const forRed = scores.find(boardText(after, mover));
        return after.isMated() ||
               (forRed != scores.end() && (mover == STONE_X ? forRed->second > 0 : forRed->second < 0));
    };
    m_rootMoves.assign(std::ranges::find_if(moves, isGood), moves.end());
}

bool Xiangqi::isSetupModeDone() {
    Position position;
    if (!position.read(*m_pBoard) || !isPlayable(position)) return false;
    startFrom(position);
    return true;
}

void Xiangqi::setMoveHCode(XMoveH& move) {
    std::wstring text;
    m_pBoard->toString(text, notation_XIANGQI, move, false, L'-');
    move.text = text;
}

void Xiangqi::moveToSetPos(std::string& out, XMoveH const& move) const {
    out += mylb::unicodeStringToStdString(engineText(move.from, move.to));
}

std::wstring Xiangqi::toFEN(FenProperties const*) const {
    XEngine const& engine = *XEngine::pMe;
    XiangqiPos shown = position();
    int played = engine.m_moveNumber;
    if (played < FIRST_WITH_TAIL || !shown.timesRepeated()) return shown.toFEN(played / 2 + 1);

    // Moves that led to a repetition have taken nothing, so the other way round they undo themselves.
    std::wstring tail;
    for (int i = 0; i < TAIL_MOVES; ++i) {
        XMoveH const& move = engine.m_history[--played];
        shown.side = move.side;
        shown.make({move.to, move.from});
        shown.side = move.side;
        tail = L' ' + engineText(move.from, move.to) + tail;
    }
    return shown.toFEN(played / 2 + 1).append(TAIL) + tail;
}

bool Xiangqi::fromFEN(std::wstring const& source, FenProperties const*) {
    std::wstring const text = nuvik::bareFen(source);
    std::optional<XiangqiPos> const start = XiangqiPos::fromFEN(text);
    if (!start || !isPlayable(*start)) return false;
    size_t const tail = text.find(TAIL);
    auto const moves =
        readMoves(*start, tail == text.npos ? L"" : mylb::trim(text.substr(tail + TAIL.size())));
    if (!moves || moves->size() >= MAX_HISTORY) return false;

    beginAt(*start, {});
    if (moves->empty()) return true;
    XEngine& engine = *XEngine::pMe;
    {
        Replaying const silent(engine, false);
        for (XMove const& move : *moves) doMove(m_pBoard->cell(move.to), m_pBoard->cell(move.from));
    }
    m_pBoard->refresh();
    if (!m_isEnded) engine.checkForNextMove();
    return true;
}
