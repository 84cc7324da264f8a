#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::DecoyOffer {

void InstallDecoyOffer(Engine::Container& container);

}
