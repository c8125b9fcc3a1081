// What a silent log call and a text by code cost: both happen at every repaint and in every search.
#include "base/messages.h"
#include "base/logger.h"

#include <chrono>
#include <cstdio>

template<class Work>
static void measure(char const* name, Work work) {
    constexpr int CALLS = 100'000'000;
    auto const start = std::chrono::steady_clock::now();
    for (int i = 0; i < CALLS; ++i) work(i);
    std::chrono::duration<double, std::nano> const passed = std::chrono::steady_clock::now() - start;
    std::printf("%-18s %5.2f ns\n", name, passed.count() / CALLS);
}

int main() {
    mylb::Logger log;
    mylb::loadMessages();
    measure("silent log call", [&](int i) { log.println(L"depth ", i, " value ", 0.5); });
    size_t letters = 0;
    measure("text by code", [&](int i) { letters += mylb::getMessage(MSGCode(i % 350)).size(); });
    return letters == 0;
}
