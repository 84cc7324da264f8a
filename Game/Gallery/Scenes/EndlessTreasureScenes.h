#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The short and the long chain of gifts at several moments, and a gift that is taken.
std::vector<Scene> EndlessTreasureScenes();

}
