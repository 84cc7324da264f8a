#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The quests and the gallery of the old town. They use their own configuration instead of the shipped one.
std::vector<Scene> OldTownScenes();

}
