#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The windows of the win streak while the fourth chest is filled.
std::vector<Scene> WinStreakScenes();

}
