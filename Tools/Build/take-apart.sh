#!/usr/bin/env bash
# Splits the joined files that an edit has changed: take-apart.sh FOLDER [TARGET...]. An edited source stands alone from
# then on, so the next edit compiles nothing else. The other sources are joined in smaller files, so that all cores share
# the work. See JoinSources.cmake.
set -euo pipefail
home=$PWD
cd "$1"
shift

# Lists what the build would compile. Under its own name, ninja would update build.ninja first, which a dry run cannot do.
# Errors are ignored: the plan may be out of date, and the build itself reports real ones.
ln -sf build.ninja plan.ninja
changed=()
while read -r object; do
    if [ -f "$object" ]; then changed+=("$object"); fi
done < <(ninja -f plan.ninja -n "$@" 2>/dev/null | sed -n 's|.* CXX object \(.*/joined/.*\)|\1|p')

# After an edit of a header that almost everybody includes, joined files are compiled faster as a whole.
cores=$(nproc)
if [ ${#changed[@]} = 0 ] || [ ${#changed[@]} -gt $((3 * cores)) ]; then exit; fi
parts=$((cores / ${#changed[@]} > 2 ? cores / ${#changed[@]} : 2))
for object in "${changed[@]}"; do
    file=joined/$(basename "$object" .o)
    for source in $(cut -d '"' -f 2 "$file"); do
        if [ "$home/$source" -nt "$object" ]; then sed -i "\|\"$source\"|d" "$file"; fi
    done
    rest=$(wc -l <"$file")
    if [ "$rest" -gt 1 ]; then
        split --lines $(((rest + parts - 1) / parts)) --numeric-suffixes --additional-suffix .cpp "$file" "${file%.cpp}-"
    fi
    if [ "$rest" != 1 ]; then rm "$file"; fi
done
