#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Each region of the town at its beginning, half built and nearly finished. The player can go on building and has plenty
// of stars.
std::vector<Scene> TownScenes();

}
