/*
 * Paints a one-row texture when a gradient is first requested, and returns the same texture for
 * equal gradients afterwards.
 */
#include "Modules/Graphics/Recolouring/GradientRampCache.h"

namespace Velmora::Graphics::inline Recolouring {

using Engine::Drawing::Texture;

const Texture& GradientRampCache::Get(const Gradient* gradient) {
    const Gradient white;
    if (!gradient) gradient = &white;
    auto& ramp = m_ramps[*gradient];
    if (!ramp) ramp = std::make_unique<Texture>(PaintRamps({gradient, 1}), Engine::Drawing::Mipmaps::No);
    return *ramp;
}

}
