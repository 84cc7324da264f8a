#!/usr/bin/env bash
# Precompiles the headers of this folder and prints the path of the results: compile-headers.sh COMPILER FLAGS...
# They are kept in the user's cache, under a hash of the headers' full text and the flags. So all clones on this machine
# share them, and the compiler cache can reuse object files of other clones.
set -euo pipefail
cd "$(dirname "$0")"
text=$("$@" -I ../.. -x c++-header -E -P TestHeaders.h)  # includes StandardHeaders.h
key=$({ "$1" --version; echo "$@"; echo "$text"; } | sha256sum | cut -c1-16)
folder=${XDG_CACHE_HOME:-$HOME/.cache}/quillbrook/$key

compile() {
    if [ -f "$folder/$1.pch" ]; then return; fi
    new=$(mktemp "$folder/new.XXXXXX")
    "${@:2}" -I "$folder" -x c++-header -Xclang -fno-pch-timestamp -fpch-instantiate-templates \
        "$folder/Tools/Build/$1.h" -o "$new"
    mv "$new" "$folder/$1.pch"
}
# The compiled headers refer to their sources, so these are copied next to them.
mkdir -p "$folder/Tools/Build"
cp --no-clobber ./*.h "$folder/Tools/Build"
compile StandardHeaders "$@" &
compile TestHeaders "$@" -O0
wait $!
echo "$folder"
