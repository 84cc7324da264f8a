#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Engine/Frame/Frame.h"
#include "Engine/Tasks/TaskScope.h"
#include "Game/Core/Gameplay/CoreGameplayController.h"
#include "Game/Services/Trade/Ads/IAdsBreakService.h"

namespace Game::Session::Coordinators {

class AdBreakAnimationDelay : public Services::Ads::IAdsBreakDelay, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void AttachGameplay(const Core::CoreGameplayController& rules) { m_rules = &rules; }
    void DetachGameplay() { m_rules = nullptr; }
    Engine::Task<> WaitBeforeAdBreak() override;

private:
    const Core::CoreGameplayController* m_rules = nullptr;
};

// Asks for an ad after certain events of a level, such as a completed category.
class AdBreakCoordinator : Engine::ServiceUser {
public:
    AdBreakCoordinator(Engine::Container& services, const Core::CoreGameplayController& rules);
    ~AdBreakCoordinator();

    void Handle(Services::Ads::AdBreakTriggerType trigger);
    // 0 if the level has no limit.
    int32_t GetRemainingStepsPercent() const;

private:
    const Core::CoreGameplayController& m_rules;
    Engine::TaskScope m_breaks;
};

}
