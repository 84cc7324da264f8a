#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Scenes on an isometric floor: how objects are sorted, lifted, lit and turned.
std::vector<Scene> IsometricScenes();

}
