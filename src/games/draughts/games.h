// Every draughts game by its name.
#pragma once

#include "games/draughts/game.h"
#include "games/settings.h"

template<GameSettings const& SETTINGS>
using DraughtsPosition = draughts::Position<draughts::wordsOf(SETTINGS.rows, SETTINGS.hexLongestRow),
                                            SETTINGS.sideNaming == pieces_TOWERS>;

template<GameSettings const& SETTINGS>
class Draughts : public draughts::DraughtsGame<DraughtsPosition<SETTINGS>> {
public:
    Draughts()
        : draughts::DraughtsGame<DraughtsPosition<SETTINGS>>(SETTINGS) {}
};

using ArgentinianCheckers = Draughts<settings::ArgentinianCheckers>;
using ArmenianCheckers = Draughts<settings::ArmenianCheckers>;
using AmericanCheckersGiveAway = Draughts<settings::AmericanCheckersGiveAway>;
using AmericanCheckers = Draughts<settings::AmericanCheckers>;
using BrazilianCheckers = Draughts<settings::BrazilianCheckers>;
using BrazilianGiveAwayCheckers = Draughts<settings::BrazilianGiveAwayCheckers>;
using Brazilian2StepCheckers = Draughts<settings::Brazilian2StepCheckers>;
using CanadaCheckers = Draughts<settings::CanadaCheckers>;
using MalaysianCheckers = Draughts<settings::MalaysianCheckers>;
using CrowdedCheckers = Draughts<settings::CrowdedCheckers>;
using Checkers80Cells = Draughts<settings::Checkers80Cells>;
using Checkers80GiveAwayCells = Draughts<settings::Checkers80GiveAwayCells>;
using CrodaCheckers = Draughts<settings::CrodaCheckers>;
using CzechCheckers = Draughts<settings::CzechCheckers>;
using DameoCheckers = Draughts<settings::DameoCheckers>;
using DiagonalCheckers = Draughts<settings::DiagonalCheckers>;
using DiagonalCheckersGiveAway = Draughts<settings::DiagonalCheckersGiveAway>;
using FilipinoCheckers = Draughts<settings::FilipinoCheckers>;
using GermanCheckers = Draughts<settings::GermanCheckers>;
using GermanGiveAwayCheckers = Draughts<settings::GermanGiveAwayCheckers>;
using HexDame = Draughts<settings::HexDame>;
using InternationalCheckers = Draughts<settings::InternationalCheckers>;
using InternationalGiveAwayCheckers = Draughts<settings::InternationalGiveAwayCheckers>;
using ItalianCheckers = Draughts<settings::ItalianCheckers>;
using NorthCheckers = Draughts<settings::NorthCheckers>;
using OssetianCheckers = Draughts<settings::OssetianCheckers>;
using PoolCheckers = Draughts<settings::PoolCheckers>;
using PoolCheckersGiveAway = Draughts<settings::PoolCheckersGiveAway>;
using PortugueseCheckers = Draughts<settings::PortugueseCheckers>;
using PortugueseGiveAwayCheckers = Draughts<settings::PortugueseGiveAwayCheckers>;
using PskovCheckers = Draughts<settings::PskovCheckers>;
using RussianCheckers = Draughts<settings::RussianCheckers>;
using RussianGiveAwayCheckers = Draughts<settings::RussianGiveAwayCheckers>;
using Russian2StepCheckers = Draughts<settings::Russian2StepCheckers>;
using RussianTowerCheckers = Draughts<settings::RussianTowerCheckers>;
using BrazilianTowerCheckers = Draughts<settings::BrazilianTowerCheckers>;
using SpanishCheckers = Draughts<settings::SpanishCheckers>;
using SpanishGiveAwayCheckers = Draughts<settings::SpanishGiveAwayCheckers>;
using SparseCheckers = Draughts<settings::SparseCheckers>;
using SriLankaCheckers = Draughts<settings::SriLankaCheckers>;
using ThaiCheckers = Draughts<settings::ThaiCheckers>;
using TurkishCheckers = Draughts<settings::TurkishCheckers>;
using ItalianGiveAwayCheckers = Draughts<settings::ItalianGiveAwayCheckers>;
using ThaiGiveAwayCheckers = Draughts<settings::ThaiGiveAwayCheckers>;
using FrisianCheckers = Draughts<settings::FrisianCheckers>;
using HarzdameCheckers = Draughts<settings::HarzdameCheckers>;
using GothicCheckers = Draughts<settings::GothicCheckers>;
using KruznoCheckers = Draughts<settings::KruznoCheckers>;
using CanadaGiveAwayCheckers = Draughts<settings::CanadaGiveAwayCheckers>;
