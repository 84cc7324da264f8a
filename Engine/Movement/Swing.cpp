/*
 * Computes the offsets of punches and shakes purely from their arguments, so the same progress
 * gives the same offset each time, also when a tween is moved backwards. The disorder of a shake
 * comes from hashing the seed with a point's number.
 */
#include "Engine/Movement/Swing.h"

#include "Engine/Movement/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Engine::Movement {

namespace {

double Chance(std::uint32_t seed, std::uint32_t number) {
    std::uint32_t mixed = seed * 0x9E3779B1u ^ number * 0x85EBCA77u;
    mixed = (mixed ^ mixed >> 15) * 0x2C1B3C6Du;
    mixed = (mixed ^ mixed >> 12) * 0x297A2D39u;
    return (mixed ^ mixed >> 15) / 4294967295.0;
}

}

int Swings(float vibrato, double seconds) { return std::max(2, static_cast<int>(std::lround(vibrato * seconds))); }

double PunchAt(double part, int swings, float elasticity) {
    // The sine first peaks after half a swing: with 5 swings, at part 0.1.
    const double peak = 0.5 / swings;
    const double strength = part <= peak ? 1 : (1 - part) / (1 - peak);
    const double swing = std::sin(std::numbers::pi * swings * part) * strength;
    return swing < 0 ? swing * elasticity : swing;
}

double ShakeAt(double part, int swings, float randomness, bool fades, std::uint32_t seed) {
    const auto point = [&](int index) {
        if (index == 0 || index > swings) return 0.0;
        // Each point uses two numbers, an even one for its size and the next one for its
        // direction.
        const auto number = static_cast<std::uint32_t>(index) * 2;
        const double disorder = randomness / 180;
        const double size = 1 - disorder * Chance(seed, number) / 2;
        const bool isOtherWay = (index % 2 != 0) == (Chance(seed, number + 1) < disorder / 2);
        return (isOtherWay ? -size : size) * (fades ? 1 - (index - 1.0) / swings : 1);
    };
    // Four swings make five ways between points, so part 0.5 gives 2.5: halfway from point 2 to
    // point 3.
    const double way = part * (swings + 1);
    const int last = static_cast<int>(way);
    return std::lerp(point(last), point(last + 1), Evaluate(Ease::InOutSine, static_cast<float>(way - last)));
}

}
