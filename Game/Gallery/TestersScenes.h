#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery {

// What testers have on top of the game.
std::vector<Scene> TestersScenes();

}
