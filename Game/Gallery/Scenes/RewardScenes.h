#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

// A pack with something of every kind.
Velmora::Windows::AnyPayload RewardsToShow();

// What was bought flies to where it is kept, pack after pack.
Scene RewardsFlyScene();

}
