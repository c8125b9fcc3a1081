// A game over a position: a small value that knows the rules. Everything that such games share is here; a
// game adds its weights and how its cells look.
#pragma once

#include "core/game/basegame.h"
#include "core/play/engine.h"

#include <concepts>
#include <optional>
#include <span>
#include <string>

template<class P>
concept GamePosition = std::copyable<P> && requires(P position, P const shown, STONE side, XMove move,
                                                    XMove* list, BaseBoard const& board, int cell) {
    // Every legal step, and no other. Of moves with the same cells the usual one comes first.
    { shown.moves(side, list) } -> std::same_as<int>;
    // A legal one; without cells: the side passes.
    { position.play(side, move) } -> std::same_as<MoveCode>;
    // Tells positions apart in the transposition table.
    { shown.key() } -> std::same_as<uint64_t>;
    // All but the game's options anew from the cells, at the start of a turn. False: no position to play
    // from.
    { position.read(board) } -> std::same_as<bool>;
    // What a cell shows.
    { shown.stone(cell) } -> std::same_as<STONE>;
    { shown.type(cell) } -> std::same_as<STONE_TYPE>;
};

namespace nuvik {
// The listed move that a wanted one means. Its type chooses among those with the same cells; a piece that is
// named for a drop must be there, and must be named if there are several.
std::optional<XMove> findListed(std::span<XMove const> listed, XMove wanted);
} // namespace nuvik

class MoveBuffer {
protected:
    // Each thread asks one game at a time.
    static inline constinit thread_local XMove s_moves[MAX_MOVES];
};

template<GamePosition Position>
class PositionGame : public BaseGame, protected MoveBuffer {
public:
    using BaseGame::BaseGame;

    int legalMoves(XMove* list, STONE side) override { return m_position.moves(side, list); }

    MoveCode onMove(MOVE_TYPE type, CELL* to, CELL* from) override {
        XMove const wanted{from ? from->m_index : -1, to ? to->m_index : -1, XEngine::pMe->m_chosenType};
        STONE const side = XEngine::pMe->m_sideToMove;
        if (type == mtype_TEMP_MOVE) return m_position.play(side, wanted);
        std::optional<XMove> const move = m_listing ? wanted : legalMove(side, wanted);
        if (!move) return move_INVALID;

        Position const before = m_position;
        MoveCode const code = m_position.play(side, *move);
        m_moveClass = class_NONE;
        m_moveActive = 0;
        m_moveValue = judge(side, before, m_position, *move);
        if (type == mtype_PRE_MOVE) {
            m_position = before;
            return code;
        }
        showPosition();
        if (isEnd(code)) XEngine::pMe->m_endReason = whyEnded(code, side);
        return code;
    }

    int getListMoves(GAMEMOVE* list, STONE side) override {
        return admit(list, std::span(s_moves, m_position.moves(side, s_moves)));
    }

    void savePosition(int level) override { m_saved[level] = m_position; }
    void restPosition(int level) override { m_position = m_saved[level]; }
    uint64_t getHashKey() const override { return m_position.key(); }

    bool isSetupModeDone() override {
        Position position = m_position; // with the game's options
        STONE const side = m_pBoard->sideToMove();
        bool const isRead = position.read(*m_pBoard);
        if (wchar_t const* const fault = setupFault(position, side)) return refuseSetup(fault);
        if (!isRead) return false;
        if (!m_allowPass && !position.moves(side, s_moves)) return refuseSetup(L"setup_stuck");
        startFrom(position);
        return true;
    }

    Position const& position() const { return m_position; }

protected:
    // What a move was worth to its mover. May set m_moveActive for a forcing one, and m_moveClass.
    virtual double judge(STONE side, Position const& before, Position const& after, XMove) = 0;
    // For a position that was set up, also one that `read` refused: the key of a text that says what is
    // wrong.
    virtual wchar_t const* setupFault(Position const&, STONE /*to move*/) const { return nullptr; }
    // The cells have got a new position, never one of the search. May write their marks.
    virtual void onNewPosition() {}
    // After the move that has ended the game, played or replayed. Empty: its usual end, see endreason.h.
    virtual std::wstring whyEnded(MoveCode, STONE /*mover*/) const { return {}; }
    // The gate for every move that doesn't come from the search: what is played for it, if it is legal.
    virtual std::optional<XMove> legalMove(STONE side, XMove wanted) const {
        if (wanted.to < 0) return m_allowPass ? std::optional(XMove{}) : std::nullopt;
        return nuvik::findListed(std::span(s_moves, m_position.moves(side, s_moves)), wanted);
    }

    void startFrom(Position const& position) {
        m_position = position;
        showPosition();
    }

    // Hands legal moves to the search: all of them, or the choice of a getListMoves of the game's own.
    int admit(GAMEMOVE* list, std::span<XMove const> moves) {
        m_listing = true;
        int n = 0;
        for (XMove const& move : moves) {
            n = XEngine::pMe->addMoveToList(list, n, m_pBoard->cell(move.to), m_pBoard->cell(move.from),
                                            move.type);
            if (n == list_WON) break;
        }
        m_listing = false;
        return n;
    }
    bool isListing() const { return m_listing; }

private:
    void showPosition() {
        for (CELL& cell : m_pBoard->cells()) {
            cell.m_stone = m_position.stone(cell.m_index);
            cell.m_type = m_position.type(cell.m_index);
        }
        onNewPosition();
    }

    Position m_position;
    Position m_saved[ROOT_LEVEL + 1];
    bool m_listing = false; // candidates come from `moves`, no need to test them again
};
