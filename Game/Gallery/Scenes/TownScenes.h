#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Each region of the town as it is before its first step, when it is half built, and near its end. They can be
// played, with plenty of stars.
std::vector<Scene> TownScenes();

}
