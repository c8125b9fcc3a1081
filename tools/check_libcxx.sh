#!/usr/bin/env bash
# Do all sources compile with clang and its own standard library, as on macOS? Nothing is linked, since Debian's
# Qt needs the other one. Needs clang-16 and libc++-16-dev, or newer ones: the newest clang++-NUMBER is taken.
set -euo pipefail
cd "$(dirname "$0")/.."
compiler=$(compgen -c clang++- | sort -uV | tail -n 1)
cmake -S . -B build/libcxx -G Ninja -DCMAKE_BUILD_TYPE=Debug \
    -DCMAKE_CXX_COMPILER="$compiler" -DCMAKE_CXX_FLAGS=-stdlib=libc++ >/dev/null
cmake --build build/libcxx --target nuvik_app -- -k 0 ${NUVIK_JOBS:+-j "$NUVIK_JOBS"} --quiet
