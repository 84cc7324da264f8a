#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// The menu with everything in it, and the buttons of all features in their states.
std::vector<Scene> MenuScenes();

}
