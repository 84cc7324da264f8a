#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::BirthdayOffer {

// Registers the offer for the birthday of the game.
void InstallBirthdayOffer(Engine::Container& container);

}
