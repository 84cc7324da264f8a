#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "Engine/Drawing/Image.h"
#include "Engine/Math/Color.h"

namespace Velmora::Graphics::inline Recolouring {

// Colours and their alpha along a range from 0 to 1. Templates write each colour after its position: "0 #203050, 0.4
// #E86A92, 1 #FFE9A8". If the text starts with "fixed", the colours form stripes without blending. Each stripe ends at
// the position of its colour.
struct Gradient {
    enum class Mode : uint8_t { Blend, Fixed };
    struct ColorKey {
        Engine::Color color;
        float time = 0;
    };
    struct AlphaKey {
        float alpha = 1;
        float time = 0;
    };

    Mode mode = Mode::Blend;
    std::vector<ColorKey> colorKeys{{Engine::Colors::White, 0}, {Engine::Colors::White, 1}};
    std::vector<AlphaKey> alphaKeys{{1, 0}, {1, 1}};

    Engine::Color Evaluate(float time) const;

    bool operator==(const Gradient& other) const;
    size_t Hash() const;
};

bool FromText(std::string_view text, Gradient& gradient);

// Paints an image 256 pixels wide with a row for each gradient, from top to bottom.
Engine::Drawing::Image PaintRamps(std::span<const Gradient> gradients);

}
