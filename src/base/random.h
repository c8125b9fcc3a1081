#pragma once
#include <cstdint>
#include <iterator>
#include <span>
#include <utility>

// The program's one random source, safe to use from every thread.
namespace mylb {

// Repeats a run; without it every start of the program draws differently.
void seedRandom(uint32_t seed);

// 0 to n - 1, each as likely as the others.
int getMyRandValue(int n);
uint64_t randomBits();

template<class Range>
void shuffle(Range& range) {
    for (int i = int(std::size(range)); i > 1; --i) std::swap(range[i - 1], range[getMyRandValue(i)]);
}

} // namespace mylb

namespace nuvik {
inline wchar_t const* randomMessage(std::span<wchar_t const* const> texts) {
    return texts[mylb::getMyRandValue(int(texts.size()))];
}
} // namespace nuvik
