#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora {

// Registers what the framework does with the device: notifications, the country of the store, and the watch over whether the
// application still answers. The container has to know the framework, the loggers of the modules and the platform.
void InstallDeviceAccess(Engine::Container& container);

}
