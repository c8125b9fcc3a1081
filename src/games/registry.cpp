#include "games/registry.h"

#include "games/breakthrough/breakthrough.h"
#include "games/chess/chess.h"
#include "games/draughts/games.h"
#include "games/stack4/stack4.h"

template<class... Games>
static std::vector<std::unique_ptr<BaseGame>> makeAll() {
    std::vector<std::unique_ptr<BaseGame>> games;
    (games.push_back(std::make_unique<Games>()), ...);
    return games;
}

// In the order of games/settings.h, which is that of the menus: look-ups take the first that fits.
std::vector<std::unique_ptr<BaseGame>> makeGames() {
    // One a line, so that additions merge.
    // clang-format off
    return makeAll<
        ArgentinianCheckers,
        ArmenianCheckers,
        AmericanCheckersGiveAway,
        AmericanCheckers,
        BrazilianCheckers,
        BrazilianGiveAwayCheckers,
        Brazilian2StepCheckers,
        Breakthrough,
        CanadaCheckers,
        MalaysianCheckers,
        CrowdedCheckers,
        Checkers80Cells,
        Checkers80GiveAwayCells,
        CrodaCheckers,
        Chess,
        CzechCheckers,
        DameoCheckers,
        DiagonalCheckers,
        DiagonalCheckersGiveAway,
        FilipinoCheckers,
        GermanCheckers,
        GermanGiveAwayCheckers,
        HexDame,
        InternationalCheckers,
        InternationalGiveAwayCheckers,
        ItalianCheckers,
        NorthCheckers,
        OssetianCheckers,
        PoolCheckers,
        PoolCheckersGiveAway,
        PortugueseCheckers,
        PortugueseGiveAwayCheckers,
        PskovCheckers,
        RussianCheckers,
        RussianGiveAwayCheckers,
        Russian2StepCheckers,
        RussianTowerCheckers,
        BrazilianTowerCheckers,
        SpanishCheckers,
        SpanishGiveAwayCheckers,
        SparseCheckers,
        SriLankaCheckers,
        Stack4,
        ThaiCheckers,
        TurkishCheckers>();
    // clang-format on
}
