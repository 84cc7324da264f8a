#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Input {

// Registers the services that block touches, report each finger on the screen, and play vibrations. They need the
// services that Engine::RegisterParts, InstallLogging and the platform register.
void InstallInput(Engine::Container& container);

}
