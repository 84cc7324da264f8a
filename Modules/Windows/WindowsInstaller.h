#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Windows {

// Registers the services that open windows. Call it before registering windows with a WindowsBuilder. The container must
// provide the framework, the types of components, and an IWindowsVariantResolver.
void InstallWindows(Engine::Container& container);

}
