#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Input {

// Registers the services that block touches, report fingers and play vibrations. Needs the services of
// Engine::RegisterParts, of the platform and of InstallLogging.
void InstallInput(Engine::Container& container);

}
