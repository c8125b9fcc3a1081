#include "talk/captures.h"

#include "core/game/withcheck.h"
#include "talk/answer.h"
#include "talk/gamecopy.h"
#include "talk/piecenames.h"
#include "talk/typedmove.h"

#include <algorithm>
#include <map>

using std::wstring;

namespace chat {

namespace {

constexpr size_t PIECES_LISTED = 12;
constexpr int LONGEST_TURN = ROOT_LEVEL; // steps

// Some positions know whose turn it is.
void giveTurnTo(STONE side, GameCopy& copy) {
    if (side != copy.engine().m_sideToMove && dynamic_cast<WithCheck*>(&copy.game())) copy.readBoard(side);
}

// Plays each turn of a side, and takes it back.
class Trial {
public:
    Trial(GameCopy& copy, STONE side)
        : m_copy(copy)
        , m_side(side) {
        giveTurnTo(side, copy);
        follow(0);
    }

    std::map<int, bool> m_taken; // by cell: can it always be taken back?
    std::vector<wstring> m_wins; // moves
    std::vector<Capture> m_captures;
    bool m_isForced = true;

private:
    void follow(int step) {
        BaseGame& game = m_copy.game();
        Pieces const before = m_copy.pieces();
        for (XMove const& move : game.legalMoveList(m_side)) {
            game.savePosition(step);
            m_copy.engine().m_sideToMove = m_side;
            m_copy.engine().m_chosenType = move.type;
            MoveCode const code =
                game.onMove(mtype_PERMANENT, m_copy.board().cell(move.to), m_copy.board().cell(move.from));
            bool const takes = note(before, move, step);
            m_isForced &= takes || step > 0;
            if (code == move_WIN) m_wins.push_back(nameOf(m_copy.board(), move));
            // A jump that takes nothing could be followed by others for ever.
            if (code == move_AGAIN && (takes || step == 0) && step < LONGEST_TURN) follow(step + 1);
            game.restPosition(step);
        }
    }

    bool note(Pieces const& before, XMove const& move, int step) {
        STONE const enemy = otherSide(m_side);
        bool takes = false;
        for (CELL const& cell : m_copy.board().cells()) {
            if (before[cell.m_index].stone != enemy || cell.m_stone == enemy) continue;
            takes = true;
            if (step == 0) m_captures.push_back({move, cell.m_index});
            bool const isProtected =
                cell.m_index == move.to && cell.m_stone == m_side && canReach(enemy, move.to);
            auto const [known, isNew] = m_taken.try_emplace(cell.m_index, isProtected);
            known->second &= isProtected;
        }
        return takes;
    }

    bool canReach(STONE side, int cell) {
        return std::ranges::count(m_copy.game().legalMoveList(side), cell, &XMove::to) > 0;
    }

    GameCopy& m_copy;
    STONE const m_side;
};

} // namespace

wstring takenByLastTurn() {
    GameCopy copy;
    XEngine& engine = copy.engine();
    if (engine.m_moveNumber == 0) return {};
    STONE const side = engine.m_history[engine.m_moveNumber - 1].side;
    int begin = engine.m_moveNumber;
    while (begin > 0 && engine.m_history[begin - 1].side == side) --begin;
    Pieces const after = copy.pieces();
    engine.back(false, engine.m_moveNumber - begin);
    Pieces const before = copy.pieces();
    std::vector<wstring> names;
    for (size_t i = 0; i < before.size(); ++i)
        if (before[i].stone == otherSide(side) && after[i].stone != before[i].stone)
            names.push_back(copy.nameOf(int(i), before[i]));
    return listOf(names, PIECES_LISTED);
}

wstring takenSoFar(STONE side) {
    GameCopy copy;
    XEngine& engine = copy.engine();
    std::map<std::wstring_view, int> counts;
    for (Pieces after = copy.pieces(), before; engine.m_moveNumber > 0; after = before) {
        bool const isOwnMove = engine.m_history[engine.m_moveNumber - 1].side == side;
        if (!engine.back(false, 1)) break;
        before = copy.pieces();
        for (size_t i = 0; i < before.size() && !isOwnMove; ++i)
            if (before[i].stone == side && after[i].stone != side)
                ++counts[chat::nameOf(copy.game(), before[i].type)];
    }
    std::vector<wstring> names;
    for (auto const& [name, count] : counts) names.push_back(std::to_wstring(count) + L" x " + wstring(name));
    return listOf(names, PIECES_LISTED);
}

int lossOfLast(STONE side, STONE_TYPE kind) {
    GameCopy copy;
    XEngine& engine = copy.engine();
    auto const count = [&] {
        return std::ranges::count_if(copy.board().cells(), [&](CELL const& cell) {
            return cell.m_stone == side && cell.m_type == kind;
        });
    };
    for (auto after = count(); engine.m_moveNumber > 0;) {
        bool const isOwnMove = engine.m_history[engine.m_moveNumber - 1].side == side; // a pawn may promote
        if (!engine.back(false, 1)) break;
        auto const before = count();
        if (!isOwnMove && before > after) return engine.m_moveNumber;
        after = before;
    }
    return -1;
}

Chances chancesOf(STONE side) {
    GameCopy copy;
    Pieces const pieces = copy.pieces();
    Trial const trial(copy, side);
    std::vector<wstring> names;
    for (auto const& [cell, isProtected] : trial.m_taken)
        names.push_back(copy.nameOf(cell, pieces[cell]) + (isProtected ? L" (protected)" : L""));
    return {listOf(names, PIECES_LISTED), listOf(trial.m_wins, PIECES_LISTED)};
}

std::vector<Capture> capturesNow() {
    GameCopy copy;
    return Trial(copy, copy.engine().m_sideToMove).m_captures;
}

wstring takenByMoveTo(int cell) {
    GameCopy copy;
    Pieces const pieces = copy.pieces();
    std::vector<wstring> names;
    for (Capture const& capture : Trial(copy, copy.engine().m_sideToMove).m_captures)
        if (capture.move.to == cell) names.push_back(copy.nameOf(capture.cell, pieces[capture.cell]));
    return listOf(names, PIECES_LISTED);
}

wstring largestCaptures() {
    GameCopy copy;
    std::map<wstring, int> counts;
    for (Capture const& capture : Trial(copy, copy.engine().m_sideToMove).m_captures)
        ++counts[nameOf(copy.board(), capture.move)];
    int most = 0;
    for (auto const& [move, count] : counts) most = std::max(most, count);
    std::vector<wstring> moves;
    for (auto const& [move, count] : counts)
        if (count == most) moves.push_back(move);
    return moves.empty() ? L"" : listOf(moves, PIECES_LISTED) + L": " + std::to_wstring(most);
}

bool mustTake() {
    GameCopy copy;
    Trial const trial(copy, copy.engine().m_sideToMove);
    return trial.m_isForced && !trial.m_taken.empty();
}

} // namespace chat
