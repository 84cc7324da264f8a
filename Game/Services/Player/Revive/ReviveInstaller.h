#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Revive {

// Registers the offers that keep a lost level going. Each offer that stands there is whatever is registered as
// IReviveFooterBoxProvider.
void InstallRevive(Engine::Container& container);

}
