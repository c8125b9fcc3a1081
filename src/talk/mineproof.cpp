#include "talk/mineproof.h"

#include "core/play/xbase.h"

#include <algorithm>
#include <iterator>

namespace chat::mines {

// The mine that ended the game stands on an opened cell.
bool isOpened(CELL const& cell) { return cell.m_available == available_NO && cell.m_type != type_MINE; }
bool hasFlag(CELL const& cell) { return cell.m_type == type_FLAG; }

std::vector<Clue> cluesBeside(Proof const& proof) {
    std::vector<Clue> clues;
    for (CELL const& cell : XBase::me()->m_pBoard->cells()) {
        if (!isOpened(cell)) continue;
        Clue clue{{}, cell.m_mark};
        for (CELL const* const next : cell.m_neighbours) {
            if (!next || isOpened(*next) || proof.safe.contains(next->m_index)) continue;
            if (proof.mines.contains(next->m_index))
                --clue.mines;
            else
                clue.cells.insert(next->m_index);
        }
        if (!clue.cells.empty()) clues.push_back(std::move(clue));
    }
    return clues;
}

// Each clue alone, and what one says beyond another that lies within it.
Proof prove() {
    Proof proof;
    for (size_t known = 1, before = 0; known != before;) {
        before = proof.safe.size() + proof.mines.size();
        std::vector<Clue> const clues = cluesBeside(proof);
        auto const conclude = [&](Cells const& cells, int mines) {
            if (mines == 0) proof.safe.insert(cells.begin(), cells.end());
            if (mines == int(cells.size())) proof.mines.insert(cells.begin(), cells.end());
        };
        for (Clue const& clue : clues) {
            conclude(clue.cells, clue.mines);
            for (Clue const& part : clues) {
                if (!std::ranges::includes(clue.cells, part.cells)) continue;
                Cells rest;
                std::ranges::set_difference(clue.cells, part.cells, std::inserter(rest, rest.end()));
                if (!rest.empty()) conclude(rest, clue.mines - part.mines);
            }
        }
        known = proof.safe.size() + proof.mines.size();
    }
    return proof;
}

} // namespace chat::mines
