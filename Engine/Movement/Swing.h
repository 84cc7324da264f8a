#pragma once

#include <cstdint>

// The shapes of punches and shakes. `part` goes from 0 to 1.
namespace Engine::Movement {

// The number of swings that fit into some seconds: one out and one back at least.
int Swings(float vibrato, double seconds);

// Full strength at the first peak of the swings, then fading evenly to nothing.
double PunchAt(double part, int swings, float elasticity);

// One axis of a shake, from -1 to 1. It visits as many points as there are swings and rests in the middle at both ends.
double ShakeAt(double part, int swings, float randomness, bool fades, std::uint32_t seed);

}
