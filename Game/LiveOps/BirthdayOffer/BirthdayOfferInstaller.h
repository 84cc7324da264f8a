#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::BirthdayOffer {

void InstallBirthdayOffer(Engine::Container& container);

}
