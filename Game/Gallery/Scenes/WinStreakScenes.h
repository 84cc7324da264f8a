#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The windows of the win streak while the player fills the fourth chest.
std::vector<Scene> WinStreakScenes();

}
