#pragma once

#include <memory>
#include <unordered_map>

#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Recolouring/Gradient.h"

namespace Velmora::Graphics::inline Recolouring {

// Textures with the colours of gradients, one for each gradient. They are kept as long as the application runs.
class GradientRampCache {
public:
    // Null gives a white texture.
    const Engine::Drawing::Texture& Get(const Gradient* gradient);

private:
    struct Hash {
        size_t operator()(const Gradient& gradient) const { return gradient.Hash(); }
    };
    std::unordered_map<Gradient, std::unique_ptr<Engine::Drawing::Texture>, Hash> m_ramps;
};

}
