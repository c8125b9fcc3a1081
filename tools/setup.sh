# Sourced by run.sh and test.sh: installs what is missing and builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

say() { printf '\033[1m%s\033[0m\n' "$*" >&2; }
fail() { printf '%s\n' "$*" >&2; exit 1; }

packages_in() { grep -hv '^#' "$@"; }

# install_missing PACKAGES...
install_missing() {
    local wanted=("$@") missing=()
    command -v dpkg-query >/dev/null || return 0 # not Debian: the build says what it lacks
    mapfile -t missing < <(comm -23 <(printf '%s\n' "${wanted[@]}" | sort -u) \
        <(dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' "${wanted[@]}" 2>/dev/null | sed -n 's/^ii  *//p' | sort))
    [ ${#missing[@]} -eq 0 ] && return 0
    local root=()
    [ "$(id -u)" -eq 0 ] || root=(sudo)
    say "Installing ${missing[*]}"
    local log
    log=$(mktemp)
    { "${root[@]}" apt-get update -qq &&
        "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}"; } \
        >"$log" 2>&1 || { tail -n 5 "$log" >&2; fail "Could not install: ${missing[*]}"; }
    rm -f "$log"
}

# build FOLDER "TARGETS" [CMAKE OPTIONS]
build() {
    local folder=build/$1 targets=$2
    shift 2
    [ -f "$folder/build.ninja" ] || { say "Configuring $folder"; cmake -S . -B "$folder" -G Ninja "$@" >"$folder.log" 2>&1; } ||
        { tail -n 20 "$folder.log" >&2; fail "Could not configure the build."; }
    say "Building $folder"
    cmake --build "$folder" --target $targets -- ${NUVIK_JOBS:+-j "$NUVIK_JOBS"} --quiet >&2 || fail "The build failed."
}

mkdir -p build
