#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Revive {

// Installs the offer of extra moves for a player who has run out of moves. Other features register their own offers as
// IReviveFooterBoxProvider.
void InstallRevive(Engine::Container& container);

}
