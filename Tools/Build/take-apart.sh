#!/usr/bin/env bash
# Deletes the joined files that an edit has changed: take-apart.sh FOLDER [TARGET...]. The build then compiles their
# sources one by one, on all cores, and after the next edit only what has changed. See JoinSources.cmake.
set -euo pipefail
cd "$1"
shift

# Lists what the build would compile. Under its own name, ninja would update build.ninja first, which a dry run cannot do.
# Errors are ignored: the plan may be out of date, and the build itself reports real ones.
ln -sf build.ninja plan.ninja
mapfile -t objects < <(ninja -f plan.ninja -n "$@" 2>/dev/null | sed -n 's|.* CXX object \(.*/joined/.*\)|\1|p')
changed=()
for object in "${objects[@]}"; do
    if [ -f "$object" ]; then changed+=("joined/$(basename "$object" .o)"); fi
done
# If more have changed, such as after an edit of a header that everybody includes, they are compiled faster together.
if [ ${#changed[@]} -le 8 ]; then rm -f "${changed[@]}"; fi
