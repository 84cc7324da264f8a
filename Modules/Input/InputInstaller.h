#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Input {

// Registers what keeps fingers off, tells of them, and is felt by them. The container has to know the parts of the
// application and the device's Haptics.
void InstallInput(Engine::Container& container);

}
