#!/usr/bin/env bash
# Installs missing packages, then builds: build.sh PRESET [TARGET...]. Prints little unless something fails.
set -euo pipefail
cd -P "$(dirname "$0")/../.."
preset=$1
shift

Tools/Setup/install.sh >&2
export NINJA_STATUS='[%f/%t] '
if [ "$preset" != default ]; then
    # The default build makes the assets for all presets.
    Tools/Setup/build.sh default Assets
elif commit=$(git rev-parse HEAD 2>/dev/null); then
    mkdir -p build/default/assets
    printf '{"branchName": "%s", "commitHash": "%s"}\n' "$(git rev-parse --abbrev-ref HEAD)" "$commit" \
        > build/default/assets/BuildBranchInfo.json
fi
# Two builds in the same folder at once would damage each other.
mkdir -p "build/$preset"
exec 9>"build/$preset/.lock"
flock -n 9 || { echo "Waiting for another build in build/$preset." >&2; flock 9; }
# A clone that was moved or copied needs new build files, too, because they contain its path.
if [ ! -f "build/$preset/build.ninja" ] ||
    ! grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "build/$preset/CMakeCache.txt"; then
    echo "Building. The first time takes a few minutes." >&2
    cmake --fresh --preset "$preset" >/dev/null
fi
Tools/Build/take-apart.sh "build/$preset" "$@"
targets=()
if [ $# -gt 0 ]; then targets=(--target "$@"); fi
build=(cmake --build "build/$preset" "${targets[@]}")
if [ -t 2 ]; then
    "${build[@]}" >&2
else
    "${build[@]}" -- --quiet 2>&1 | { grep -vE '^ninja: no work|^-- ' >&2 || true; }
fi
