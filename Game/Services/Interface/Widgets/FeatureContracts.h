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

// What a feature does for its button on the main screen. It registers what it needs under these contracts.
namespace Game::Services::Widgets {

class FeatureWidgetViewBase;

using TimeLeft = std::chrono::duration<double>;

class IMainWidgetStatePublisher {
public:
    virtual ~IMainWidgetStatePublisher() = default;
    // Says how the button looks when the last rewards have arrived.
    virtual void SetLastState() = 0;
};

class IMainWidgetRefreshable {
public:
    virtual ~IMainWidgetRefreshable() = default;
    // Says how it looks now.
    virtual void RefreshWidget() = 0;
};

class IFeatureWidgetPart {
public:
    virtual ~IFeatureWidgetPart() = default;
    virtual std::string_view FeatureId() const = 0;
};

// What a tap does. Further taps do nothing until it is done.
class IFeatureWidgetTapAction : public virtual IFeatureWidgetPart {
public:
    virtual Engine::Task<> HandleTapAsync() = 0;
};

// The countdown.
class IFeatureWidgetTimerSource : public virtual IFeatureWidgetPart {
public:
    // An immediate one is also told what is left now.
    virtual Engine::Subscription Subscribe(std::function<void(TimeLeft)> onTick, bool immediate) = 0;
};

// Says whether rewards that the player has won fly into the button.
class IFeatureWidgetMainFlowHandler : public virtual IFeatureWidgetPart {
public:
    // What the button gets, such as how many there are. Nothing if they don't concern it.
    virtual std::any TryBuild(const Catalogues::FeatureWidgetState& state,
                              std::span<const RewardsBuffer::RewardEntry> rewards) = 0;
};

// Accompanies such a flight, with sounds or with new states of the button. `ProcessFinish` is called also when the flight
// was cut off; it must not throw.
class IFeatureWidgetAnimationCallbackProcess : public virtual IFeatureWidgetPart {
public:
    virtual void ProcessStart(FeatureWidgetViewBase& widget, const std::any& payload) {}
    virtual void ProcessTokenUpdate(FeatureWidgetViewBase& widget, int32_t tokenIndex, int32_t tokenCount) {}
    virtual void ProcessTokenFinished(FeatureWidgetViewBase& widget, const std::any& payload) {}
    virtual void ProcessProgress(FeatureWidgetViewBase& widget, float progress01, const std::any& payload) {}
    virtual void ProcessFinish(FeatureWidgetViewBase& widget, const std::any& payload) {}
};

// What a feature has registered under one of these, or null. Of several the last counts.
template <class T>
T* FindForFeature(Engine::Container& services, std::string_view featureId) {
    T* found = nullptr;
    for (T* part : services.All<T>()) {
        if (part->FeatureId() == featureId) found = part;
    }
    return found;
}

}
