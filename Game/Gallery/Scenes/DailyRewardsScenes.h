#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The calendar on some days, and a gift for many days.
std::vector<Scene> DailyRewardsScenes();

}
