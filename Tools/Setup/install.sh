#!/usr/bin/env bash
# Installs what the project needs on a Debian 12 machine, and nothing when everything is there already.
set -euo pipefail
cd "$(dirname "$0")/../.."

packages=$(sed -e 's/#.*//' Tools/Setup/packages.txt | xargs)
missing=$(for package in $packages; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'install ok installed' || echo "$package"
done)
# A machine that came with a Node.js of its own keeps it.
if command -v npm >/dev/null; then
    missing=$(grep -vx -e nodejs -e npm <<<"$missing" || true)
fi

if [ -n "$missing" ]; then
    as_root=()
    if [ "$(id -u)" != 0 ]; then as_root=(sudo); fi
    echo "Installing:" $missing
    "${as_root[@]}" apt-get update -qq
    # shellcheck disable=SC2086
    DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends $missing >/dev/null
fi

if [ -f package-lock.json ] && ! cmp -s package-lock.json node_modules/.installed-lock; then
    echo "Fetching pictures and letters"
    npm ci --no-audit --no-fund --loglevel=error
    cp package-lock.json node_modules/.installed-lock
fi
