// The results of a game's finished games. Columns: won by the person as X, as O, by the computer as X, as O,
// drawn, and the four wins once more. Row 0: the computer played X; row 1: the person did.
#include "base/numbers.h"
#include "base/text.h"
#include "core/game/basegame.h"

#include <algorithm>

namespace {

constexpr int ROWS = 30, COLUMNS = 9, DRAWN = 4;

int sum(int const (&score)[ROWS][COLUMNS], std::initializer_list<int> columns) {
    int total = 0;
    for (auto const& row : score)
        for (int const column : columns) total += row[column];
    return total;
}

// -1: two persons or two computers, which isn't counted.
int rowOfPlayers(BaseBoard const& board) {
    bool const manX = board.m_players[STONE_X].kind == player_MAN,
               manO = board.m_players[STONE_O].kind == player_MAN;
    return manX == manO ? -1 : manX;
}

} // namespace

void BaseGame::clearScore() {
    for (auto& row : m_scoreSummary) std::fill(std::begin(row), std::end(row), 0);
}

int BaseGame::getTotalGames(int row) const {
    int const* const counters = m_scoreSummary[row];
    return counters[0] + counters[1] + counters[2] + counters[3] + counters[DRAWN];
}

int BaseGame::getTotalWinGamesForHuman() const { return sum(m_scoreSummary, {0, 1}); }
int BaseGame::getTotalWinGamesForComputer() const { return sum(m_scoreSummary, {2, 3}); }
int BaseGame::getTotalWinGamesForHuman(STONE side) const { return sum(m_scoreSummary, {side}); }
int BaseGame::getTotalWinGamesForComputer(STONE side) const { return sum(m_scoreSummary, {2 + side}); }
int BaseGame::getTotalGamesForX() const { return sum(m_scoreSummary, {0, 2}); }
int BaseGame::getTotalGamesForO() const { return sum(m_scoreSummary, {1, 3}); }
int BaseGame::getScoreForHuman() const { return sum(m_scoreSummary, {5, 6}); }
int BaseGame::getScoreForComputer() const { return sum(m_scoreSummary, {7, 8}); }
int BaseGame::getScoreForX() const { return getTotalGamesForX(); }
int BaseGame::getScoreForO() const { return getTotalGamesForO(); }
int BaseGame::getTotalNullGames() const { return sum(m_scoreSummary, {DRAWN}); }

void BaseGame::addNullGameToSummary() {
    if (int const row = rowOfPlayers(*m_pBoard); row >= 0) ++m_scoreSummary[row][DRAWN];
}

void BaseGame::addWinGameToSummary(int winner, STONE stone) {
    int const row = rowOfPlayers(*m_pBoard);
    if (row < 0) return;
    int const column = (m_pBoard->m_players[winner].kind == player_MAN ? 0 : 2) + stone;
    ++m_scoreSummary[row][column];
    ++m_scoreSummary[row][DRAWN + 1 + column];
}

std::wstring BaseGame::gameSumToString(int row) const {
    std::wstring out = mylb::intToText(row);
    for (int const counter : m_scoreSummary[row]) out += L',' + mylb::intToText(counter);
    return out;
}

void BaseGame::gameSumFromString(std::wstring const& text) {
    std::vector<std::wstring> const fields = mylb::splitByWords(text, L",");
    int const row = fields.empty() ? -1 : mylb::toInt(fields[0]);
    if (row < 0 || row >= ROWS) return;
    for (size_t i = 0; i < COLUMNS; ++i)
        m_scoreSummary[row][i] = i + 1 < fields.size() ? mylb::toInt(fields[i + 1]) : 0;
}
