/*
 * Evaluates gradients, compares and hashes them, reads them from text and paints them into rows of
 * pixels. Evaluate calls At once for the colours and once for the alphas, because each list has
 * its own keys. The search in At relies on keys sorted by time; FromText rejects other orders, but
 * code that fills the lists itself must sort them.
 */
#include "Modules/Graphics/Recolouring/Gradient.h"

#include <algorithm>
#include <cstring>

#include "Engine/Movement/Words.h"
#include "Modules/Graphics/MaterialProps.h"

namespace Velmora::Graphics::inline Recolouring {

using Engine::Color;

namespace {

template <class Key, class Value>
auto At(const std::vector<Key>& keys, Gradient::Mode mode, float time, Value value) {
    // Without keys the result is a default value, which is 0 for alpha.
    if (keys.empty()) return decltype(value(Key())){};
    const auto next = std::ranges::find_if(keys, [&](const Key& key) { return key.time >= time; });
    if (next == keys.end()) return value(keys.back());
    // Times up to the first key get its value. In Fixed mode a key also rules the stripe before
    // it: with keys at 0.5 and 1, the time 0.5 gives the first and 0.6 the second.
    if (next == keys.begin() || mode == Gradient::Mode::Fixed) return value(*next);
    const Key& last = *(next - 1);
    using Engine::Math::Lerp;
    // The divisor is above 0, since `last.time` is less than `time` and `next->time` is not. With
    // keys at 0.4 and 1, the time 0.7 gives (0.7 - 0.4) / 0.6 = 0.5.
    return Lerp(value(last), value(*next), (time - last.time) / (next->time - last.time));
}

}

Color Gradient::Evaluate(float time) const {
    const Color color = At(colorKeys, mode, time, [](const ColorKey& key) { return key.color; });
    // The alpha of the colour keys themselves is replaced here.
    return color.WithAlpha(At(alphaKeys, mode, time, [](const AlphaKey& key) { return key.alpha; }));
}

bool Gradient::operator==(const Gradient& other) const {
    const auto isSameColor = [](const ColorKey& a, const ColorKey& b) {
        return IsSame(a.time, b.time) && IsSame(a.color.r, b.color.r) && IsSame(a.color.g, b.color.g) &&
               IsSame(a.color.b, b.color.b) && IsSame(a.color.a, b.color.a);
    };
    const auto isSameAlpha = [](const AlphaKey& a, const AlphaKey& b) {
        return IsSame(a.time, b.time) && IsSame(a.alpha, b.alpha);
    };
    return mode == other.mode && std::ranges::equal(colorKeys, other.colorKeys, isSameColor) &&
           std::ranges::equal(alphaKeys, other.alphaKeys, isSameAlpha);
}

size_t Gradient::Hash() const {
    size_t hash = static_cast<size_t>(mode);
    for (const auto& [color, time] : colorKeys) {
        for (const float value : {time, color.r, color.g, color.b, color.a}) hash = HashWith(hash, value);
    }
    for (const auto& [alpha, time] : alphaKeys) hash = HashWith(HashWith(hash, time), alpha);
    return hash;
}

bool FromText(std::string_view text, Gradient& gradient) {
    // The lists are emptied explicitly, or the default white keys would stay in front of those
    // that are read.
    Gradient read{.colorKeys = {}, .alphaKeys = {}};
    if (text.starts_with("fixed ")) {
        read.mode = Gradient::Mode::Fixed;
        text.remove_prefix(6);
    }
    while (!text.empty()) {
        std::string_view key = Engine::Movement::TakeUntil(text, ',');
        Gradient::ColorKey place;
        if (!Engine::Movement::SetFromWord(key, place.time) || !FromText(key, place.color)) return false;
        read.alphaKeys.push_back({place.color.a, place.time});
        read.colorKeys.push_back(place);
    }
    // Two keys may share a position, which makes a hard edge. `gradient` is only written after
    // this test, so a failure leaves it unchanged.
    if (read.colorKeys.empty() || !std::ranges::is_sorted(read.colorKeys, {}, &Gradient::ColorKey::time)) return false;
    gradient = std::move(read);
    return true;
}

Engine::Drawing::Image PaintRamps(std::span<const Gradient> gradients) {
    constexpr int width = 256;
    Engine::Drawing::Image image(width, static_cast<int>(gradients.size()));
    for (int y = 0; y < image.Height(); ++y) {
        for (int x = 0; x < width; ++x) {
            // Dividing by 255 makes the first pixel 0 and the last exactly 1, so both ends of the
            // gradient are painted.
            const float time = static_cast<float>(x) / (width - 1);
            const uint32_t pixel = gradients[static_cast<size_t>(y)].Evaluate(time).Premultiplied();
            std::memcpy(image.At(x, y), &pixel, sizeof pixel);
        }
    }
    return image;
}

}
