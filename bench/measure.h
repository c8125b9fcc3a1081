// How long a piece of work takes.
#pragma once

#include <chrono>
#include <cstdio>

template<class Work>
double secondsOf(Work work) {
    auto const start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

template<class Work>
void measure(char const* name, Work work) {
    std::printf("%-40s %8.1f ms\n", name, secondsOf(work) * 1e3);
}
