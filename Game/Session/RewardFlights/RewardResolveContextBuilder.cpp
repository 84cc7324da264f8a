#include "Game/Session/RewardFlights/RewardResolveContextBuilder.h"

namespace Game::Session::RewardFlights {

RewardResolveContextBuilder& RewardResolveContextBuilder::WithView(decltype(Context::getTargetWorld) getTargetWorld,
                                                                   Engine::Object* tokensRoot) {
    m_getTargetWorld = std::move(getTargetWorld);
    m_tokensRoot = tokensRoot;
    return *this;
}

RewardResolveContextBuilder& RewardResolveContextBuilder::WithProvider(RewardAnimationCallbackProcessProvider& provider) {
    m_provider = &provider;
    return *this;
}

RewardResolveContextBuilder& RewardResolveContextBuilder::AddStartHook(Context::OnItem hook) {
    m_startHooks.push_back(std::move(hook));
    return *this;
}

RewardResolveContextBuilder& RewardResolveContextBuilder::AddTokenHook(TokenHook hook) {
    m_tokenHooks.push_back(std::move(hook));
    return *this;
}

RewardResolveContextBuilder& RewardResolveContextBuilder::AddFinishHook(Context::OnItem hook) {
    m_finishHooks.push_back(std::move(hook));
    return *this;
}

RewardResolveContextBuilder::Context RewardResolveContextBuilder::Build(Context::OnItem allowNext) {
    auto& provider = *m_provider;
    return {.getTargetWorld = m_getTargetWorld,
            .tokensRoot = m_tokensRoot,
            .onResolveStarted =
                [this, &provider](auto& item) {
                    provider.Get(item.Type()).ProcessStart(item);
                    for (const auto& hook : m_startHooks) hook(item);
                },
            .onTokenArrived =
                [this, &provider](auto& item, int32_t tokenIndex, int32_t tokenCount) {
                    provider.Get(item.Type()).ProcessTokenUpdate(item, tokenIndex, tokenCount);
                    for (const auto& hook : m_tokenHooks) hook(item, tokenIndex, tokenCount);
                },
            .onResolveFinished =
                [this, &provider](auto& item) {
                    provider.Get(item.Type()).ProcessFinish(item);
                    for (const auto& hook : m_finishHooks) hook(item);
                },
            .onAllowNextResolve = std::move(allowNext)};
}

}
