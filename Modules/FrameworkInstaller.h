#pragma once

#include "Engine/Composition/Container.h"
#include "Modules/Boot/BootstrapService.h"

namespace Velmora {

// Registers what every application of ours stands on. The frame, the error reporter and the global logger must be there;
// boot steps, states and their hooks are whatever else is registered.
struct FrameworkInstaller {
    Boot::BootstrapSettings bootstrap;

    void Install(Engine::Container& container) const;
};

}
