#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

Velmora::Windows::AnyPayload SampleRewardsPayload();
Scene RewardsFlyScene();

}
