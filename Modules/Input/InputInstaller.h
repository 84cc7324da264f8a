#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Input {

// Registers the services that block touches, report fingers and play vibrations. The container must provide the parts of
// the application and the device's Haptics.
void InstallInput(Engine::Container& container);

}
