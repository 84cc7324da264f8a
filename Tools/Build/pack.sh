#!/usr/bin/env bash
# Runs a tool that packs assets, or copies its cached output from an earlier run in any clone:
#   pack.sh FOLDER INPUT... -- PACKER ARGUMENTS...
# {} in ARGUMENTS stands for the output folder. Its content is copied to FOLDER and kept in the user's cache. The cache
# key consists of the packer, its arguments and the INPUTs, which are files or folders. The packer lists all other files
# that it reads in {}/NAME.d, a dependency file for the build. If one of them has changed, the cached output is not used.
set -euo pipefail
shopt -s nullglob
home=$(realpath "$(dirname "$0")/../..")
cache=${XDG_CACHE_HOME:-$HOME/.cache}/quillbrook/packed
folder=$1
shift
inputs=()
while [ "$1" != -- ]; do
    inputs+=("$1")
    shift
done
shift

cd "$home"
key=$({
    sha256sum <"$1"
    echo "${@:2}"
    find "${inputs[@]}" -type f -print0 | sort -z | xargs -0 sha256sum
} | sed "s|$home/||g" | sha256sum | cut -c1-16)

# Copies a cached output to FOLDER. Subfolders are replaced as a whole. Files are replaced instead of overwritten, because
# a running game may still read the old ones.
take() {
    mkdir -p "$folder"
    (cd "$1/made" && find . -mindepth 2 -type f -printf '%h\0' | sort -zu) | (cd "$folder" && xargs -0 rm -rf)
    cp -r --remove-destination "$1/made/." "$folder"
    for list in "$1"/lists/*.d; do
        # The build needs a backslash before each space in a name, but not before those around the names.
        sed "s|{}|$folder|; s|{home}|$home|" "$list" | sed 's/ /\\ /g; s/^\\ \\ /  /; s/\\ \\$/ \\/' >"$folder/${list##*/}"
    done
    touch "$1"
}

for kept in "$cache/$key".*; do
    if sha256sum --status --check "$kept/read"; then
        take "$kept"
        exit
    fi
done

mkdir -p "$cache"
new=$(mktemp -d "$cache/new.XXXXXX")
trap 'rm -rf "$new"' EXIT
mkdir "$new"/{made,lists}
"${@//\{\}/$new/made}"
for list in "$new"/made/*.d; do
    sed "s|$new/made|{}|; s|$home|{home}|" "$list" >"$new/lists/${list##*/}"
    rm "$list"
done
# The packers write one file name a line, and a backslash at the end of each line.
cat "$new"/lists/*.d - <<<"  {home}/Tools/Build/pack.sh" | sed -n 's|^  {home}/||; T; s| \\$||; p' |
    while read -r file; do if [ -f "$file" ]; then sha256sum "$file"; fi; done >"$new/read"
take "$new"
mv -T "$new" "$cache/$key.$(sha256sum <"$new/read" | cut -c1-8)" 2>/dev/null || true

# Deletes old outputs from the cache if it exceeds 4 GB. Other builds may do the same at this moment, so errors are
# ignored.
size=0
find "$cache" -mindepth 1 -maxdepth 1 -name '*.????????' -printf '%T@ %p\n' 2>/dev/null | sort -rn |
    while read -r _ kept; do
        size=$((size + $(du -sm "$kept" 2>/dev/null | cut -f1) + 0))
        if [ $size -gt 4000 ]; then rm -rf "$kept"; fi
    done || true
