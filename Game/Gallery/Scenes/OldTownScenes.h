#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The quests and the gallery of the old town. They use a configuration of their own.
std::vector<Scene> OldTownScenes();

}
