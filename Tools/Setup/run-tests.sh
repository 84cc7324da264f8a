#!/usr/bin/env bash
# Runs tests on all cores: run-tests.sh FOLDER FILTER [PROGRAM...]. Prints only failed tests and a summary.
set -euo pipefail

programs=("${@:3}")
programs=("${programs[@]/#/$1/}")
# The largest program has the longest tests, so it begins.
if [ $# = 2 ]; then mapfile -t programs < <(ls -S "$1"/*Tests); fi
export SDL_VIDEODRIVER=${SDL_VIDEODRIVER:-offscreen} SDL_AUDIODRIVER=${SDL_AUDIODRIVER:-dummy}
GTEST_TOTAL_SHARDS=$((4 * $(nproc)))
export GTEST_TOTAL_SHARDS GTEST_FILTER=$2
logs=$(mktemp -d)
trap 'rm -rf "$logs"' EXIT

# Splits each test program into four parts for each core, so that all cores are busy until the end.
parts() {
    for program in "${programs[@]}"; do
        for ((part = 0; part < GTEST_TOTAL_SHARDS; ++part)); do echo "$program $part $logs/$(basename "$program").$part"; done
    done
}
failed=0
# shellcheck disable=SC2016
parts | xargs -P "$(nproc)" -L 1 bash -c 'GTEST_SHARD_INDEX=$2 "$1" >"$3" 2>&1' run || failed=1

# Prints the output of each test that failed or crashed, and anything that a program prints after its tests.
awk '
    function crash()  { if (running) { printf "%sThe test program ended during this test.\n", said; ++failed }; running = 0 }
    FNR == 1          { crash() }
    /^\[ RUN      \]/ { said = ""; running = 1 }
    running           { said = said $0 "\n" }
    /^\[       OK \]/ { running = 0; ++passed; next }
    /^\[  FAILED  \]/ { if (running) { printf "%s", said; ++failed }; running = 0; next }
    !running && !/^\[|^Note: |^Running main|^$|^ *[0-9]+ FAILED TEST/
    END {
        crash()
        if (passed + failed == 0) { print "No test has a name that matches."; exit 1 }
        printf "%d tests passed%s\n", passed, failed ? ", " failed " failed" : ""
    }' "$logs"/*
exit $failed
