#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Each region of the town, from its beginning to its last building. The player has plenty of stars and can go on
// building.
std::vector<Scene> TownScenes();

}
