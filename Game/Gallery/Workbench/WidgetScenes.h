#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// The main screen with everything in it, and the widgets of all features in their states.
std::vector<Scene> MenuScenes();

}
