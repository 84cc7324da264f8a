#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The calendar of daily rewards on several days, and the gift for many days in a row.
std::vector<Scene> DailyRewardsScenes();

}
