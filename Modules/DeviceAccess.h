#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora {

// Registers the services that use the device: notifications, the country of the store, and the watchdog that notices
// when the application no longer responds.
void InstallDeviceAccess(Engine::Container& container);

}
