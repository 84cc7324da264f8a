#pragma once

#include <cstdint>

#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Entities {

// A golden card pays a bonus if it is played, covered or hit by the hammer before its health is 0. Once the card can be
// moved, each further move of the player takes 1 from its health.
struct GoldenCardEntity {
    static constexpr uint8_t MaxHealth = 4;

    CardHandle cardID;
    uint8_t health = 0;
    bool isAppearedOnce = false;
    bool isBonusActivated = false;
    bool isLocked = false;
};

}
