#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The testers' tools that the game shows on top of its screens.
std::vector<Scene> TestersScenes();

}
