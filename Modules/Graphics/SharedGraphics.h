#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Graphics/MaterialStorage.h"
#include "Modules/Graphics/Recolouring/GradientRampCache.h"

namespace Velmora::Graphics {

// What all generated meshes of an application have in common.
struct SharedGraphics {
    // `atlasesChanged` says that sprites have come or gone.
    explicit SharedGraphics(Engine::Signal<>& atlasesChanged)
        : atlasesChanged(atlasesChanged), m_sweep(atlasesChanged.Subscribe([this] { materials.Sweep(); })) {}

    MaterialStorage materials;
    GradientRampCache ramps;
    Engine::Signal<>& atlasesChanged;

private:
    Engine::Subscription m_sweep;
};

}
