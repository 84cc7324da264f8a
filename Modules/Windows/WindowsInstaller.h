#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Windows {

// Registers all that opens windows. Which there are, each room says with a WindowsBuilder, after this. The container has to
// know the framework, the types of components, and an IWindowsVariantResolver.
void InstallWindows(Engine::Container& container);

}
