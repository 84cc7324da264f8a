#pragma once

#include <cstdint>
#include <random>
#include <vector>

// Plans how the bar of the first loading screen fills: in stretches with short rests, within a given time.
namespace Game::Flow {

struct LoadingPace {
    struct Stretch {
        float toPercent = 0;
        float seconds = 0;
        float rest = 0;  // seconds for which the bar stands still after the stretch
    };

    std::vector<int32_t> checkpointPercents{25, 50, 75};
    int32_t checkpointRandomOffsetPercent = 10;
    int32_t minimumCheckpointGapPercent = 10;
    // The shortest and the longest rest, as fractions of the whole time.
    float minCheckpointPauseFraction = 0.003f;
    float maxCheckpointPauseFraction = 0.012f;
    // Each stretch gets a random weight in this range. The higher its weight, the longer it takes.
    float minimumSegmentWeight = 1.15f;
    float maximumSegmentWeight = 1.75f;

    // The stretches and rests together take `seconds`.
    std::vector<Stretch> Plan(float seconds, int32_t maxPercent, std::minstd_rand& random) const;

    // Easing functions: `time` and the result go from 0 to 1. `Ease` chooses the curve by the index of the stretch.
    static float Ease(float time, size_t stretch, size_t count);
    static float EaseOutSoft(float time);
    static float EaseInOutSine(float time);

private:
    std::vector<int32_t> BuildCheckpoints(int32_t maxPercent, std::minstd_rand& random) const;
};

}
