#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The chain of gifts in both sizes, at its end, and how a gift is taken.
std::vector<Scene> EndlessTreasureScenes();

}
