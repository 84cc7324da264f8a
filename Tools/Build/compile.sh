#!/usr/bin/env bash
# Compiles through the compiler cache, which all clones on this machine share: paths within a clone don't count.
home=$(dirname "$(dirname "$(dirname "$0")")")
export CCACHE_BASEDIR=$home CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros
exec ccache "$@"
