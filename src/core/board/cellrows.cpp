// The rows through a cell, as the five-in-a-row games judge them.
#include "core/board/cell.h"

#include <algorithm>

namespace {

// One direction of each line, then their opposites.
constexpr int DIRECTION[] = {0, 2, 4, 6, 1, 3, 5, 7};

constexpr int ROW_DONE = 41;

// A pattern code that only gets better, or is overruled; a finished row stays.
class Code {
public:
    Code(int& code, MoveRowPos const* table)
        : m_code(code)
        , m_table(table) {}

    void set(int code) {
        if (m_code != ROW_DONE) m_code = code;
    }
    void raise(int code) { m_code = std::max(m_code, code); }
    void setIfWorthMore(int code) {
        if (isWorthMore(code)) set(code);
    }
    bool isWorthMore(int code) const { return m_table[code].attack > m_table[m_code].attack; }
    operator int() const { return m_code; }

private:
    int& m_code;
    MoveRowPos const* m_table;
};

void raise(int& code, int to) { code = std::max(code, to); }

// Looks along a direction past one free cell; returns the free cell where the row can grow, or null.
CELL* lookAlong(CELL const& from, STONE stone, int direction, LineStats& stats) {
    stats = {};
    CELL* end = nullptr;
    bool gapBefore = false;
    for (CELL* cell = from.m_neighbours[direction]; cell; cell = cell->m_neighbours[direction]) {
        if (cell->m_stone == stone) {
            ++stats.stones;
            if (cell->m_capturable[stone])
                stats.capturable += cell->m_capturable[stone];
            else
                ++stats.safe;
            if (gapBefore) {
                stats.breaks = 1;
                end = nullptr;
            } else if (!stats.breaks) {
                ++stats.run;
            }
            gapBefore = false;
        } else if (!cell->isFree()) {
            break;
        } else if (stats.breaks) {
            end = cell;
            CELL const* const next = cell->m_neighbours[direction];
            stats.room = next && next->isFree();
            break;
        } else if (gapBefore) {
            stats.room = 1;
            break;
        } else {
            gapBefore = true;
            end = cell;
        }
    }
    stats.openEnds = end != nullptr;
    return end;
}

} // namespace

int CELL::checkCell(STONE stone, int goal, MoveRowPos const* table, MOVE_ROW_TYPE overline) {
    STONE const enemy = otherSide(stone);
    int const lines = m_dimension / 2;
    int* const rows = m_rowCount[stone];
    m_rowType[stone] = 0;
    m_isActive[stone] = false;
    for (auto& counts : m_rowCount) std::ranges::fill(counts, 0);

    Code code(m_rowType[stone], table);
    int& second = m_rowType2[stone];
    CELL* ends[8] = {};
    for (int i = 0; i < 2 * lines; ++i) ends[i] = lookAlong(*this, stone, DIRECTION[i], m_dirLines[stone][i]);

    int longest = 0, splitThrees = 0;
    for (int i = 0; i < lines; ++i) {
        LineStats const &a = m_dirLines[stone][i], &b = m_dirLines[stone][i + lines];
        LineStats& line = m_lines[stone][i];
        line.safe = a.safe + b.safe + 1;
        line.run = a.run + b.run + 1;
        line.stones = a.stones + b.stones + 1;
        line.breaks = a.breaks + b.breaks;
        line.openEnds = a.openEnds + b.openEnds;
        line.room = a.room + b.room;
        line.capturable = a.capturable + b.capturable + 2 * m_capturable[stone] -
                          m_dirCaptures[enemy][DIRECTION[i]] - m_dirCaptures[enemy][DIRECTION[i + lines]];
        longest = std::max(longest, line.run);

        bool const halfOpenPair = !line.breaks && line.stones == 2 && line.openEnds == 1;
        int const threats = line.capturable + halfOpenPair + m_capturable[stone];
        bool const safe = threats == 0;

        if (line.run > goal) {
            ++rows[goal + 1];
            code.set(safe || line.safe > goal ? int(overline) : 40);
        } else if (line.run == goal) {
            ++rows[goal];
            code.set(safe ? ROW_DONE : 8);
            m_rowType2[enemy] = ROW_DONE;
        } else if (!line.openEnds && line.stones + line.breaks < goal) {
            line.safe = line.stones = 0; // closed, can't grow
        } else if (line.safe == goal) {
            ++rows[goal];
            code.set(line.breaks > 1 ? 22 : 6);
        } else if (line.stones >= goal) {
            // Long enough once its gap is filled.
            if (line.run == 4) {
                ++rows[goal - 1];
                code.set(safe ? 26 : 11);
            } else {
                if (safe) ++rows[goal];
                code.set(safe ? 6 : 11);
            }
            m_rowType2[enemy] = ROW_DONE;
        } else if (line.stones == goal - 1) {
            m_isActive[stone] = true;
            if (safe && line.breaks < 2) {
                ++rows[goal - 1];
                if (line.openEnds == 1) {
                    raise((ends[i] ? ends[i] : ends[i + lines])->m_rowType2[stone], 26);
                    line.breaks ? code.raise(25) : code.set(5);
                    raise(second, 26);
                } else if (line.openEnds == 2) {
                    code.setIfWorthMore(line.breaks ? 27 : 26);
                    if (line.breaks) raise(second, 26);
                    raise(ends[i]->m_rowType2[enemy], 26);
                    raise(ends[i + lines]->m_rowType2[enemy], 26);
                }
            } else if (threats > 0 && line.breaks == 0) {
                code.raise(4);
                raise(second, 26);
            } else if (threats > 0 && line.breaks == 1) {
                code.raise(14);
            }
        } else if (line.stones == goal - 2 && line.openEnds == 2 && safe && line.room > 0) {
            if (line.breaks < 2) {
                ++rows[goal - 2];
                raise(second, 19);
                code.raise(line.breaks ? 12 : 13);
            }
        } else if (line.stones == goal - 3 && line.openEnds == 2 && line.room == 2) {
            splitThrees += line.breaks == 1;
            if (threats > 0) ++rows[goal - 3];
        }
    }

    int const fours = rows[goal - 1], fives = rows[goal], threes = rows[goal - 2];
    if (fours || threes) m_isActive[stone] = true;
    if (m_capturable[stone]) return longest;

    // Several rows at once.
    auto const setDouble = [&] {
        if (code < 21) code.setIfWorthMore(21);
    };
    if (fours >= 2) {
        if (code.isWorthMore(21)) code.set(code == 26 ? 39 : 21);
    } else if (fours + fives >= 2) {
        setDouble();
    } else if (fours == 1 && threes > 0) {
        if (code == 26) {
            code.set(38);
        } else {
            code.set(20);
            second = ROW_DONE;
        }
    } else if (fours == 0 && threes >= 2) {
        code.setIfWorthMore(19);
    } else if (fives + threes > 1) {
        setDouble();
    } else if (splitThrees > 1 && threes > 0) {
        code.set(18);
    }
    return longest;
}
