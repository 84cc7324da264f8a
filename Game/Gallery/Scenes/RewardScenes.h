#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

// The payload for the rewards window, with several kinds of rewards.
Velmora::Windows::AnyPayload SampleRewardsPayload();

// Bought rewards fly to their counters, one pack after another.
Scene RewardsFlyScene();

}
