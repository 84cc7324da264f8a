#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The windows of the old town, with more scenes and rewards than its real configuration has.
std::vector<Scene> OldTownScenes();

}
