#!/usr/bin/env bash
# Builds the tests and runs them; with a NAME only those whose name holds it.
# They run under the address and undefined-behaviour sanitizers, those in tests/threads/ under the thread sanitizer.
. "$(dirname "$0")/tools/setup.sh"
install_missing $(packages_in tools/packages.txt tools/test-packages.txt)
programs=$(cd tests && find */ -name '*.cpp' | sed 's/\.cpp$//' | grep -E -e "${1:-}" |
    sed 's|/[^/]*$||; s|/|_|g; s/^/test_/' | sort -u) || fail "No test is called $1."
if [ $# -eq 0 ]; then
    build check all -DCMAKE_BUILD_TYPE=Check
elif grep -qv threads <<<"$programs"; then
    build check "$(grep -v threads <<<"$programs")" -DCMAKE_BUILD_TYPE=Check
fi
if grep -q threads <<<"$programs"; then build threads "$(grep threads <<<"$programs")" -DCMAKE_BUILD_TYPE=Threads; fi
export QT_QPA_PLATFORM=offscreen
cd build
printf 'subdirs(%s)\n' check threads >CTestTestfile.cmake
exec ctest --output-on-failure --no-tests=error -j "$(getconf _NPROCESSORS_ONLN)" ${1:+-R "$1"}
