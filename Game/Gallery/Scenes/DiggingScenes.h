#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The digging event at several moments, from the first cell to the last treasure.
std::vector<Scene> DiggingScenes();

}
