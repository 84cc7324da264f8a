#include "Engine/Movement/Ease.h"

#include "Engine/Movement/Words.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <numbers>

namespace Engine::Movement {

namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Bounce(float t) {
    constexpr float Height = 7.5625f;
    constexpr float Step = 2.75f;
    if (t < 1 / Step) return Height * t * t;
    if (t < 2 / Step) return Height * (t - 1.5f / Step) * (t - 1.5f / Step) + 0.75f;
    if (t < 2.5f / Step) return Height * (t - 2.25f / Step) * (t - 2.25f / Step) + 0.9375f;
    return Height * (t - 2.625f / Step) * (t - 2.625f / Step) + 0.984375f;
}

// The "In" function of each family, in the order of the enumeration.
float In(int family, float t, float overshoot) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * Pi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            return std::exp2(10 * (t - 1)) - (1 - t) / 1024;  // the second term makes it start at exactly 0
        case 6:
            return 1 - std::sqrt(1 - t * t);
        case 7:
            return t * t * ((overshoot + 1) * t - overshoot);
        case 8:
            return std::exp2(10 * (t - 1)) * std::cos((1 - t) * 2 * Pi / 0.3f);
        default:
            return 1 - Bounce(1 - t);
    }
}

}

float Evaluate(Ease ease, float time, float overshoot) {
    if (time <= 0) return 0;
    if (time >= 1) return 1;
    if (ease == Ease::Linear) return time;
    if (ease == Ease::Hold) return 0;

    const int index = static_cast<int>(ease) - 1;
    const int family = index / 3;
    switch (index % 3) {
        case 0:
            return In(family, time, overshoot);
        case 1:
            return 1 - In(family, 1 - time, overshoot);
        default:
            // Each half covers only half of the distance, so Back needs a larger value for the same overshoot.
            if (ease == Ease::InOutBack) overshoot *= 1.525f;
            return time < 0.5f ? In(family, time * 2, overshoot) / 2 : 1 - In(family, 2 - time * 2, overshoot) / 2;
    }
}

Curve::Curve(std::vector<Key> keys) : m_keys(std::move(keys)) {
    assert(std::ranges::is_sorted(m_keys, {}, &Key::time) && "the keys of a curve must be sorted by time");
}

float Curve::At(float time) const {
    if (m_keys.empty()) return time;
    const auto next = std::ranges::upper_bound(m_keys, time, {}, &Key::time);
    if (next == m_keys.begin()) return next->value;
    if (next == m_keys.end()) return m_keys.back().value;
    const Key& from = *(next - 1);
    const float part = Evaluate(next->ease, (time - from.time) / (next->time - from.time));
    return from.value + (next->value - from.value) * part;
}

bool FromText(std::string_view text, Curve& curve) {
    std::vector<Curve::Key> keys;
    while (!text.empty()) {
        std::string_view words = TakeUntil(text, ',');
        Curve::Key key;
        if (!SetFromWord(words, key.time) || !SetFromWord(words, key.value)) return false;
        if (!words.empty() && !SetFromWord(words, key.ease)) return false;
        if (!words.empty() || !std::isfinite(key.time) || !std::isfinite(key.value)) return false;
        if (!keys.empty() && key.time < keys.back().time) return false;
        keys.push_back(key);
    }
    curve = Curve(std::move(keys));
    return true;
}

}
