// Every game that is built: a block for each family, with its includes and a line a game.
#include "games/registry.h"

#include "core/diagram/sandbox.h"
#include "core/game/basegame.h"
#include "games/settings.h"

#include <algorithm>

namespace {

struct Entry {
    GameSettings const* settings;
    std::unique_ptr<BaseGame> (*make)();
};
std::vector<Entry> entries;

template<class Game>
bool enter(GameSettings const& settings) {
    entries.push_back({&settings, []() -> std::unique_ptr<BaseGame> { return std::make_unique<Game>(); }});
    Sandbox::enrol(settings.code, entries.back().make);
    return true;
}

} // namespace

// A game's class is named like its row of settings.
#define GAME(Class) [[maybe_unused]] static bool const entered##Class = enter<Class>(settings::Class)

// ----- amazons
#include "games/amazons/amazons.h"
GAME(Amazons);

// ----- ataxx
#include "games/ataxx/ataxx.h"
GAME(Ataxx);
GAME(Hexagon);
GAME(QuadWrangle);

// ----- backgammon
#include "games/backgammon/backgammon.h"
GAME(Backgammon);
GAME(Narde);

// ----- bluegray
#include "games/bluegray/grayblue.h"
GAME(GrayBlue);

// ----- breakthrough
#include "games/breakthrough/breakthrough.h"
GAME(Breakthrough);

// ----- camelot
#include "games/camelot/camelot.h"
GAME(Camelot);
GAME(Cam);
GAME(Camette);
GAME(Chivalry);

// ----- cavalieri
#include "games/cavalieri/cavalieri.h"
GAME(Cavalieri_all_assalto);

// ----- chad
#include "games/chad/chad.h"
GAME(Chad);

// ----- chess
#include "games/chess/chess.h"
#include "games/chess/chessbase.h"
#include "games/chess/shakti.h"
GAME(Chess);
GAME(BerolinaChess);
GAME(Shakti);

// ----- draughts
#include "games/draughts/games.h"
GAME(ArgentinianCheckers);
GAME(ArmenianCheckers);
GAME(AmericanCheckersGiveAway);
GAME(AmericanCheckers);
GAME(BrazilianCheckers);
GAME(BrazilianGiveAwayCheckers);
GAME(Brazilian2StepCheckers);
GAME(CanadaCheckers);
GAME(MalaysianCheckers);
GAME(CrowdedCheckers);
GAME(Checkers80Cells);
GAME(Checkers80GiveAwayCells);
GAME(CrodaCheckers);
GAME(CzechCheckers);
GAME(DameoCheckers);
GAME(DiagonalCheckers);
GAME(DiagonalCheckersGiveAway);
GAME(FilipinoCheckers);
GAME(GermanCheckers);
GAME(GermanGiveAwayCheckers);
GAME(HexDame);
GAME(InternationalCheckers);
GAME(InternationalGiveAwayCheckers);
GAME(ItalianCheckers);
GAME(NorthCheckers);
GAME(OssetianCheckers);
GAME(PoolCheckers);
GAME(PoolCheckersGiveAway);
GAME(PortugueseCheckers);
GAME(PortugueseGiveAwayCheckers);
GAME(PskovCheckers);
GAME(RussianCheckers);
GAME(RussianGiveAwayCheckers);
GAME(Russian2StepCheckers);
GAME(RussianTowerCheckers);
GAME(BrazilianTowerCheckers);
GAME(SpanishCheckers);
GAME(SpanishGiveAwayCheckers);
GAME(SparseCheckers);
GAME(SriLankaCheckers);
GAME(ThaiCheckers);
GAME(TurkishCheckers);
GAME(ItalianGiveAwayCheckers);
GAME(ThaiGiveAwayCheckers);
GAME(FrisianCheckers);
GAME(HarzdameCheckers);
GAME(GothicCheckers);
GAME(KruznoCheckers);
GAME(CanadaGiveAwayCheckers);

// ----- go
#include "games/go/go.h"
GAME(Go);

// ----- gomoku
#include "games/gomoku/gomoku.h"
GAME(Gomoku);
GAME(Renju);
GAME(Pente);
GAME(KPente);

// ----- halma
#include "games/halma/halma.h"
GAME(Halma);

// ----- loa
#include "games/loa/foa.h"
#include "games/loa/loa.h"
GAME(Loa);
GAME(Foa);

// ----- morris
#include "games/morris/morris.h"
GAME(NineMenMorris);
GAME(TwleveMenMorris);

// ----- musketeers
#include "games/musketeers/musketeers.h"
GAME(Musketeers);

// ----- othello
#include "games/othello/othello.h"
#include "games/othello/troll.h"
GAME(Othello);
GAME(OthelloReverse);
GAME(Annexation);
GAME(MacBeth);
GAME(Troll);

// ----- puzzles
#include "games/puzzles/emptypuzzles.h"
#include "games/puzzles/knighttour.h"
#include "games/puzzles/mine.h"
#include "games/puzzles/puzzle15.h"
#include "games/puzzles/samegame.h"
GAME(KnightTour);
GAME(MatchingPairs);
GAME(Mine);
GAME(Peg);
GAME(Puzzle15);
GAME(SameGame);

// ----- shogi
#include "games/eastern/shogi.h"
GAME(Shogi);

// ----- small
#include "games/small/barrier.h"
#include "games/small/bluenile.h"
#include "games/small/catsdogs.h"
#include "games/small/clobber.h"
#include "games/small/entropy.h"
#include "games/small/isola.h"
#include "games/small/neutron.h"
#include "games/small/zonesh.h"
GAME(Barrier);
GAME(Bluenile);
GAME(CatsDogs);
GAME(Clobber);
GAME(Entropy);
GAME(Isola);
GAME(Neutron);
GAME(Zonesh);

// ----- sokoban
#include "games/sokoban/sokoban.h"
GAME(Sokoban);

// ----- stack4
#include "games/stack4/stack4.h"
GAME(Stack4);

// ----- sudoku
#include "games/sudoku/sudoku.h"
GAME(Sudoku);

// ----- tafl
#include "games/tafl/tafl.h"
GAME(Tablut);
GAME(Tawlbwrdd);
GAME(Hnefatafl);
GAME(Brandub);
GAME(ArdRi);
GAME(Papillon);
GAME(Breakthru);

// ----- xiangqi
#include "games/eastern/xiangqi.h"
GAME(Xiangqi);

// ----- making them

std::vector<std::unique_ptr<BaseGame>> makeGames() {
    std::vector<std::unique_ptr<BaseGame>> games;
    for (GameSettings const* const row : settings::MENU_ORDER)
        if (auto const entry = std::ranges::find(entries, row, &Entry::settings); entry != entries.end())
            games.push_back(entry->make());
    return games;
}

std::vector<std::unique_ptr<BaseGame>> makeUnlistedGames() {
    std::vector<std::unique_ptr<BaseGame>> games;
    for (Entry const& entry : entries)
        if (!std::ranges::count(settings::MENU_ORDER, entry.settings)) games.push_back(entry.make());
    return games;
}
