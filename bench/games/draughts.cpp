// Draughts: the computer's move at the top level on each kind of board, at the start, in a middle game and in
// an ending; what a position costs to judge; and how long the longest captures take to find.
#include "bareprogram.h"
#include "base/random.h"
#include "base/text.h"
#include "games/draughts/evaluator.h"
#include "games/settings.h"
#include "measure.h"

using namespace draughts;

namespace {

void search(Program& program, char const* what) {
    XEngine& engine = program.engine;
    BaseGame& game = *program.base.m_pGame;
    int const depth =
        std::min((game.m_levelCount - 1) * game.m_levelDepthFactor + game.m_levelDepthOffset, ROOT_LEVEL);
    engine.m_searchStart = std::chrono::steady_clock::now();
    double const seconds = secondsOf([&] { engine.search(depth); });
    std::wstring best;
    program.board.toString(best, notation_AN, engine.m_bestLine[ROOT_LEVEL], L'-');
    std::printf("%-24s %-7s depth %2d %-8s %10d nodes %7.3f s\n",
                mylb::unicodeStringToStdString(game.m_displayName).c_str(), what, depth,
                mylb::unicodeStringToStdString(best).c_str(), engine.m_nodeCount, seconds);
    std::fflush(stdout);
}

// Two kings each, on the first and the last cells in use.
std::wstring ending(BaseBoard const& board) {
    std::vector<int> cells;
    for (CELL const& cell : board.cells())
        if (cell.m_available != available_NEVER) cells.push_back(cell.m_index);
    std::wstring text(board.m_cellCount + 1, L'.');
    text[0] = L'x';
    text[cells[1] + 1] = text[cells[2] + 1] = L'X';
    text[cells.end()[-3] + 1] = text[cells.end()[-6] + 1] = L'O';
    return text;
}

void searches(Program& program) {
    for (int const code : {25, 21, 24, 20, 27, 32, 253}) {
        BaseGame* const game = program.base.getGame(GAME_CODE(code));
        program.base.setGame(game);
        mylb::seedRandom(3);
        program.engine.startNewGame();
        game->setEV(0);
        search(program, "start");
        game->setLevel(2);
        while (program.engine.m_moveNumber < 20) program.engine.computer(mtype_PERMANENT);
        search(program, "middle");
        program.engine.startNewGame(ending(program.board), {});
        search(program, "ending");
    }
}

// Won endings: a short win is to be found at once.
void wins(Program& program) {
    for (auto const& [code, fen] : std::initializer_list<std::pair<GAME_CODE, wchar_t const*>>{
             {settings::RussianCheckers.code, L"W:WKc1,Ke1,a3,h2,g3:BKb8"},
             {settings::RussianCheckers.code, L"W:WKc1,Ke1,Kg1,Ka3:BKh8"},
             {settings::GermanGiveAwayCheckers.code, L"B:BKa3,Kg3,c5,b6,f6,e7,b8,f8,h8:Wh6"},
             {settings::InternationalCheckers.code, L"W:WK46,K47,36,45:BK1,K2,15"}}) {
        program.base.setGameForCode(code);
        if (program.base.m_pGame->fromFEN(fen)) search(program, "won");
    }
}

template<int WORDS>
void judging(int gameCode, char const* name) {
    Field<WORDS> const field(rulesOf(gameCode));
    Evaluator<Position<WORDS>> const evaluator(gameCode, field);
    Position<WORDS> const position = Position<WORDS>::start(field);
    constexpr int CALLS = 2'000'000;
    double volatile value = 0;
    double const seconds = secondsOf([&] {
        for (int i = 0; i < CALLS; ++i) value = value + evaluator.value(position, i % 4, i % 2);
    });
    std::printf("judging a position of %-14s %6.1f ns\n", name, seconds / CALLS * 1e9);
}

// A king among as many single men as there is room for.
template<int WORDS>
void longestCapture(int gameCode, int width, char const* name) {
    Field<WORDS> const field(rulesOf(gameCode));
    Position<WORDS> position(field);
    position.put(0, true, 0);
    for (int cell : field.playing - field.border)
        if (cell / width % 2) position.put(1, false, cell);
    StepList steps;
    double const seconds = secondsOf([&] { position.moves(0, steps); });
    std::printf("a king among %2d men of %-13s %6.2f ms\n", position.pieces[1].count(), name, seconds * 1000);
}

} // namespace

int main() {
    judging<1>(25, "Russian");
    judging<2>(20, "international");
    judging<3>(27, "Canadian");
    judging<1>(32, "Turkish");
    judging<1>(253, "HexDame");
    longestCapture<2>(20, 10, "international");
    longestCapture<3>(27, 12, "Canadian");

    Program program;
    program.engine.m_handleEnd = false;
    program.engine.m_moveTimeLimit = 60;
    wins(program);
    searches(program);
}
