#!/usr/bin/env bash
# Precompiles a header of this folder and prints the path of the result:
#   compile-headers.sh HEADER COMPILER FLAGS...
# The result is kept in the user's cache, under a hash of the header's full text and the flags. So all clones on this
# machine share it, and the compiler cache can reuse object files of other clones.
set -euo pipefail
header=$1
shift

cd "$(dirname "$0")"
text=$("$@" -I ../.. -x c++-header -E -P "$header")
key=$({ "$1" --version; echo "$@"; echo "$text"; } | sha256sum | cut -c1-16)
folder=${XDG_CACHE_HOME:-$HOME/.cache}/quillbrook/$key
if [ ! -f "$folder/headers.pch" ]; then
    # The compiled header refers to its sources, so they are copied next to it.
    mkdir -p "$folder/Tools/Build"
    cp ./*.h "$folder/Tools/Build"
    new=$(mktemp "$folder/new.XXXXXX")
    "$@" -I "$folder" -x c++-header -Xclang -fno-pch-timestamp "$folder/Tools/Build/$header" -o "$new"
    mv "$new" "$folder/headers.pch"
fi
echo "$folder/headers.pch"
