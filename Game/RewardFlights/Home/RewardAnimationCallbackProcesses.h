#pragma once

#include <map>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Time/UnscaledRateLimiter.h"
#include "Game/Services/Windows/Contracts/RewardResolveContext.h"

// What happens beside the flight of a reward on the main screen: what is heard and felt, and the moment at which the counter
// counts it.
namespace Game::RewardFlights::Home {

using Services::Rewards::RewardType;
using Services::Windows::IMainRewardItemView;

class IRewardAnimationCallbackProcess {
public:
    virtual ~IRewardAnimationCallbackProcess() = default;
    virtual Services::Rewards::RewardType RewardType() const = 0;
    virtual void ProcessStart(IMainRewardItemView&) {}
    // One of its tokens has arrived.
    virtual void ProcessTokenUpdate(IMainRewardItemView&, [[maybe_unused]] int32_t tokenIndex,
                                    [[maybe_unused]] int32_t tokenCount) {}
    // Comes also if the flight was cut off, so it must not throw.
    virtual void ProcessFinish(IMainRewardItemView&) {}
};

class NoOpRewardAnimationCallbackProcess : public IRewardAnimationCallbackProcess {
public:
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::None; }
};

class CoinsCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    explicit CoinsCallbackProcess(Engine::Container& services);
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::Coins; }
    void ProcessStart(IMainRewardItemView&) override;
    void ProcessTokenUpdate(IMainRewardItemView&, int32_t tokenIndex, int32_t tokenCount) override;
    void ProcessFinish(IMainRewardItemView&) override;

private:
    static constexpr double HapticMinIntervalSec = 0.04;
    Services::Time::UnscaledRateLimiter m_hapticLimiter;
};

class InfiniteLivesCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::InfiniteLives; }
    void ProcessStart(IMainRewardItemView&) override;
    void ProcessFinish(IMainRewardItemView&) override;
};

// Knows them all. The last one registered for a type counts; a type without any has no side effects.
class RewardAnimationCallbackProcessProvider {
public:
    explicit RewardAnimationCallbackProcessProvider(const std::vector<IRewardAnimationCallbackProcess*>& processes);
    IRewardAnimationCallbackProcess& Get(RewardType type);

private:
    std::map<RewardType, IRewardAnimationCallbackProcess*> m_processes;
    NoOpRewardAnimationCallbackProcess m_default;
};

}
