#pragma once

#include <functional>
#include <vector>

#include "Game/Session/RewardFlights/RewardAnimationCallbackProcesses.h"

namespace Game::Session::RewardFlights {

// Makes the callbacks that a reward gets on its way. One builder serves all rewards of a row and outlives their flights:
// what is added later takes part, too.
class RewardResolveContextBuilder {
public:
    using Context = Services::Windows::MainFlowRewardResolveContext;
    using TokenHook = std::function<void(IMainRewardItemView&, int32_t tokenIndex, int32_t tokenCount)>;

    RewardResolveContextBuilder() = default;
    RewardResolveContextBuilder(const RewardResolveContextBuilder&) = delete;

    RewardResolveContextBuilder& WithView(decltype(Context::getTargetWorld) getTargetWorld, Engine::Object* tokensRoot);
    RewardResolveContextBuilder& WithProvider(RewardAnimationCallbackProcessProvider& provider);
    RewardResolveContextBuilder& AddStartHook(Context::OnItem hook);
    RewardResolveContextBuilder& AddTokenHook(TokenHook hook);
    RewardResolveContextBuilder& AddFinishHook(Context::OnItem hook);

    // `allowNext` is called when the next reward may begin.
    Context Build(Context::OnItem allowNext = {});

private:
    decltype(Context::getTargetWorld) m_getTargetWorld;
    Engine::Object* m_tokensRoot = nullptr;
    RewardAnimationCallbackProcessProvider* m_provider = nullptr;
    std::vector<Context::OnItem> m_startHooks;
    std::vector<TokenHook> m_tokenHooks;
    std::vector<Context::OnItem> m_finishHooks;
};

}
