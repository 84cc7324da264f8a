#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// What testers have on top of the game.
std::vector<Scene> TestersScenes();

}
