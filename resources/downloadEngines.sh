#!/bin/sh
# Unpacks the Debian packages that its arguments name below the working folder. It installs nothing.
# Nuvik writes this file anew for every download, and waits for done.txt, which names what has arrived.
exec >download.log 2>&1 </dev/null

work=$(mktemp -d download.XXXXXX) || { : >done.txt; exit 1; }
trap 'rm -rf "$work"' EXIT
: >"$work/done.txt"
mkdir -p packages

for package in "$@"; do
    # It gets its place only when it is whole.
    (cd "$work" && apt-get download "$package" && dpkg-deb -x "$package"_*.deb "$package") &&
        rm -rf "packages/$package" && mv "$work/$package" packages/ && echo "$package" >>"$work/done.txt"
done
mv "$work/done.txt" done.txt
