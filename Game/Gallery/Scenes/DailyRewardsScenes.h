#pragma once

#include "Game/Gallery/Gallery.h"

namespace Game::Gallery::inline Scenes {

// The calendar of daily rewards on several days, and the popup of a gift.
std::vector<Scene> DailyRewardsScenes();

}
