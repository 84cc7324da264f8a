#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Revive {

// Registers the offers for continuing a lost level. Further offers can be added by registering an
// IReviveFooterBoxProvider.
void InstallRevive(Engine::Container& container);

}
