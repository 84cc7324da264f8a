#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The weekend race at every stage, from the invitation to the prize.
std::vector<Scene> WeekendRaceScenes();

}
