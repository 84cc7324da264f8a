#pragma once

#include "Engine/Composition/Container.h"

namespace Game::LiveOps::CascadeEvents {

void InstallCascadeEvents(Engine::Container& container);

}
