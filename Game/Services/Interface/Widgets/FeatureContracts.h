#pragma once

#include <any>
#include <chrono>
#include <functional>
#include <span>

#include "Engine/Composition/Container.h"
#include "Engine/Events/Signal.h"
#include "Engine/Tasks/Task.h"
#include "Game/Services/Content/Catalogues/FeatureWidgetState.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

// Interfaces that a feature can implement for its button on the main screen. The feature registers its implementations
// in the container.
namespace Game::Services::Widgets {

class FeatureWidgetViewBase;

using TimeLeft = std::chrono::duration<double>;

class IMainWidgetStatePublisher {
public:
    virtual ~IMainWidgetStatePublisher() = default;
    // Lets the button show its old progress, without the new rewards.
    virtual void SetLastState() = 0;
};

class IMainWidgetRefreshable {
public:
    virtual ~IMainWidgetRefreshable() = default;
    // Publishes the current state of the button.
    virtual void RefreshWidget() = 0;
};

class IFeatureWidgetPart {
public:
    virtual ~IFeatureWidgetPart() = default;
    virtual std::string_view FeatureId() const = 0;
};

// Called when the player taps the button. Further taps are ignored until the task has ended.
class IFeatureWidgetTapAction : public virtual IFeatureWidgetPart {
public:
    virtual Engine::Task<> HandleTapAsync() = 0;
};

class IFeatureWidgetTimerSource : public virtual IFeatureWidgetPart {
public:
    // With `immediate`, `onTick` is also called at once with the remaining time.
    virtual Engine::Subscription Subscribe(std::function<void(TimeLeft)> onTick, bool immediate) = 0;
};

// Decides whether rewards that the player has won fly to the button.
class IFeatureWidgetMainFlowHandler : public virtual IFeatureWidgetPart {
public:
    // Returns the data for the animation, such as the number of rewards. Returns an empty value if none of the rewards
    // belongs to this feature.
    virtual std::any TryBuild(const Catalogues::FeatureWidgetState& state,
                              std::span<const RewardsBuffer::RewardEntry> rewards) = 0;
};

// Callbacks during the animation of rewards that fly to the button, for sounds or new states of the button.
// `ProcessTokenFinished` is called once, when all tokens have arrived. `progress01` is the progress of the animation,
// not of the bar. `ProcessFinish` is also called if the animation was cancelled. It must not throw. The current
// animations never call `ProcessTokenUpdate`.
class IFeatureWidgetAnimationCallbackProcess : public virtual IFeatureWidgetPart {
public:
    virtual void ProcessStart(FeatureWidgetViewBase& widget, const std::any& payload) {}
    virtual void ProcessTokenUpdate(FeatureWidgetViewBase& widget, int32_t tokenIndex, int32_t tokenCount) {}
    virtual void ProcessTokenFinished(FeatureWidgetViewBase& widget, const std::any& payload) {}
    virtual void ProcessProgress(FeatureWidgetViewBase& widget, float progress01, const std::any& payload) {}
    virtual void ProcessFinish(FeatureWidgetViewBase& widget, const std::any& payload) {}
};

template <class T>
T* FindForFeature(Engine::Container& services, std::string_view featureId) {
    T* found = nullptr;
    for (T* part : services.All<T>()) {
        if (part->FeatureId() == featureId) found = part;
    }
    return found;
}

}
