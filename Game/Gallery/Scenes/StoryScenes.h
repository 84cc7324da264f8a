#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Shipped levels that play themselves, to show hints, boosters, locks and golden cards.
std::vector<Scene> StoryScenes();

}
