#pragma once

#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

class ICascadeEventsProgressBar {
public:
    virtual ~ICascadeEventsProgressBar() = default;
    virtual bool IsAvailableAndSynced() const = 0;

    // Creates the bar as a child of `place`.
    virtual void Initialize(Engine::Object& place) = 0;
    virtual void Dispose() = 0;

    virtual void TriggerBarUnlockAnimation() = 0;
    // Plays the animations of new tokens and their rewards. Ends when the animations have ended.
    virtual Engine::Task<> TriggerBarAnimationsIfNeeded() = 0;
    // Shows the new tokens and gives their rewards at once.
    virtual void SkipAnimations() = 0;
    // Call this when another event has started.
    virtual Engine::Task<> TriggerBarReinitialize() = 0;
};

}
