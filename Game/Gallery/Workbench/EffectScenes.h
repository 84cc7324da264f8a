#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// The short effects of the board, each on a card, seen from close up.
std::vector<Scene> EffectScenes();

}
