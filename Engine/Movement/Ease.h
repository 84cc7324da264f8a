#pragma once

#include "Engine/Records/Record.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace Engine::Movement {

// "In" starts slowly, "Out" ends slowly.
enum class Ease : std::uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
    Hold,  // stays at the start and jumps to the end
};
ENUM_NAMES(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
           OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
           InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, Hold)

// With this number, Back goes 10 % beyond the start or the end.
inline constexpr float UsualOvershoot = 1.70158f;

// Converts the time of a movement to its progress. Both go from 0 to 1. With Back and Elastic, the progress also leaves
// this range.
float Evaluate(Ease ease, float time, float overshoot = UsualOvershoot);

// A curve through keys, which are sorted by time. Each key has its own ease, with which its value is reached. The value
// is constant before the first key and after the last one.
class Curve {
public:
    struct Key {
        float time = 0;
        float value = 0;
        Ease ease = Ease::InOutSine;

        bool operator==(const Key&) const = default;
    };

    Curve() = default;
    explicit Curve(std::vector<Key> keys);

    // If the curve has no keys, the value is equal to the time.
    float At(float time) const;
    bool IsEmpty() const { return m_keys.empty(); }

    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> m_keys;
};

// Reads "0 0, 0.4 1.2 OutQuad, 1 1": time, value, and the ease with which the value is reached.
bool FromText(std::string_view text, Curve& curve);

class Easing {
public:
    Easing(Ease ease = Ease::OutQuad, float overshoot = UsualOvershoot) : m_ease(ease), m_overshoot(overshoot) {}
    Easing(Curve curve) : m_curve(std::move(curve)) {}

    float At(float time) const { return m_curve.IsEmpty() ? Evaluate(m_ease, time, m_overshoot) : m_curve.At(time); }

private:
    Ease m_ease = Ease::Linear;
    float m_overshoot = UsualOvershoot;
    Curve m_curve;
};

}

namespace Engine {
using Movement::Curve;
using Movement::Ease;
}
