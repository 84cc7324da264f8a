#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Session::FeaturePopups {

// Registers the popups of events and offers that open when the player comes to the main screen. The popup of a feature
// that is not installed is never shown.
void InstallFeaturePopups(Engine::Container& container);

}
