#!/usr/bin/env bash
# Takes the pictures of the game in README.md: home, a level and a win.
set -euo pipefail
cd "$(dirname "$0")/../.."

export SDL_VIDEODRIVER=offscreen
mkdir -p Assets/Pictures
take() {
    ./run "${@:2}" --size 405x720 --screenshot "Assets/Pictures/$1.png"
}
take home --gallery Gallery/Home --at 7
take level --level 27 --solver --at 12
take win --gallery Gallery/Win --at 3
