#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

// Somebody who is in the middle of the crown stairs.
Velmora::Windows::AnyPayload CrownsToShow();

// The stairs at their beginning and their end, the gold rush, and the bar on the main screen, into which crowns fly.
std::vector<Scene> CascadeEventScenes();

}
