#pragma once

#include <functional>
#include <vector>

#include "Engine/Objects/Object.h"

namespace Game::RewardFlights {

// Builds the callbacks for the animations of rewards. Hooks may also be added after Build. One builder is used for all
// rewards of a screen, and must outlive their animations.
template <class TItem, class TContext, class TProvider>
class RewardResolveContextBuilderBase {
public:
    using OnItem = std::function<void(TItem&)>;
    using OnToken = std::function<void(TItem&, int32_t tokenIndex, int32_t tokenCount)>;

    RewardResolveContextBuilderBase() = default;
    RewardResolveContextBuilderBase(const RewardResolveContextBuilderBase&) = delete;

    auto& WithView(decltype(TContext::getTargetWorld) getTargetWorld, Engine::Object* tokensRoot) {
        m_getTargetWorld = std::move(getTargetWorld);
        m_tokensRoot = tokensRoot;
        return *this;
    }
    auto& WithProvider(TProvider& provider) {
        m_provider = &provider;
        return *this;
    }
    auto& AddStartHook(OnItem hook) { return Add(m_startHooks, std::move(hook)); }
    auto& AddTokenHook(OnToken hook) { return Add(m_tokenHooks, std::move(hook)); }
    auto& AddFinishHook(OnItem hook) { return Add(m_finishHooks, std::move(hook)); }

protected:
    TContext BuildCommon() {
        TContext context;
        context.getTargetWorld = m_getTargetWorld;
        context.tokensRoot = m_tokensRoot;
        context.onResolveStarted = [this, &provider = *m_provider](TItem& item) {
            provider.Get(item.Type()).ProcessStart(item);
            for (const auto& hook : m_startHooks) hook(item);
        };
        context.onTokenArrived = [this, &provider = *m_provider](TItem& item, int32_t tokenIndex, int32_t tokenCount) {
            provider.Get(item.Type()).ProcessTokenUpdate(item, tokenIndex, tokenCount);
            for (const auto& hook : m_tokenHooks) hook(item, tokenIndex, tokenCount);
        };
        context.onResolveFinished = [this, &provider = *m_provider](TItem& item) {
            provider.Get(item.Type()).ProcessFinish(item);
            for (const auto& hook : m_finishHooks) hook(item);
        };
        return context;
    }

    TProvider* m_provider = nullptr;

private:
    template <class Hook>
    auto& Add(std::vector<Hook>& hooks, Hook hook) {
        hooks.push_back(std::move(hook));
        return *this;
    }

    decltype(TContext::getTargetWorld) m_getTargetWorld;
    Engine::Object* m_tokensRoot = nullptr;
    std::vector<OnItem> m_startHooks;
    std::vector<OnToken> m_tokenHooks;
    std::vector<OnItem> m_finishHooks;
};

}
