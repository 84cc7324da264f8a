#pragma once

#include "Engine/Records/Record.h"

#include <cstdint>
#include <string_view>
#include <vector>

namespace Engine::Movement {

// How something gets from its start to its end. "In" begins slowly, "out" ends slowly. Back goes a little beyond the
// end and returns, elastic swings around it, bounce falls on it.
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
    Hold,  // stays at the start and jumps at the end
};
ENUM_NAMES(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
           OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
           InBack, OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, Hold)

// How far Back goes beyond the end: this much is a tenth of the way.
inline constexpr float UsualOvershoot = 1.70158f;

// The part of the way that is done at `time`, both from 0 to 1.
float Evaluate(Ease ease, float time, float overshoot = UsualOvershoot);

// A free curve: keys in the order of their times, each reached with an ease of its own. Before the first key and after
// the last one it stays level.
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

    // A curve without keys is the straight way from 0 to 1.
    float At(float time) const;
    bool IsEmpty() const { return m_keys.empty(); }

    bool operator==(const Curve&) const = default;

private:
    std::vector<Key> m_keys;
};

// Reads "0 0, 0.4 1.2 OutQuad, 1 1": time, value, and the ease with which the value is reached. False when the text is
// wrong or its times run backwards.
bool FromText(std::string_view text, Curve& curve);

// What a tween asks for: one of the usual eases or a curve.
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
