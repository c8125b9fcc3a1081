#!/usr/bin/env bash
# Builds the tests and runs them; with a NAME only those whose name holds it.
# They run under the address and undefined-behaviour sanitizers, those in tests/threads/ under the thread sanitizer.
. "$(dirname "$0")/tools/setup.sh"
build check all -DCMAKE_BUILD_TYPE=Check
if compgen -G 'tests/threads/*.cpp' >/dev/null; then
    build threads test_threads -DCMAKE_BUILD_TYPE=Threads
fi
export QT_QPA_PLATFORM=offscreen
cd build
echo 'subdirs(check)' >CTestTestfile.cmake
[ ! -x threads/test_threads ] || echo 'subdirs(threads)' >>CTestTestfile.cmake
exec ctest --output-on-failure --no-tests=error -j "$(nproc)" ${1:+-R "$1"}
