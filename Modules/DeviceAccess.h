#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora {

// Registers the services that use the device: notifications, the country of the store, and the watchdog that notices when
// the application no longer responds. The container must provide the framework, the loggers of the modules and the
// platform.
void InstallDeviceAccess(Engine::Container& container);

}
