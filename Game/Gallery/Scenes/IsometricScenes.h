#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// What stands on an isometric floor: how it is sorted, lifted, lit and turned.
std::vector<Scene> IsometricScenes();

}
