// Makes an opening book for a game with the built-in search: make_book tools/books/NAME.txt
// resources/NAME.xml
//
// The top level continues each stem of the file; further lines branch off where moves are nearly equal, the
// earliest branches first. The same file always gives the same book. Its lines, besides comments after "#":
//   game = 21          the game's code; it is played in its usual size and variant
//   lines = 48         of the book
//   length = 10        steps of a line; one that would end in mid-turn ends before that turn
//   nodes = 1500000    the most that is searched for one move
//   near = 20          a move that is less than this behind the best may begin a branch
//   worse = 150        a line isn't good for the side that stands so much worse at its end
//   lost = 100000      may be left out: a line is dropped, even a stem's, if a side stands so much worse
//   stem = Cross: 11-15,23-18      first moves, with a name or without
#include "../bench/bareprogram.h"
#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <map>
#include <stdexcept>

namespace {

using Moves = std::vector<GAMEMOVE>;

constexpr int SYMMETRIES = 8; // of a square
constexpr int TRIES_FOR_AN_ANSWER = 4;

struct Stem {
    std::wstring name, moves;
};

struct Recipe {
    std::map<std::wstring, int> numbers;
    std::vector<Stem> stems;

    int number(wchar_t const* key) const {
        if (!numbers.contains(key))
            throw std::runtime_error("missing: " + mylb::unicodeStringToStdString(key));
        return numbers.at(key);
    }
};

// The text before and after a sign; without the sign all of it comes after.
std::pair<std::wstring, std::wstring> splitAt(std::wstring const& text, wchar_t sign) {
    size_t const at = text.find(sign);
    if (at == text.npos) return {{}, mylb::trim(text)};
    return {mylb::trim(text.substr(0, at)), mylb::trim(text.substr(at + 1))};
}

Recipe readRecipe(char const* path) {
    std::ifstream file(path);
    if (!file) throw std::runtime_error(std::string("can't read ") + path);
    Recipe recipe;
    for (std::string line; std::getline(file, line);) {
        auto const [key, value] =
            splitAt(mylb::stdStringToUnicodeString(line.substr(0, line.find('#'))), L'=');
        auto const [name, moves] = splitAt(value, L':');
        if (key == L"stem")
            recipe.stems.push_back({name, moves});
        else if (!key.empty())
            recipe.numbers[key] = mylb::toInt(value);
    }
    return recipe;
}

bool isSame(GAMEMOVE const& a, GAMEMOVE const& b) { return a.first == b.first && a.second == b.second; }

size_t commonSteps(Moves const& a, Moves const& b) {
    return size_t(std::ranges::mismatch(a, b, isSame).in1 - a.begin());
}

bool beginsWith(Moves const& moves, Moves const& stem) { return commonSteps(moves, stem) == stem.size(); }

class BookMaker : Program {
public:
    explicit BookMaker(Recipe recipe)
        : m_recipe(std::move(recipe)) {
        if (!base.setGameForCode(GAME_CODE(m_recipe.number(L"game"))))
            throw std::runtime_error("no such game");
        engine.m_handleEnd = false;
        engine.m_moveTimeLimit = 0;
        engine.m_nodeLimit = m_recipe.number(L"nodes");
        engine.m_rootMargin = m_recipe.number(L"near");
        for (BoardPlayer& player : board.m_players) {
            player.kind = player_MAN;
            player.level = game().m_levelCount - 1;
        }
        game().setEV(0);
        mylb::seedRandom(1);
    }

    std::wstring make() {
        for (Stem const& stem : m_recipe.stems) m_stems.push_back({stem.name, read(stem.moves)});
        // A long stem first: the line of a short one may run into it.
        std::vector<Line> longestFirst = m_stems;
        std::ranges::stable_sort(longestFirst, std::greater(), [](Line const& l) { return l.moves.size(); });
        for (Line const& stem : longestFirst) add(continued(stem.moves));
        for (Line const& stem : m_stems) findAnswer(stem.moves);
        while (int(m_lines.size()) < m_recipe.number(L"lines"))
            if (!addBranch({})) break;
        return xml();
    }

private:
    struct Line {
        std::wstring name;
        Moves moves;
        double value = 0; // of its end, for X
    };
    struct Choice {
        Moves moves; // the best first
        bool forced;
    };

    BaseGame& game() const { return *base.m_pGame; }

    Moves read(std::wstring const& text) {
        if (!base.movesFromString(text, {}, {}, game().getMoveNotation(), true))
            throw std::runtime_error(mylb::unicodeStringToStdString(text + L": " + base.m_errorText));
        Moves moves;
        for (XMoveH const& move : std::span(engine.m_history).first(engine.m_moveNumber))
            moves.push_back({move.to, move.from, 0, move.typeTo});
        return moves;
    }

    void play(GAMEMOVE const& move) {
        game().beforeMove(mtype_PERMANENT);
        if (engine.doMove(mtype_PERMANENT, {move.second, move.first, move.type}) == move_INVALID)
            throw std::runtime_error("the game refuses a move of its search");
    }

    void begin(Moves const& moves) {
        engine.startNewGame();
        for (GAMEMOVE const& move : moves) play(move);
    }

    Choice const& choice() {
        auto const [known, isNew] = m_choices.try_emplace({game().getHashKey(), engine.m_sideToMove});
        if (isNew) {
            game().beforeComputer();
            engine.search(engine.searchDepth());
            known->second = {engine.m_goodMoves, engine.m_nodeCount <= 1};
        }
        return known->second;
    }

    // For X. A forced move isn't searched, so what comes after it counts.
    double valueOnBoard() {
        while (!game().m_isEnded && choice().forced && !isDecided(choice().moves[0].value))
            play(choice().moves[0]);
        if (game().m_isEnded) return 0;
        return choice().moves[0].value * (engine.m_sideToMove == STONE_X ? 1 : -1);
    }

    // A search flatters the side that makes its last move, so each side gets one.
    double judged(Moves const& moves) {
        begin(moves);
        double const value = valueOnBoard();
        if (isDecided(value) || game().m_isEnded) return value;
        for (STONE const side = engine.m_sideToMove; engine.m_sideToMove == side && !game().m_isEnded;)
            play(choice().moves[0]);
        double const next = valueOnBoard();
        return isDecided(next) ? next : (value + next) / 2;
    }

    // Notes the branches that it passes.
    Line continued(Moves moves) {
        begin(moves);
        size_t wholeTurns = moves.size();
        while (int(moves.size()) < m_recipe.number(L"length") && !isDecided(choice().moves[0].value)) {
            Moves const good = choice().moves;
            for (GAMEMOVE const& other : std::span(good).subspan(1))
                m_branches.emplace(std::pair(moves.size(), good[0].value - other.value), moves)
                    ->second.push_back(other);
            play(moves.emplace_back(good[0]));
            if (engine.m_lastResult != move_AGAIN) wholeTurns = moves.size();
            if (game().m_isEnded) break;
        }
        moves.resize(wholeTurns);
        return {{}, moves, judged(moves)};
    }

    // The earliest branch that begins with these moves; false: none is left.
    bool addBranch(Moves const& stem) {
        auto const next =
            std::ranges::find_if(m_branches, [&](auto& b) { return beginsWith(b.second, stem); });
        if (next == m_branches.end()) return false;
        Moves const branch = m_branches.extract(next).mapped();
        if (isCovered(branch)) return true;
        Line const line = continued(branch);
        if (!isDecided(line.value)) add(line);
        return true;
    }

    bool isGoodFor(STONE side, Line const& line) const {
        return (side == STONE_X ? -line.value : line.value) < m_recipe.number(L"worse");
    }

    // The side that is to move after a stem should have a line that it may follow.
    void findAnswer(Moves const& stem) {
        begin(stem);
        STONE const side = engine.m_sideToMove;
        auto const answers = [&](Line const& line) {
            return beginsWith(line.moves, stem) && isGoodFor(side, line);
        };
        for (int tried = 0; tried < TRIES_FOR_AN_ANSWER; ++tried)
            if (std::ranges::any_of(m_lines, answers) || !addBranch(stem)) return;
    }

    // A line begins so, in one of the ways in which the book is matched.
    bool isCovered(Moves const& moves) const {
        for (int symmetry = 0; symmetry < SYMMETRIES; ++symmetry) {
            Moves turned = moves;
            for (GAMEMOVE& move : turned) Opening::transformMove(board, game(), move, symmetry);
            auto const begins = [&](Line const& line) { return beginsWith(line.moves, turned); };
            if (std::ranges::any_of(m_lines, begins)) return true;
        }
        return false;
    }

    std::wstring text(Moves const& moves, size_t from, size_t to, wchar_t const* separator) {
        begin(moves);
        std::vector<std::wstring> const steps = mylb::splitByWords(base.movesToString(false), L",");
        std::wstring out;
        for (size_t i = from; i < std::min(to, steps.size()); ++i)
            out += (i > from ? separator : L"") + steps[i];
        return out;
    }

    // The name of its longest named stem, and the moves that tell it from the lines before it.
    std::wstring nameFor(Moves const& moves) {
        Line named;
        for (Line const& stem : m_stems)
            if (!stem.name.empty() && stem.moves.size() > named.moves.size() && beginsWith(moves, stem.moves))
                named = stem;
        if (!named.name.empty() && !std::ranges::count(m_lines, named.name, &Line::name)) return named.name;

        size_t shared = 1;
        for (Line const& line : m_lines) shared = std::max(shared, commonSteps(line.moves, moves));
        return (named.name.empty() ? L"" : named.name + L": ") +
               text(moves, named.moves.size(), shared + 1, L" ");
    }

    void add(Line line) {
        if (isCovered(line.moves)) return;
        if (m_recipe.numbers.contains(L"lost") && std::abs(line.value) >= m_recipe.number(L"lost")) return;
        line.name = nameFor(line.moves);
        std::printf("%10.0f  %s\n", line.value, mylb::unicodeStringToStdString(line.name).c_str());
        std::fflush(stdout);
        m_lines.push_back(line);
    }

    std::wstring xml() {
        std::wstring out = L"<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<game code=\"" +
                           std::to_wstring(game().m_gameCode) + L"\">\n    <notation value=\"" +
                           std::to_wstring(game().getMoveNotation()) + L"\"/>\n";
        std::ranges::sort(m_lines, {}, &Line::name);
        for (Line const& line : m_lines) {
            Opening opening;
            opening.name = line.name;
            opening.moves = text(line.moves, 0, line.moves.size(), L",");
            opening.goodForX = isGoodFor(STONE_X, line);
            opening.goodForO = isGoodFor(STONE_O, line);
            opening.toString(out, L"    ");
        }
        return out + L"</game>\n";
    }

    Recipe m_recipe;
    std::vector<Line> m_stems, m_lines;
    std::multimap<std::pair<size_t, double>, Moves> m_branches; // by their step, then by what they lose
    std::map<std::pair<uint64_t, STONE>, Choice> m_choices;     // by position
};

} // namespace

int main(int argc, char** argv) try {
    if (argc != 3) throw std::runtime_error("usage: make_book STEMS BOOK");
    std::wstring const book = std::make_unique<BookMaker>(readRecipe(argv[1]))->make();
    if (!(std::ofstream(argv[2]) << mylb::unicodeStringToStdString(book) << std::flush))
        throw std::runtime_error(std::string("can't write ") + argv[2]);
} catch (std::runtime_error const& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
