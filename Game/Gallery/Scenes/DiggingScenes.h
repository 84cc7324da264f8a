#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The dig on the beach, from the first stroke to the last treasure.
std::vector<Scene> DiggingScenes();

}
