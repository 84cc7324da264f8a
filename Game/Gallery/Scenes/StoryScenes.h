#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// What only happens now and then in a level, played on a real one: a booster is used, a lock opens, a golden card pays.
std::vector<Scene> StoryScenes();

}
