// How long a piece of work takes.
#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <ctime>
#include <vector>

double secondsOf(auto work) {
    auto const start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// Of the whole process. Other programs on the machine don't change it.
double processorSecondsOf(auto work) {
    std::clock_t const start = std::clock();
    work();
    return double(std::clock() - start) / CLOCKS_PER_SEC;
}

void measure(char const* name, auto work) {
    double clock = 0;
    double const processor = processorSecondsOf([&] { clock = secondsOf(work); });
    std::printf("%-40s %8.1f ms, of the processor %8.1f ms\n", name, clock * 1e3, processor * 1e3);
}

inline double median(std::vector<double> values) {
    std::ranges::sort(values);
    return values[values.size() / 2];
}
