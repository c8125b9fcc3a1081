// What the positions of xiangqi and shogi share: pieces of several kinds on nine columns, the side to move,
// the key, and the rule of repetition. Row 0 is the first side's home.
#pragma once

#include "base/text.h"
#include "core/board/hashkeys.h"
#include "core/board/move.h"
#include "core/board/recentkeys.h"
#include "core/sets/cellset.h"

#include <iterator>
#include <string>
#include <string_view>

// Rules is the class that is built on this one. PIECES is the game's table of kinds, from FIRST_TYPE on. A
// position ends the game when it has been there REPEATS times before, every four half-moves.
template<class Rules, int ROW_COUNT, auto const& PIECES, STONE_TYPE FIRST_TYPE, int REPEATS>
class PieceBoard {
public:
    using Set = nuvik::u128Integer;
    static constexpr int ROWS = ROW_COUNT, COLS = 9, CELLS = ROWS * COLS, KINDS = int(std::size(PIECES));
    static constexpr int CYCLE = 4; // half-moves after which both sides can be back where they were

    STONE side = STONE_X; // to move

    Set const& pieces(STONE owner) const { return m_sides[owner]; }
    Set const& pieces(STONE_TYPE type) const { return m_kinds[type - FIRST_TYPE]; }
    Set pieces(STONE owner, STONE_TYPE type) const { return pieces(owner) & pieces(type); }
    Set occupied() const { return m_sides[STONE_X] | m_sides[STONE_O]; }

    STONE_TYPE type(int cell) const { return STONE_TYPE(m_types[cell]); } // type_STONE: the cell is free
    STONE stone(int cell) const { return !m_types[cell] ? STONE_FREE : STONE(m_sides[STONE_O].has(cell)); }
    uint64_t key() const { return side == STONE_X ? m_key : ~m_key; }

    static constexpr bool isKind(int type) { return type >= FIRST_TYPE && type < FIRST_TYPE + KINDS; }
    // How far the cell is from the side's home row.
    static constexpr int rank(STONE owner, int cell) {
        return owner == STONE_X ? cell / COLS : ROWS - 1 - cell / COLS;
    }

    // On a free cell.
    void put(int cell, STONE owner, STONE_TYPE type) {
        toggle(cell, owner, type);
        m_types[cell] = uint8_t(type);
    }

    // How often, without a break, the position has stood here one cycle earlier.
    int timesRepeated() const { return m_timesRepeated; }

    // For the side that has moved. Who repeats with a check has lost. The answer to a check ends nothing: the
    // next move shows whether the checks go on.
    MoveCode repetition() const {
        if (m_timesRepeated < REPEATS) return move_OK;
        if (m_repeatsCheck[side]) return move_LOSE;
        return m_repeatsCheck[otherSide(side)] ? move_OK : move_NULL;
    }

    // The first field of a FEN: the rows from the far one on, the first side in capitals.
    std::wstring rowsText() const {
        std::wstring text;
        for (int row = ROWS - 1; row >= 0; --row) {
            for (int cell = row * COLS; cell < (row + 1) * COLS; ++cell)
                if (type(cell))
                    text += letters(stone(cell), type(cell));
                else if (cell % COLS && !type(cell - 1))
                    ++text.back();
                else
                    text += L'1';
            if (row) text += L'/';
        }
        return text;
    }

protected:
    static nuvik::Board128 const& sets() { return s_sets; }

    static std::wstring letters(STONE owner, STONE_TYPE type) {
        std::wstring const capitals(PIECES[type - FIRST_TYPE].letters);
        return owner == STONE_X ? capitals : mylb::lowerCase(capitals);
    }

    // Cuts the letters of a piece off the front of a text. STONE_FREE: there are none.
    static std::pair<STONE, STONE_TYPE> cutPiece(std::wstring_view& text) {
        for (int type = FIRST_TYPE; isKind(type); ++type)
            for (STONE const owner : {STONE_X, STONE_O})
                if (std::wstring const name = letters(owner, STONE_TYPE(type)); text.starts_with(name)) {
                    text.remove_prefix(name.size());
                    return {owner, STONE_TYPE(type)};
                }
        return {STONE_FREE, type_STONE};
    }

    // Onto an empty board. False: the text doesn't fill it exactly.
    bool readRows(std::wstring_view text) {
        int row = ROWS - 1, col = 0;
        while (!text.empty()) {
            if (auto const [owner, type] = cutPiece(text); isSide(owner)) {
                if (col >= COLS) return false;
                put(row * COLS + col++, owner, type);
                continue;
            }
            if (text[0] == L'/' && col == COLS && row > 0) {
                --row;
                col = 0;
            } else if (text[0] >= L'1' && text[0] - L'0' <= COLS - col) {
                col += text[0] - L'0';
            } else {
                return false;
            }
            text.remove_prefix(1);
        }
        return row == 0 && col == COLS;
    }

    void take(int cell, STONE owner) {
        toggle(cell, owner, type(cell));
        m_types[cell] = type_STONE;
    }

    void endTurn() {
        side = otherSide(side);
        // Neither the start nor the position after the first move counts for a repetition.
        m_earlier.add(m_earlier.size() ? key() : 0);
        m_timesRepeated = 0;
        while (m_timesRepeated < REPEATS && m_earlier.ago(CYCLE * (m_timesRepeated + 1)) == key())
            ++m_timesRepeated;
        m_repeatsCheck[side] = m_timesRepeated && static_cast<Rules const&>(*this).isInCheck(side);
    }

    uint64_t m_key = 0;

private:
    void toggle(int cell, STONE owner, STONE_TYPE type) {
        Set const bit = Set::of(cell);
        m_sides[owner] = m_sides[owner] ^ bit;
        m_kinds[type - FIRST_TYPE] = m_kinds[type - FIRST_TYPE] ^ bit;
        m_key ^= hashKey(cell, owner, type);
    }

    static inline nuvik::Board128 const& s_sets = nuvik::Board128::of(ROWS, COLS);

    Set m_sides[2], m_kinds[KINDS];
    uint8_t m_types[CELLS] = {};
    uint8_t m_timesRepeated = 0;
    bool m_repeatsCheck[2] = {}; // at its last turn the side was in a check that it had been in before
    RecentKeys<CYCLE * REPEATS + 1> m_earlier;
};
