#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The level screen in states that are rare in normal play.
std::vector<Scene> LevelScreenScenes();

}
