#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

std::vector<Scene> IsometricScenes();

}
