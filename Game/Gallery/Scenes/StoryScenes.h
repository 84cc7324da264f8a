#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// Rare events in a shipped level: a booster is used, a lock opens, a golden card pays coins.
std::vector<Scene> StoryScenes();

}
