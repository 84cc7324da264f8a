#pragma once

#include <functional>

#include "Engine/Tasks/Task.h"
#include "Engine/Tasks/TaskSource.h"
#include "Game/Services/Interface/Windows/PayloadParts.h"

namespace Game::Services::LiveOps {

// What is to be shown of a cascade event when the player comes home: any of these together.
enum class CascadeEventFlowDecision : int32_t {
    None = 0,
    UnlockBar = 1,
    ShowRewards = 2,
    ShowPopup = 4,
    ScheduleNewEvent = 8
};

// The events in which every level earns tokens, one after another.
class ICascadeEventService {
public:
    virtual ~ICascadeEventService() = default;
    // A new event begins with a new level, so all of this asks whether one was left in the middle.
    virtual void InitializeService(bool isLevelInProgress) = 0;
    virtual CascadeEventFlowDecision EvaluateFlowDecision(bool isLevelInProgress) = 0;
    virtual bool TryScheduleNextEvent(bool isLevelInProgress) = 0;
    // The same when the rewards of the last one have arrived. Calls `onScheduled` if there is a new one.
    virtual Engine::Task<bool> TryScheduleNextEventOnCurrentEventEndWithRewards(Engine::TaskSource<> rewardsApplied,
                                                                                std::function<void()> onScheduled) = 0;
    // False if there is none to show.
    virtual Engine::Task<bool> ShowCurrentEventPopup(Engine::TaskSource<Windows::CascadePopupUserDecision> decision) = 0;
};

}
