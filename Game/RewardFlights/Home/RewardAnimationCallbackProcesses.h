#pragma once

#include "Game/RewardFlights/Landing.h"
#include "Game/RewardFlights/RewardCallbacks.h"
#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Game/Services/Interface/Windows/Contracts/RewardResolveContext.h"

// Reactions to the flight of a reward on the main screen.
namespace Game::RewardFlights::Home {

using Services::Rewards::RewardType;
using Services::Windows::IMainRewardItemView;

using IRewardAnimationCallbackProcess = RewardCallbacks<IMainRewardItemView>;

// Used for all types of rewards that have no reactions of their own.
class NoOpRewardAnimationCallbackProcess : public IRewardAnimationCallbackProcess {
public:
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::None; }
};

class CoinsCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::Coins; }
    void ProcessStart(IMainRewardItemView&) override;
    void ProcessTokenUpdate(IMainRewardItemView&, int32_t tokenIndex, int32_t tokenCount) override;
    void ProcessFinish(IMainRewardItemView&) override;

private:
    LimitedVibration m_vibration{Services()};
};

class InfiniteLivesCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::InfiniteLives; }
    void ProcessStart(IMainRewardItemView&) override;
    void ProcessFinish(IMainRewardItemView&) override;
};

class StarsCallbackProcess : public IRewardAnimationCallbackProcess, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    Services::Rewards::RewardType RewardType() const override { return Services::Rewards::RewardType::Stars; }
    void ProcessTokenUpdate(IMainRewardItemView&, int32_t, int32_t) override { ShowStars(Services()); }
    void ProcessFinish(IMainRewardItemView&) override { ShowStars(Services()); }
};

using RewardAnimationCallbackProcessProvider = RewardCallbacksProvider<IRewardAnimationCallbackProcess>;

}
