#!/usr/bin/env bash
# Compiles through the compiler cache. It ignores the path of the clone, so all clones on this machine share it.
home=$(dirname "$(dirname "$(dirname "$0")")")
export CCACHE_BASEDIR=$home CCACHE_NOHASHDIR=1 CCACHE_SLOPPINESS=pch_defines,time_macros
exec ccache "$@"
