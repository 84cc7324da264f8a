#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// What passes over the board in a moment, seen from near by, each on a card.
std::vector<Scene> EffectScenes();

}
