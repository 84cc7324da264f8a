#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

#include "Engine/Records/Record.h"

namespace Platform {

enum class VibrationType : int32_t {
    Selection,
    Success,
    Warning,
    Failure,
    LightImpact,
    MediumImpact,
    HeavyImpact,
    RigidImpact,
    SoftImpact,
};
ENUM_NAMES(VibrationType, Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact, RigidImpact,
           SoftImpact)
inline constexpr size_t VibrationTypeCount = 9;

// The vibration motor of the device.
class Haptics {
public:
    virtual ~Haptics() = default;
    virtual void Play(VibrationType type) = 0;
};

// For machines without a motor. Counts the vibrations of each type.
class HapticsStandIn : public Haptics {
public:
    void Play(VibrationType type) override { ++played.at(static_cast<size_t>(type)); }

    std::array<int, VibrationTypeCount> played{};
};

}
