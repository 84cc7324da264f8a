#pragma once

#include <functional>

#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::Services::LiveOps {

// Flags: the steps that are due when the player returns to the main screen.
enum class CascadeEventFlowDecision : int32_t {
    None = 0,
    UnlockBar = 1,
    ShowRewards = 2,
    ShowPopup = 4,
    ScheduleNewEvent = 8
};

// Runs the cascade events one after another.
class ICascadeEventService {
public:
    virtual ~ICascadeEventService() = default;
    // `isLevelInProgress` tells whether the player has left a level unfinished. In this case, no new event starts.
    virtual void InitializeService(bool isLevelInProgress) = 0;
    virtual CascadeEventFlowDecision EvaluateFlowDecision(bool isLevelInProgress) = 0;
    virtual bool TryScheduleNextEvent(bool isLevelInProgress) = 0;
    // Waits until the caller completes `rewardsApplied`, because the rewards of the previous event must arrive first.
    // Then starts the next event if it is due. If an event is running after that, calls `onScheduled` and returns true.
    virtual Engine::Task<bool> TryScheduleNextEventOnCurrentEventEndWithRewards(Engine::TaskSource<> rewardsApplied,
                                                                                std::function<void()> onScheduled) = 0;
    // Ends when the popup is open. `decision` receives the player's choice. Returns false if there is nothing to show.
    virtual Engine::Task<bool> ShowCurrentEventPopup(Engine::TaskSource<Windows::CascadePopupUserDecision> decision) = 0;
};

}
