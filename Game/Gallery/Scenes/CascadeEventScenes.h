#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

// A payload for the popup of a cascade event, which shows the stages of the event as stairs. The player is halfway up.
Velmora::Windows::AnyPayload SampleCrownsPayload();

// The popup of the cascade events: the category challenge at several stages, and the gold rush. Also the bar on the
// main screen, with crowns that fly into it.
std::vector<Scene> CascadeEventScenes();

}
