#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Input {

// Needs the services that Engine::RegisterParts, InstallLogging and the platform register.
void InstallInput(Engine::Container& container);

}
