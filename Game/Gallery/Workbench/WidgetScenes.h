#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Workbench {

// The main screen, and its counters, widgets and buttons in several states.
std::vector<Scene> MenuScenes();

}
