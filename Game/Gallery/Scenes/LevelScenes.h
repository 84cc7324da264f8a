#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The screen around a level in states that one seldom meets.
std::vector<Scene> LevelScreenScenes();

}
