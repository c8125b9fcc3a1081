#include "base/random.h"

#include <mutex>
#include <random>

namespace mylb {

static std::mutex g_lock;

static std::mt19937_64& generator() {
    static std::mt19937_64 source(std::random_device{}());
    return source;
}

void seedRandom(uint32_t seed) {
    std::lock_guard const lock(g_lock);
    generator().seed(seed);
}

uint64_t randomBits() {
    std::lock_guard const lock(g_lock);
    return generator()();
}

// Not the library's distributions: their numbers differ from one system to the next.
int getMyRandValue(int n) { return n < 2 ? 0 : int((randomBits() >> 32) * uint64_t(n) >> 32); }

} // namespace mylb
