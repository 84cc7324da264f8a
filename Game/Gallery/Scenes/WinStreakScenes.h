#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The windows of the win streak in several states.
std::vector<Scene> WinStreakScenes();

}
