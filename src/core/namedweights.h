// The evaluation weights of a game as a plain struct, kept in step with the list that the person can edit.
#pragma once

#include "core/basegame.h"

template<class Weights>
struct NamedWeight {
    wchar_t const* name;
    double Weights::*value;
};

// A set of the list becomes the weights in force.
template<class Weights, size_t N>
void readWeights(Weights& weights, NamedWeight<Weights> const (&table)[N], BaseGame const& game, int set) {
    for (size_t i = 0; i < N; ++i) weights.*table[i].value = game.m_vecEAttributes[i].values[set];
}

// The list gets the defaults of the struct again, in one set or (-1) in all; the first call makes the list.
template<class Weights, size_t N>
void resetWeights(NamedWeight<Weights> const (&table)[N], BaseGame& game, int set) {
    Weights const defaults;
    if (game.m_vecEAttributes.empty())
        for (auto const& [name, value] : table) game.addEA(name, defaults.*value);
    for (size_t i = 0; i < N; ++i)
        for (int s = 0; s < TOTAL_EV_SETS; ++s)
            if (set < 0 || s == set) game.m_vecEAttributes[i].values[s] = defaults.*table[i].value;
}
