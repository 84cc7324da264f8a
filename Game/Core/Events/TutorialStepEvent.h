/*
 * Defines the message that a tutorial step is complete, which names the step by its handle.
 */
#pragma once

#include <cstdint>

#include "Game/Core/Collections/SwapEventQueue.h"
#include "Game/Core/Entities/Handles.h"

namespace Game::Core::inline Events {

enum class TutorialStepEvent : uint8_t { OnStepComplete };

struct TutorialStepEventData {
    TutorialStepHandle tutorialStepID;
};

using TutorialStepSwapEventQueue = SwapEventQueue<TutorialStepEvent, TutorialStepEventData>;

}
