#!/usr/bin/env bash
# Splits the joined files that an edit has changed: take-apart.sh FOLDER [TARGET...]. The sources that use an edited
# file are separated from the others, so the next edit compiles only them. See JoinSources.cmake.
set -euo pipefail

# Lists what the build would compile again. Under its own name, ninja would update build.ninja first, which a dry run
# cannot do. Errors are ignored: the plan may be out of date, and the build itself reports real ones.
ln -sf build.ninja "$1/plan.ninja"
mapfile -t changed < <(ninja -C "$1" -f plan.ninja -n "${@:2}" 2>/dev/null |
    sed -n "s|.* CXX object \(.*/joined/.*\)|$1/\1|p" | xargs -r ls -t 2>/dev/null)

# After an edit of a header that almost everybody includes, joined files are compiled faster as a whole.
cores=$(nproc)
if [ ${#changed[@]} = 0 ] || [ ${#changed[@]} -gt $((3 * cores)) ]; then exit; fi

# Finds the files that were edited since then, and all that include them.
folders=(Engine Game Modules Platform Tests Tools)
users=$(find "${folders[@]}" -newer "${changed[-1]}" -printf '#include "%p"\n')
until [ "$users" = "${known:-}" ]; do
    known=$users
    users=$(sort -u - <(grep -rlFf <(echo "$known") "${folders[@]}" | sed 's/.*/#include "&"/') <<<"$known")
done

parts=$((cores / ${#changed[@]} > 2 ? cores / ${#changed[@]} - 1 : 1))
for object in "${changed[@]}"; do
    file=$1/joined/$(basename "$object" .o)
    used=$(grep -Ff <(echo "$users") "$file") || continue
    others=$(grep -vFf <(echo "$users") "$file") || continue
    echo "$used" >"${file%.cpp}-users.cpp"
    split -l $(($(wc -l <<<"$others") / parts + 1)) --additional-suffix .cpp - "${file%.cpp}-" <<<"$others"
    rm "$file"
done
