// Keys that tell positions apart: the key of a position is the xor over its pieces. They are the same in
// every run.
#pragma once

#include "core/board/codes.h"

#include <cstdint>

constexpr uint64_t mixBits(uint64_t x) {
    x += 0x9e3779b97f4a7c15;
    x = (x ^ (x >> 30)) * 0xbf58476d1ce4e5b9;
    x = (x ^ (x >> 27)) * 0x94d049bb133111eb;
    return x ^ (x >> 31);
}

constexpr uint64_t hashKey(int cell, STONE stone, STONE_TYPE type) {
    return mixBits(uint64_t(cell) << 32 | uint64_t(stone) << 16 | uint64_t(type));
}
