#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Services/Trade/Ads/IAdsBreakService.h"

namespace Game::Session::Coordinators {

// An advertisement waits until nothing moves on the board any more.
class AdBreakAnimationDelay : public Services::Ads::IAdsBreakDelay, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void AttachGameplay(const Core::CoreGameplayController& rules) { m_rules = &rules; }
    void DetachGameplay() { m_rules = nullptr; }
    Engine::Task<> WaitBeforeAdBreak() override;

private:
    const Core::CoreGameplayController* m_rules = nullptr;
};

// Asks for an advertisement when a level says that the moment is good.
class AdBreakCoordinator : Engine::ServiceUser {
public:
    AdBreakCoordinator(Engine::Container& services, const Core::CoreGameplayController& rules);
    ~AdBreakCoordinator();

    void Handle(Services::Ads::AdBreakTriggerType trigger);
    // Of the moves that the level has; 0 where they don't count.
    int32_t GetRemainingStepsPercent() const;

private:
    const Core::CoreGameplayController& m_rules;
    Engine::TaskScope m_breaks;
};

}
