#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The chain of gifts in both sizes and at its end, and a gift that is taken.
std::vector<Scene> EndlessTreasureScenes();

}
