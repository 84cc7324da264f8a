#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The windows of the old town, with more to build and more to win than it has at present.
std::vector<Scene> OldTownScenes();

}
