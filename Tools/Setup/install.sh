#!/usr/bin/env bash
# Installs the packages that the project needs on Debian 12 or 13. Does nothing if all of them are installed.
set -euo pipefail
cd "$(dirname "$0")/../.."

# Two installations at once would damage each other.
mkdir -p build
exec 9>build/.install-lock
flock -n 9 || { echo "Waiting for another installation." >&2; flock 9; }

packages=$(sed -e 's/#.*//' Tools/Setup/packages.txt | xargs)
# Keeps a Node.js that was installed in another way.
if command -v npm >/dev/null; then packages=" $packages "; packages=${packages/ nodejs / }; packages=${packages/ npm / }; fi
# shellcheck disable=SC2086
installed=$(dpkg-query -W -f='${db:Status-Abbrev}${binary:Package}\n' $packages 2>/dev/null | sed -n 's/^ii *\([^:]*\).*/\1/p' || true)
# shellcheck disable=SC2086
missing=$(comm -23 <(printf '%s\n' $packages | sort) <(sort <<<"$installed") | xargs)

if [ -n "$missing" ]; then
    as_root=
    if [ "$(id -u)" != 0 ]; then as_root=sudo; fi
    echo "Installing $missing"
    $as_root apt-get update -qq
    # shellcheck disable=SC2086
    $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null
fi

if ! cmp -s package-lock.json node_modules/.installed-lock; then
    echo "Downloading emoji and fonts"
    npm ci --no-audit --no-fund --loglevel=error >/dev/null
    cp package-lock.json node_modules/.installed-lock
fi
