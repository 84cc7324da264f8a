#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/CardEntity.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Events {

enum class StarterBoosterEvent : uint8_t {
    OnMagnetUsed,
    OnMagnetLockerInteraction,  // the magnet collects the key of a locker
    OnFollowUpPlaceApplied,
    OnHammerUsed,
    OnHammerHitLocker,  // sent by the board, or by the rules in a simulation
};

// The booster moves the target card from the source container to the target container. Both containers are the same if
// the card stays in place.
struct StarterBoosterEventData {
    CardHandle boosterCardID;
    CardHandle targetCardID;
    LockerHandle lockerID;
    KeyHandle keyID;
    ContainerHandle sourceContainerID;
    ContainerHandle targetContainerID;
    uint16_t sourcePositionInContainer = 0;
    uint16_t sourceContainerCardsCount = 0;
    uint16_t targetPositionInContainer = 0;
    uint16_t targetContainerCardsCount = 0;
    bool isLockerInteraction = false;
    // The state that the card under the target card had before the booster uncovered it.
    CardState prevSourceCardLogicalState = CardState::Invisible;
    CardHandle secondTargetCardID;  // the other half, if the magnet pulls both halves of a word
    ContainerHandle secondSourceContainerID;
    uint16_t secondSourcePositionInContainer = 0;
    uint16_t secondSourceContainerCardsCount = 0;
    bool isPuzzlePair = false;
};

using StarterBoosterSwapEventQueue = SwapEventQueue<StarterBoosterEvent, StarterBoosterEventData>;

}
