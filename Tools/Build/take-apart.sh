#!/usr/bin/env bash
# Splits the joined files that an edit has changed: take-apart.sh FOLDER [TARGET...]. The cores then share the work, and
# the next edit compiles only the parts that it changes. After a few edits, each of them is a single source.
# See JoinSources.cmake.
set -euo pipefail
cd "$1"
shift

# Lists what the build would compile. Under its own name, ninja would update build.ninja first, which a dry run cannot do.
# Errors are ignored: the plan may be out of date, and the build itself reports real ones.
ln -sf build.ninja plan.ninja
mapfile -t objects < <(ninja -f plan.ninja -n "$@" 2>/dev/null | sed -n 's|.* CXX object \(.*/joined/.*\)|\1|p')
changed=()
for object in "${objects[@]}"; do
    if [ -f "$object" ]; then changed+=("joined/$(basename "$object" .cpp.o)"); fi
done

cores=$(nproc)
count=${#changed[@]}
# After an edit of a header that almost everybody includes, joined files are compiled faster as a whole.
if [ "$count" = 0 ] || [ "$count" -gt $((3 * cores)) ]; then exit; fi
parts=$((cores / count > 2 ? cores / count : 2))
for file in "${changed[@]}"; do
    sources=$(wc -l <"$file.cpp")
    if [ "$sources" -gt 1 ]; then
        split --lines $(((sources + parts - 1) / parts)) --numeric-suffixes --additional-suffix .cpp "$file.cpp" "$file-"
        rm "$file.cpp"
    fi
done
