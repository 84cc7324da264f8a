#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Windows {

// Registers the services that open windows. Call it before registering windows with a WindowsBuilder. Needs the
// services of InstallFramework, the component types, and an IWindowsVariantResolver.
void InstallWindows(Engine::Container& container);

}
