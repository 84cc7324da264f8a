#pragma once

#include "Game/RewardFlights/Landing.h"
#include "Game/RewardFlights/RewardCallbacks.h"
#include "Game/RewardFlights/RewardResolveContextBuilderBase.h"
#include "Game/Services/Content/Audio/AudioClipType.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/TopBar/HoodAccessService.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"
#include "Game/TopBar/HoodCoinsCounter.h"

// Reactions to the flight of a reward in a window.
namespace Game::RewardFlights::Bought {

using Services::Rewards::RewardType;
using Services::Windows::IRewardItemView;

class IRewardAnimationCallbackProcess : public RewardCallbacks<IRewardItemView> {
public:
    // Both functions are called once for every item: ProcessRewardsPrepared before the first item flies, and
    // ProcessRewardsFinished when all flights are over, even if they were cancelled.
    virtual void ProcessRewardsPrepared(IRewardItemView&) {}
    virtual void ProcessRewardsFinished(IRewardItemView&) {}

    virtual void ProcessTokenSpawn(IRewardItemView&) {}
};

// Plays a sound and vibrates when the reward starts to fly. Without a clip, it does not vibrate either.
class SimpleCallbackProcess : public IRewardAnimationCallbackProcess, protected Engine::ServiceUser {
public:
    struct Feedback {
        Services::Rewards::RewardType type;
        std::optional<Services::Audio::AudioClipType> clip;
        std::optional<Services::Audio::AudioClipType> clipForSeveral;
    };

    SimpleCallbackProcess(Engine::Container& services, const Feedback& feedback)
        : ServiceUser(services), m_feedback(feedback) {}
    Services::Rewards::RewardType RewardType() const override { return m_feedback.type; }
    void ProcessStart(IRewardItemView& item) override;

private:
    const Feedback m_feedback;
};

class CoinsCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::Coins; }
    void ProcessRewardsPrepared(IRewardItemView&) override;
    void ProcessRewardsFinished(IRewardItemView&) override { m_counterAccess.Dispose(); }
    void ProcessStart(IRewardItemView&) override;
    void ProcessTokenUpdate(IRewardItemView&, int32_t tokenIndex, int32_t tokenCount) override;
    void ProcessFinish(IRewardItemView&) override;

private:
    LimitedVibration m_vibration{Services()};
    Services::Time::UnscaledRateLimiter m_audioLimiter{Get<Engine::Frame>(), 0.05};
    Engine::Handle<TopBar::HoodCoinsCounterView> m_counter;
    Services::TopBar::HoodAccess m_counterAccess;
};

class InfiniteLivesCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::InfiniteLives; }
    void ProcessRewardsPrepared(IRewardItemView&) override;
    void ProcessRewardsFinished(IRewardItemView&) override { m_counterAccess.Dispose(); }
    void ProcessStart(IRewardItemView&) override;
    void ProcessFinish(IRewardItemView&) override;

private:
    void SetGlowing(bool isGlowing) const;

    Services::TopBar::HoodAccess m_counterAccess;
};

class StarsCallbackProcess : public SimpleCallbackProcess {
public:
    using SimpleCallbackProcess::SimpleCallbackProcess;
    void ProcessRewardsPrepared(IRewardItemView&) override;
    void ProcessTokenUpdate(IRewardItemView&, int32_t, int32_t) override { ShowStars(Services()); }
    void ProcessFinish(IRewardItemView&) override { ShowStars(Services()); }
    void ProcessRewardsFinished(IRewardItemView&) override { m_counterAccess.Dispose(); }

private:
    Services::TopBar::HoodAccess m_counterAccess;
};

using RewardAnimationCallbackProcessProvider = RewardCallbacksProvider<IRewardAnimationCallbackProcess>;

void InstallCallbackProcesses(Engine::Container& container);

class RewardResolveContextBuilder
    : public RewardResolveContextBuilderBase<IRewardItemView, Services::Windows::RewardResolveContext,
                                             RewardAnimationCallbackProcessProvider> {
public:
    Services::Windows::RewardResolveContext Build();
};

}
