#pragma once

#include "Engine/Composition/Container.h"

namespace Velmora::Windows {

// Call this before registering windows with a WindowsBuilder. Needs the services of InstallFramework,
// Engine::ComponentTypes, and an IWindowsVariantResolver.
void InstallWindows(Engine::Container& container);

}
