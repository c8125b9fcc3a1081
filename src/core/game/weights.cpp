// The evaluation weights of a game: named values, one for each of several sets.
#include "base/numbers.h"
#include "base/random.h"
#include "core/game/basegame.h"

#include <algorithm>
#include <cassert>
#include <cmath>

// Weights so large that a position could seem to be worth a win are all made smaller by the same factor.
void BaseGame::setEV(int set) {
    constexpr double HARMLESS = 1000;
    auto const valueOf = [set](EAttribute const& weight) {
        return std::isfinite(weight.values[set]) ? weight.values[set] : 0;
    };
    double allowed = HARMLESS, largest = 0;
    for (EAttribute const& weight : m_vecEAttributes) {
        if (!weight.used) continue;
        allowed = std::max(allowed, std::abs(weight.defaults[set]));
        largest = std::max(largest, std::abs(valueOf(weight)));
    }
    double const factor = largest > allowed ? allowed / largest : 1;
    for (EAttribute const& weight : m_vecEAttributes)
        if (weight.used) *weight.used = valueOf(weight) * factor;
}

void BaseGame::setDefaultEvaluationValues(int set) {
    for (EAttribute& weight : m_vecEAttributes)
        for (int i = 0; i < TOTAL_EV_SETS; ++i)
            if (set < 0 || i == set) weight.values[i] = weight.defaults[i];
}

void BaseGame::addWeight(std::wstring const& name, double& used) {
    m_vecEAttributes[addEA(name, used)].used = &used;
}

int BaseGame::addEA(std::wstring const& name, double value) {
    double sets[TOTAL_EV_SETS];
    std::fill(std::begin(sets), std::end(sets), value);
    return addEA(name, sets);
}

int BaseGame::addEA(std::wstring const& name, double const* sets) {
    EAttribute& weight = m_vecEAttributes.emplace_back();
    weight.name = name;
    std::copy_n(sets, TOTAL_EV_SETS, weight.values);
    std::copy_n(sets, TOTAL_EV_SETS, weight.defaults);
    return int(m_vecEAttributes.size()) - 1;
}

int BaseGame::addEA(std::wstring const& name, double const* phases, int count) {
    int const first = int(m_vecEAttributes.size());
    for (int i = 0; i < count; ++i) addEA(name + L", Phases " + std::to_wstring(i), phases[i]);
    return first;
}

void BaseGame::setEAValue(int index, std::vector<double> const& sets) {
    assert(sets.size() == TOTAL_EV_SETS);
    setEAValue(index, sets.data());
}

void BaseGame::setEAValue(int index, double const* sets) {
    std::copy(sets, sets + TOTAL_EV_SETS, m_vecEAttributes[index].values);
}

void BaseGame::setEATo(int set, double value) {
    for (EAttribute& weight : m_vecEAttributes) weight.values[set] = value;
}

void BaseGame::copyEA(int from, int to) {
    for (EAttribute& weight : m_vecEAttributes) weight.values[to] = weight.values[from];
}

void BaseGame::swapEA() {
    for (EAttribute& weight : m_vecEAttributes) std::swap(weight.values[0], weight.values[1]);
}

bool BaseGame::equalEA(int a, int b) const {
    return std::all_of(m_vecEAttributes.begin(), m_vecEAttributes.end(),
                       [&](EAttribute const& weight) { return weight.values[a] == weight.values[b]; });
}

// Up to 10 % either way.
static void change(double& value) { value += value * (mylb::getMyRandValue(200) - 100) / 1000.; }

void BaseGame::mutateEA(int set, int index) {
    if (index >= 0) return change(m_vecEAttributes[index].values[set]);
    updateEA(set);
}

void BaseGame::updateEA(int set) {
    for (EAttribute& weight : m_vecEAttributes) change(weight.values[set]);
}

std::wstring BaseGame::EAtoString() const {
    std::wstring out;
    for (EAttribute const& weight : m_vecEAttributes) {
        for (double const value : weight.values) {
            if (&value != weight.values) out += L", ";
            out += mylb::doubleToStr(value);
        }
        out += L'\n';
    }
    return out;
}
