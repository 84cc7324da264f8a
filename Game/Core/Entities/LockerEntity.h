#pragma once

#include <cstdint>

#include "Game/Core/Collections/Flags.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Entities {

// The flag Collected is added when the key has been taken or the locker opened.
enum class LockerType : uint8_t { None = 0, Yellow = 1, Red = 2, Orange = 4, Collected = 8 };
void IsFlagSet(LockerType);

// The locker on a card. The card cannot be moved until enough keys of the locker's colour are found.
struct LockerEntity {
    CardHandle cardID;
    uint16_t keysRequired = 0;
    uint16_t keysCollected = 0;
    LockerType lockerType = LockerType::None;

    bool IsCollected() const { return HasFlag(lockerType, LockerType::Collected); }
    LockerType Colour() const { return lockerType & ~LockerType::Collected; }
};

// The keys on a card. They are collected when the card is uncovered. A magnet or hammer can collect them earlier.
struct KeyEntity {
    CardHandle cardID;
    uint16_t keyCount = 0;
    LockerType keyType = LockerType::None;

    bool IsCollected() const { return HasFlag(keyType, LockerType::Collected); }
    LockerType Colour() const { return keyType & ~LockerType::Collected; }
};

}
