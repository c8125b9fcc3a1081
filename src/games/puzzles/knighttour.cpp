#include "games/puzzles/knighttour.h"

#include "base/numbers.h"
#include "base/random.h"
#include "core/play/engine.h"
#include "core/play/env.h"
#include "games/settings.h"

#include <algorithm>
#include <cstdio>

KnightTour::KnightTour()
    : PuzzleGame(settings::KnightTour) {
    m_canGiveUp = true;
    m_availableMarkFlags = show_FREE_TARGETS;
    offerSizes();
}

// ----- the start

std::wstring KnightTour::makeStart() {
    for (;;)
        if (int const square = mylb::getMyRandValue(m_rows * m_cols); knightTour::canStart(m_rows, square))
            return std::to_wstring(square);
}

bool KnightTour::readStart(std::wstring const& text) {
    m_startSquare = mylb::toInt(text);
    return text == std::to_wstring(m_startSquare) && knightTour::canStart(m_rows, m_startSquare);
}

void KnightTour::layOut() {
    m_path.clear();
    visit(m_startSquare);
}

// ----- moves

void KnightTour::visit(int square) {
    m_path.push_back(square);
    m_pBoard->m_cells[square].m_stone = STONE_X;
    m_pBoard->m_cells[square].m_type = type_KNIGHT;
}

int KnightTour::legalMoves(XMove* list, STONE) {
    int count = 0;
    for (CELL const* const target : m_pBoard->m_cells[m_path.back()].m_knightCells)
        if (target && target->isFree()) list[count++] = {m_path.back(), target->m_index};
    return count;
}

MoveCode KnightTour::play(XMove move, int) {
    m_pBoard->m_cells[move.from].m_stone = STONE_BLOCKED;
    m_pBoard->m_cells[move.from].m_type = type_STONE;
    visit(move.to);
    if (m_pBoard->m_cells[move.to].isFreeHorseMove()) return move_AGAIN;
    return std::ssize(m_path) == m_pBoard->m_cellCount ? move_WIN : move_LOSE;
}

std::wstring KnightTour::getStoneInfoText() const {
    return std::to_wstring(m_path.size()) + L" of " + std::to_wstring(m_pBoard->m_cellCount);
}

// ----- help

std::optional<knightTour::Tour> KnightTour::tour() {
    bool const isOnTour = std::ranges::mismatch(m_path, m_tour).in1 == m_path.end();
    if (isOnTour && std::ssize(m_tour) == m_pBoard->m_cellCount) return m_tour;
    auto const tour = knightTour::solveKnightTour(m_rows, m_path);
    if (!tour || tour->empty()) return tour;
    std::puts(knightTour::print(m_rows, *tour).c_str());
    return m_tour = *tour;
}

void KnightTour::advise() {
    if (!MyEnv::pMe) return;
    auto const tour = this->tour();
    if (!tour)
        MyEnv::pMe->message(mylb::getText(L"knight_tour_unknown"));
    else if (tour->size() > m_path.size())
        MyEnv::pMe->message(m_pBoard->m_cells[(*tour)[m_path.size()]].toString(m_notation));
    else
        MyEnv::pMe->message(L"No solution, undo some moves.");
}

void KnightTour::giveUp() {
    XEngine::pMe->takeBackAll(false); // which wipes the cells, so it comes first
    for (int step = 0; int square : tour().value_or(m_path)) m_pBoard->m_cells[square].m_mark = ++step;
    showChange();
}
