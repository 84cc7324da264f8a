#pragma once

#include "Game/RewardFlights/Home/RewardAnimationCallbackProcesses.h"
#include "Game/RewardFlights/RewardResolveContextBuilderBase.h"

namespace Game::RewardFlights::Home {

class RewardResolveContextBuilder
    : public RewardResolveContextBuilderBase<IMainRewardItemView, Services::Windows::MainFlowRewardResolveContext,
                                             RewardAnimationCallbackProcessProvider> {
public:
    // `allowNext` is called when the animation of the next reward may start.
    Services::Windows::MainFlowRewardResolveContext Build(OnItem allowNext = {}) {
        auto context = BuildCommon();
        context.onAllowNextResolve = std::move(allowNext);
        return context;
    }
};

}
