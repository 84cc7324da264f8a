#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora {

// Registers the services that use the device: notifications, the country of the store, and the watchdog that notices
// when the application no longer responds. Needs the services of the platform, of InstallFramework and of
// InstallModuleLoggers.
void InstallDeviceAccess(Engine::Container& container);

}
