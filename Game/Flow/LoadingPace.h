#pragma once

#include <cstdint>
#include <random>
#include <vector>

// How the bar of the first screen fills: with little rests, as if things were done one after another, and always in time.
namespace Game::Flow {

struct LoadingPace {
    // One stretch of the way: where it leads, how long it takes, and the rest after it, in seconds.
    struct Stretch {
        float toPercent = 0;
        float seconds = 0;
        float rest = 0;
    };

    std::vector<int32_t> checkpointPercents{25, 50, 75};
    int32_t checkpointRandomOffsetPercent = 10;
    int32_t minimumCheckpointGapPercent = 10;
    // Of the whole time.
    float minCheckpointPauseFraction = 0.003f;
    float maxCheckpointPauseFraction = 0.012f;
    // How unequal the stretches are.
    float minimumSegmentWeight = 1.15f;
    float maximumSegmentWeight = 1.75f;

    // Together they take `seconds`.
    std::vector<Stretch> Plan(float seconds, int32_t maxPercent, std::minstd_rand& random) const;

    // How far one of them is at a time from 0 to 1. The first begins gently, and the last comes softly to its end.
    static float Ease(float time, size_t stretch, size_t count);
    static float EaseOutSoft(float time);
    static float EaseInOutSine(float time);

private:
    std::vector<int32_t> BuildCheckpoints(int32_t maxPercent, std::minstd_rand& random) const;
};

}
