/*
 * Holds the materials and gradient ramps that components share, and sweeps the materials when
 * sprites were loaded or unloaded.
 */
#pragma once

#include "Engine/Events/Signal.h"
#include "Modules/Graphics/MaterialStorage.h"
#include "Modules/Graphics/Recolouring/GradientRampCache.h"

namespace Velmora::Graphics {

struct SharedGraphics {
    explicit SharedGraphics(Engine::Signal<>& atlasesChanged)
        : atlasesChanged(atlasesChanged), m_sweep(atlasesChanged.Subscribe([this] { materials.Sweep(); })) {}

    MaterialStorage materials;
    GradientRampCache ramps;
    // Fires when sprites were loaded or unloaded.
    Engine::Signal<>& atlasesChanged;

private:
    // Declared last and so destroyed first, before `materials`, which its callback uses.
    Engine::Subscription m_sweep;
};

}
