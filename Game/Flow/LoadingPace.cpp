#include "Game/Flow/LoadingPace.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <numeric>

namespace Game::Flow {

std::vector<int32_t> LoadingPace::BuildCheckpoints(int32_t maxPercent, std::minstd_rand& random) const {
    std::vector<int32_t> checkpoints;
    int32_t previous = 0;
    for (const int32_t percent : checkpointPercents) {
        const int32_t middle = std::clamp(percent, 0, maxPercent);
        const int32_t high = std::clamp(std::min(middle + checkpointRandomOffsetPercent, maxPercent), 0, 100);
        const int32_t low =
            std::clamp(std::max(middle - checkpointRandomOffsetPercent, previous + minimumCheckpointGapPercent), 0, 100);
        previous = std::uniform_int_distribution(std::min(low, high), high)(random);
        checkpoints.push_back(previous);
    }
    checkpoints.push_back(maxPercent);
    return checkpoints;
}

std::vector<LoadingPace::Stretch> LoadingPace::Plan(float seconds, int32_t maxPercent, std::minstd_rand& random) const {
    std::vector<Stretch> way;
    float rests = 0, weights = 0;
    for (const int32_t checkpoint : BuildCheckpoints(maxPercent, random)) {
        way.push_back({.toPercent = static_cast<float>(checkpoint),
                       .seconds = std::uniform_real_distribution(minimumSegmentWeight, maximumSegmentWeight)(random),
                       .rest = seconds * std::uniform_real_distribution(minCheckpointPauseFraction,
                                                                        maxCheckpointPauseFraction)(random)});
        weights += way.back().seconds;
        rests += way.back().rest;
    }
    rests -= std::exchange(way.back().rest, 0.0f);
    for (Stretch& stretch : way) stretch.seconds *= std::max(0.0f, seconds - rests) / weights;
    return way;
}

static float Mix(float from, float to, float part) { return from + (to - from) * part; }
static float EaseOutSine(float time) { return std::sin(time * std::numbers::pi_v<float> / 2); }
static float EaseInOutCubic(float time) {
    return time < 0.5f ? 4 * time * time * time : 1 - std::pow(2 - 2 * time, 3.0f) / 2;
}

float LoadingPace::EaseInOutSine(float time) { return (1 - std::cos(std::numbers::pi_v<float> * time)) / 2; }
float LoadingPace::EaseOutSoft(float time) { return Mix(EaseOutSine(time), EaseInOutSine(time), 0.35f); }

float LoadingPace::Ease(float time, size_t stretch, size_t count) {
    const float soft = EaseOutSoft(time), sine = EaseInOutSine(time);
    if (stretch > 0 && stretch == count - 1) return Mix(soft, sine, 0.5f);
    if (stretch % 2 == 1) return Mix(Mix(sine, EaseInOutCubic(time), 0.25f), soft, 0.45f);
    return Mix(sine, soft, 0.2f);
}

}
