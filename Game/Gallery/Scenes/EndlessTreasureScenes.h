#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The treasure event, a chain of gifts, at several moments.
std::vector<Scene> EndlessTreasureScenes();

}
