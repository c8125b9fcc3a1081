#include "talk/captures.h"

#include "core/diagram/sandbox.h"
#include "core/files/replay.h"
#include "core/game/withcheck.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/piecenames.h"

#include <algorithm>
#include <map>

using std::wstring;

namespace chat {

namespace {

constexpr size_t PIECES_LISTED = 12;
constexpr int LONGEST_TURN = ROOT_LEVEL; // steps

struct Piece {
    STONE stone;
    STONE_TYPE type;
};
using Pieces = std::vector<Piece>; // by cell

Pieces piecesOn(BaseBoard const& board) {
    Pieces pieces;
    for (CELL const& cell : board.cells()) pieces.push_back({cell.m_stone, cell.m_type});
    return pieces;
}

// The game on the board, once more.
class Copy {
public:
    Copy()
        : m_record(nuvik::currentGame())
        , m_sandbox(*XBase::me()->m_pGame) {
        nuvik::replay(m_record, nuvik::file_NATIVE);
        nuvik::showMove(m_record.m_shownMove);
    }

    BaseGame& game() { return *m_sandbox.base().m_pGame; }
    BaseBoard& board() { return *m_sandbox.base().m_pBoard; }
    XEngine& engine() { return m_sandbox.base().m_engine; }

    // Some positions know whose turn it is. They are read anew from the cells.
    void giveTurnTo(STONE side) {
        if (side == engine().m_sideToMove || !dynamic_cast<WithCheck*>(&game())) return;
        board().m_setupState = setup_EDITING;
        board().m_setupSide = side;
        game().isSetupModeDone();
        board().m_setupState = setup_OFF;
    }

    wstring nameOf(int cell, Piece const& piece) {
        wstring const place = board().m_cells[cell].toString(game().m_notation);
        bool const hasKinds = game().m_minStoneType != game().m_maxStoneType;
        return hasKinds ? wstring(chat::nameOf(game(), piece.type)) + L' ' + place : place;
    }

private:
    nuvik::GameInfo const m_record;
    Sandbox m_sandbox;
};

// Plays each turn of a side, and takes it back.
class Trial {
public:
    Trial(Copy& copy, STONE side)
        : m_copy(copy)
        , m_side(side) {
        copy.giveTurnTo(side);
        follow(0);
    }

    std::map<int, bool> m_taken; // by cell: can it always be taken back?
    bool m_isForced = true;

private:
    void follow(int step) {
        BaseGame& game = m_copy.game();
        Pieces const before = piecesOn(m_copy.board());
        for (XMove const& move : game.legalMoveList(m_side)) {
            game.savePosition(step);
            m_copy.engine().m_sideToMove = m_side;
            m_copy.engine().m_chosenType = move.type;
            MoveCode const code =
                game.onMove(mtype_PERMANENT, m_copy.board().cell(move.to), m_copy.board().cell(move.from));
            bool const takes = note(before, move);
            m_isForced &= takes || step > 0;
            // A jump that takes nothing could be followed by others for ever.
            if (code == move_AGAIN && (takes || step == 0) && step < LONGEST_TURN) follow(step + 1);
            game.restPosition(step);
        }
    }

    bool note(Pieces const& before, XMove const& move) {
        STONE const enemy = otherSide(m_side);
        bool takes = false;
        for (CELL const& cell : m_copy.board().cells()) {
            if (before[cell.m_index].stone != enemy || cell.m_stone == enemy) continue;
            takes = true;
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

    Copy& m_copy;
    STONE const m_side;
};

} // namespace

wstring takenByLastTurn() {
    Copy copy;
    XEngine& engine = copy.engine();
    if (engine.m_moveNumber == 0) return {};
    STONE const side = engine.m_history[engine.m_moveNumber - 1].side;
    int begin = engine.m_moveNumber;
    while (begin > 0 && engine.m_history[begin - 1].side == side) --begin;
    Pieces const after = piecesOn(copy.board());
    engine.back(false, engine.m_moveNumber - begin);
    Pieces const before = piecesOn(copy.board());
    std::vector<wstring> names;
    for (size_t i = 0; i < before.size(); ++i)
        if (before[i].stone == otherSide(side) && after[i].stone != before[i].stone)
            names.push_back(copy.nameOf(int(i), before[i]));
    return listOf(names, PIECES_LISTED);
}

wstring couldTake(STONE side) {
    Copy copy;
    Pieces const pieces = piecesOn(copy.board());
    std::vector<wstring> names;
    for (auto const& [cell, isProtected] : Trial(copy, side).m_taken)
        names.push_back(copy.nameOf(cell, pieces[cell]) + (isProtected ? L" (protected)" : L""));
    return listOf(names, PIECES_LISTED);
}

bool mustTake() {
    Copy copy;
    Trial const trial(copy, copy.engine().m_sideToMove);
    return trial.m_isForced && !trial.m_taken.empty();
}

} // namespace chat
