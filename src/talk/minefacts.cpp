#include "talk/minefacts.h"

#include "base/numbers.h"
#include "core/play/xbase.h"
#include "talk/answer.h"
#include "talk/mineproof.h"
#include "talk/namedcells.h"
#include "talk/onboard.h"
#include "talk/puzzlefacts.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <map>
#include <optional>

using std::wstring;

namespace chat {

using namespace mines;

namespace {

constexpr size_t CELLS_LISTED = 8;

wstring namesOf(Cells const& cells) {
    std::vector<wstring> names;
    for (int const cell : cells)
        names.push_back(board().m_cells[cell].toString(XBase::me()->m_pGame->m_notation));
    return listOf(names, CELLS_LISTED);
}

Cells flagged() {
    Cells cells;
    for (CELL const& cell : board().cells())
        if (hasFlag(cell)) cells.insert(cell.m_index);
    return cells;
}

Cells common(Cells const& a, Cells const& b) {
    Cells both;
    std::ranges::set_intersection(a, b, std::inserter(both, both.end()));
    return both;
}

// Null: none yet.
CELL const* mineHit() {
    auto const cells = board().cells();
    auto const hit = std::ranges::find_if(
        cells, [](CELL const& cell) { return cell.m_available == available_NO && cell.m_type == type_MINE; });
    return hit == cells.end() ? nullptr : &*hit;
}

wstring const NOTHING_OPEN =
    L"Nothing is open yet, so click anywhere: the first click is a guess. If it hits a mine, "
    L"\"undo\" takes it back.";

int mineCount(BaseGame const& game) {
    wstring const total = game.getStoneInfoText(); // "of 10"
    return mylb::toInt(total.substr(total.find(L' ') + 1));
}

// Of a mine, by cell: what the worst number beside it says, or else how many mines there are for the rest.
std::map<int, double> risksOf(BaseGame const& game, Proof const& proof) {
    std::map<int, double> risks;
    for (Clue const& clue : cluesBeside(proof))
        for (int const cell : clue.cells)
            risks[cell] = std::max(risks[cell], double(clue.mines) / double(clue.cells.size()));
    Cells unknown;
    for (CELL const& cell : board().cells())
        if (!isOpened(cell) && !proof.safe.contains(cell.m_index) && !proof.mines.contains(cell.m_index))
            unknown.insert(cell.m_index);
    for (int const cell : unknown)
        risks.try_emplace(cell, (mineCount(game) - double(proof.mines.size())) / double(unknown.size()));
    return risks;
}

wstring percent(double share) { return std::to_wstring(std::lround(100 * share)) + L"%"; }

// Of the cells without a flag; nothing: it is known of every one.
std::optional<std::pair<int, double>> leastRisk(BaseGame const& game, Proof const& proof) {
    auto risks = risksOf(game, proof);
    std::erase_if(risks, [](auto const& risk) { return hasFlag(board().m_cells[risk.first]); });
    auto const least = std::ranges::min_element(risks, {}, [](auto const& risk) { return risk.second; });
    return least == risks.end() ? std::nullopt : std::optional(*least);
}

wstring tellLeastRisk(BaseGame const& game, Proof const& proof) {
    auto const least = leastRisk(game, proof);
    if (!least) return {};
    auto const [cell, risk] = *least;
    return L"At a glance, the risk is least on " + namesOf({cell}) + L": " + percent(risk) + L".";
}

wstring sharePerCell(BaseGame const& game) { return percent(mineCount(game) / double(board().m_cellCount)); }

bool isNothingOpen() { return std::ranges::none_of(board().cells(), isOpened); }

// A number beside the cell that tells it by itself, now that the others are known.
wstring reasonFor(CELL const& cell, BaseGame const& game, Proof const& proof) {
    bool const isSafe = proof.safe.contains(cell.m_index);
    for (CELL const* const clue : cell.m_neighbours) {
        if (!clue || !isOpened(*clue)) continue;
        Cells mines, possible;
        for (CELL const* const next : clue->m_neighbours) {
            if (!next || isOpened(*next) || proof.safe.contains(next->m_index)) continue;
            possible.insert(next->m_index);
            if (proof.mines.contains(next->m_index)) mines.insert(next->m_index);
        }
        wstring const number =
            L"the " + std::to_wstring(clue->m_mark) + L" on " + clue->toString(game.m_notation);
        if (isSafe && int(mines.size()) == clue->m_mark)
            return number +
                   (mines.empty() ? L" touches no mine" : L" has all its mines already: " + namesOf(mines));
        if (!isSafe && int(possible.size()) == clue->m_mark)
            return number + L" touches no more cells that can hide one";
    }
    return L"the numbers prove it";
}

// Empty: the numbers don't tell.
wstring verdictOn(CELL const& cell, BaseGame const& game, Proof const& proof) {
    wstring const name = cell.toString(game.m_notation);
    if (isOpened(cell))
        return name + L" is open. Mines that touch it: " + std::to_wstring(cell.m_mark) + L".";
    bool const isSafe = proof.safe.contains(cell.m_index);
    if (!isSafe && !proof.mines.contains(cell.m_index)) return {};
    return name + (isSafe ? L" is safe: " : L" hides a mine: ") + reasonFor(cell, game, proof) + L".";
}

wstring riskOn(Cells const& cells, BaseGame const& game, Proof const& proof) {
    if (cells.empty()) return {};
    auto const risks = risksOf(game, proof);
    double worst = 0;
    for (int const cell : cells) worst = std::max(worst, risks.at(cell));
    return L"The numbers don't tell what is on " + namesOf(cells) + L". At a glance, the risk of a mine is " +
           (cells.size() > 1 ? L"at most " : L"") + percent(worst) + L".";
}

} // namespace

wstring safeCells(BaseGame const& game) {
    if (game.m_isEnded) return L"The game is over. \"restart\" begins another.";
    if (isNothingOpen()) return NOTHING_OPEN;
    Proof const proof = prove();
    auto const& [safe, mines] = proof;
    return (safe.empty() ? L"The numbers prove no cell safe, so you must guess. " + tellLeastRisk(game, proof)
                         : L"The numbers prove that these are safe: " + namesOf(safe) + L".") +
           (mines.empty() ? L"" : L" Here they prove mines: " + namesOf(mines) + L".");
}

wstring mineCells(BaseGame const& game) {
    if (game.m_isEnded) return fatalClick(game);
    Cells const mines = prove().mines;
    return mines.empty() ? L"The numbers prove no mine yet. I don't look at the hidden ones."
                         : L"The numbers prove mines here: " + namesOf(mines) + L".";
}

wstring mustGuess(BaseGame const& game) {
    if (game.m_isEnded) return fatalClick(game);
    if (isNothingOpen()) return NOTHING_OPEN;
    Proof const proof = prove();
    return proof.safe.empty()
               ? L"Now you must: the numbers prove no cell safe. " + tellLeastRisk(game, proof)
               : L"Now you needn't: the numbers prove that there is a safe cell. To see it, ask \"Which "
                 L"cells are safe?\"";
}

wstring isCellSafe(BaseGame const& game, wstring const& question) {
    auto const cells = cellsNamedIn(question);
    if (cells.empty() || cells.size() > CELLS_LISTED)
        return riskOfMine(game, {}) + L" If you mean a certain cell, name it.";
    Proof const proof = prove();
    wstring answer;
    Cells unproved;
    for (CELL const* const cell : cells) {
        wstring const verdict = verdictOn(*cell, game, proof);
        append(answer, L" ", verdict);
        if (verdict.empty()) unproved.insert(cell->m_index);
    }
    append(answer, L" ", riskOn(unproved, game, proof));
    return answer;
}

wstring whyProved(BaseGame const& game, wstring const& question) {
    if (!cellsNamedIn(question).empty()) return isCellSafe(game, question);
    if (game.m_isEnded) return fatalClick(game);
    Proof const proof = prove();
    Cells const& found = proof.safe.empty() ? proof.mines : proof.safe;
    return found.empty() ? L"" : L"Here " + verdictOn(board().m_cells[*found.begin()], game, proof);
}

wstring riskOfMine(BaseGame const& game, wstring const& question) {
    size_t const named = cellsNamedIn(question).size();
    if (named > 0 && named <= CELLS_LISTED) return isCellSafe(game, question);
    if (game.m_isEnded || !isNothingOpen()) return safeCells(game);
    return L"Each cell hides a mine with a chance of " + sharePerCell(game) +
           L", in the corner as in the middle.";
}

CELL const* cellToOpen(BaseGame const& game) {
    Proof const proof = prove();
    if (!proof.safe.empty()) return board().cell(*proof.safe.begin());
    auto const least = leastRisk(game, proof);
    return least ? board().cell(least->first) : nullptr;
}

wstring countMines(BaseGame const& game, wstring const& question) {
    auto const cells = cellsNamedIn(question);
    if (cells.size() == 1 && !isOpened(*cells.front())) // "round d4"
        return L"The numbers don't tell that yet: open " + namesOf({cells.front()->m_index}) +
               L", and it shows how many mines touch it.";
    if (!cells.empty() && cells.size() <= CELLS_LISTED) return isCellSafe(game, question);
    int const mines = mineCount(game), flags = int(flagged().size());
    wstring const all =
        L"There are " + std::to_wstring(mines) + L" mines, in " + sharePerCell(game) + L" of the cells";
    if (flags == 0) return all + L", and no flag is set.";
    return all + L". You have flagged " + std::to_wstring(flags) +
           (flags > mines ? L", so at least one flag is wrong."
                          : L", so " + std::to_wstring(mines - flags) + L" are left.");
}

wstring wrongFlags(BaseGame const& game) {
    Cells const flags = flagged();
    if (game.m_isEnded && (flags.empty() || !mineHit())) return L"No flag was wrong.";
    if (game.m_isEnded) return L"These flags stood on no mine: " + namesOf(flags) + L".";
    if (flags.empty()) return L"You haven't set a flag yet.";
    Proof const proof = prove();
    if (Cells const wrong = common(flags, proof.safe); !wrong.empty())
        return L"The numbers prove that there is no mine on " + namesOf(wrong) + L".";
    size_t const certain = common(flags, proof.mines).size();
    return certain == flags.size()
               ? L"Your flags are right: the numbers prove them all."
               : L"The numbers prove none wrong, and so many right: " + std::to_wstring(certain) + L" of " +
                     std::to_wstring(flags.size()) + L".";
}

wstring fatalClick(BaseGame const& game) {
    CELL const* const hit = mineHit();
    if (!hit)
        return (game.m_isEnded ? L"Nothing went wrong. " : L"Nothing has gone wrong yet. ") +
               wrongFlags(game);
    Proof const proof = prove();
    wstring const name = hit->toString(game.m_notation);
    if (proof.mines.contains(hit->m_index)) return L"The numbers proved the mine on " + name + L".";
    return L"The numbers didn't tell what was on " + name + L"." +
           (proof.safe.empty() ? L" It was bad luck: you had to guess."
                               : L" But they proved that these were safe: " + namesOf(proof.safe) + L".");
}

} // namespace chat
