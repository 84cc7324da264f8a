#pragma once

#include "Engine/Objects/Object.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

// The bar of the running cascade event, at the top of the main screen. The event registers it and makes what is seen.
class ICascadeEventsProgressBar {
public:
    virtual ~ICascadeEventsProgressBar() = default;
    virtual bool IsAvailableAndSynced() const = 0;

    // It stands in `place` until `Dispose`.
    virtual void Initialize(Engine::Object& place) = 0;
    virtual void Dispose() = 0;

    virtual void TriggerBarUnlockAnimation() = 0;
    // Collects the tokens that were won. Ends when that was seen.
    virtual Engine::Task<> TriggerBarAnimationsIfNeeded() = 0;
    // There is another event.
    virtual Engine::Task<> TriggerBarReinitialize() = 0;
};

}
