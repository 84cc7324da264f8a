#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The windows of the weekend race, from the invitation to the prize.
std::vector<Scene> WeekendRaceScenes();

}
