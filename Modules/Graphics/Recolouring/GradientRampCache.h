#pragma once

#include <memory>
#include <unordered_map>

#include "Modules/Graphics/Material.h"
#include "Modules/Graphics/Recolouring/Gradient.h"

namespace Velmora::Graphics::inline Recolouring {

// One ramp for each gradient, for whoever shows something in its colours. They stay as long as the application.
class GradientRampCache {
public:
    // Of no gradient it is plain white.
    const Engine::Drawing::Texture& Get(const Gradient* gradient);

private:
    struct Hash {
        size_t operator()(const Gradient& gradient) const { return gradient.Hash(); }
    };
    std::unordered_map<Gradient, std::unique_ptr<Engine::Drawing::Texture>, Hash> m_ramps;
};

}
