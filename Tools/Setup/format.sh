#!/usr/bin/env bash
# Formats all C++ files as .clang-format says. With --check, only lists the files that need formatting, and fails if there
# are any.
set -euo pipefail
cd "$(dirname "$0")/../.."

change=(-i)
if [ "${1:-}" = --check ]; then change=(--dry-run --Werror); fi
git ls-files -z -co --exclude-standard '*.h' '*.cpp' | xargs -0 -r ls -d 2>/dev/null | tr '\n' '\0' |
    xargs -0 -P "$(nproc)" -n 40 clang-format-19 "${change[@]}"
