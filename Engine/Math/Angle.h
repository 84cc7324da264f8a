#pragma once

#include <cmath>
#include <numbers>

namespace Engine::Math {

// Sine and cosine of an angle. They are exact for multiples of 90 degrees, so that rotated pictures stay sharp, and a
// card that is seen from its edge is invisible.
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
