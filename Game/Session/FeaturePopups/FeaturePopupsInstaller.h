#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Session::FeaturePopups {

// Registers the popups with which events and offers greet a player who comes home. A feature that the game does not have is
// never due.
void InstallFeaturePopups(Engine::Container& container);

}
