#pragma once

#include <cstdint>

// Curves for `Tweens::Punch` and `Tweens::Shake`. See there for most of the parameters. `part` is the progress, from 0
// to 1.
namespace Engine::Movement {

// Number of swings in `seconds`, at least two: one to each side.
int Swings(float vibrato, double seconds);

// Offset of a punch. It has its full strength at the first peak, then fades to 0.
double PunchAt(double part, int swings, float elasticity);

// Offset of a shake on one axis, from -1 to 1. It starts at 0, moves to `swings` different points, and ends at 0.
double ShakeAt(double part, int swings, float randomness, bool fades, std::uint32_t seed);

}
