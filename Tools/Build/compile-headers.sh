#!/usr/bin/env bash
# Compiles a header of this folder that all sources begin with, and says where the result lies:
#   compile-headers.sh HEADER COMPILER FLAGS...
# It lies in the user's cache, under a name made of its whole text and the flags. So all clones on this machine share it,
# and the compiler cache knows what another clone has compiled.
set -euo pipefail
header=$1
shift

cd "$(dirname "$0")"
text=$("$@" -I ../.. -x c++-header -E -P "$header")
key=$({ "$1" --version; echo "$@"; echo "$text"; } | sha256sum | cut -c1-16)
folder=${XDG_CACHE_HOME:-$HOME/.cache}/quillbrook/$key
if [ ! -f "$folder/headers.pch" ]; then
    # The headers that it was made from lie beside it, as it refers to them.
    mkdir -p "$folder/Tools/Build"
    cp ./*.h "$folder/Tools/Build"
    new=$(mktemp "$folder/new.XXXXXX")
    "$@" -I "$folder" -x c++-header -Xclang -fno-pch-timestamp "$folder/Tools/Build/$header" -o "$new"
    mv "$new" "$folder/headers.pch"
fi
echo "$folder/headers.pch"
