#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::BirthdayOffer {

// Registers the offer for the game's birthday.
void InstallBirthdayOffer(Engine::Container& container);

}
