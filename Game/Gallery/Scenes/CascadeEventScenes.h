#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

// The payload for the popup with the stairs, halfway up.
Velmora::Windows::AnyPayload SampleCrownsPayload();

// The popup with the stairs at several stages, the gold rush, and the bar on the main screen with crowns that fly into
// it.
std::vector<Scene> CascadeEventScenes();

}
