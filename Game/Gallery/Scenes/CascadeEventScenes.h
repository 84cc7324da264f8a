#pragma once

#include "Game/Gallery/Gallery.h"
#include "Modules/Windows/AnyPayload.h"

namespace Game::Gallery::inline Scenes {

// A payload for the popup of a cascade event.
Velmora::Windows::AnyPayload SampleCrownsPayload();

std::vector<Scene> CascadeEventScenes();

}
