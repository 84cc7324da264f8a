#pragma once

#include <cmath>
#include <numbers>

namespace Engine::Math {

// Quarter turns are exact: what is turned by 90 degrees stays sharp, and a card seen from its edge is gone.
struct Angle {
    float sine;
    float cosine;

    explicit Angle(float degrees) {
        const float turn = std::remainder(degrees, 360.0f);
        if (turn == 0) {
            sine = 0, cosine = 1;
        } else if (std::abs(turn) == 180) {
            sine = 0, cosine = -1;
        } else if (std::abs(turn) == 90) {
            sine = turn > 0 ? 1 : -1, cosine = 0;
        } else {
            const float radians = turn * std::numbers::pi_v<float> / 180;
            sine = std::sin(radians), cosine = std::cos(radians);
        }
    }
};

}
