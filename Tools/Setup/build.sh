#!/usr/bin/env bash
# Installs what is missing and builds: build.sh PRESET [TARGET...]. Quiet while all goes well.
set -euo pipefail
cd "$(dirname "$0")/../.."
preset=$1
shift

Tools/Setup/install.sh >&2
export CCACHE_SLOPPINESS=pch_defines,time_macros
if [ ! -f "build/$preset/build.ninja" ]; then
    cmake --preset "$preset" >&2
fi
if commit=$(git rev-parse HEAD 2>/dev/null); then
    mkdir -p "build/$preset/assets"
    printf '{"branchName": "%s", "commitHash": "%s"}\n' "$(git rev-parse --abbrev-ref HEAD)" "$commit" \
        > "build/$preset/assets/BuildBranchInfo.json"
fi
targets=()
if [ $# -gt 0 ]; then targets=(--target "$@"); fi
NINJA_STATUS='[%f/%t] ' cmake --build "build/$preset" "${targets[@]}" >&2
