/*
 * Takes an ad through its pre-bid, its load and, after failures, repeated loads with growing
 * waits. Load starts the chain; the derived class ends each attempt with OnLoadComplete, which
 * allows a new Load, or with OnLoadFailed, which plans the next attempt.
 */
#include "Modules/Ads/BaseAdElement.h"

namespace Velmora::Ads {

// The waits are 2, 4, 8, 16, 32 and then 64 seconds, where they stay until ResetRetry starts again
// from 2.
Engine::Task<bool> AdElementRetryProvider::TryWaitRetryLoading() {
    if (std::exchange(m_isRetryAwaitingStarted, true)) co_return false;
    m_currentLoadingTriesCount = std::min(m_currentLoadingTriesCount + 1, LongestExponent);
    co_await m_frame.Seconds(1 << m_currentLoadingTriesCount);
    m_isRetryAwaitingStarted = false;
    co_return true;
}

void AdElementRetryProvider::ResetRetry() {
    m_isRetryAwaitingStarted = false;
    m_currentLoadingTriesCount = 0;
}

BaseAdElement::BaseAdElement(Engine::Container& services)
    : ServiceUser(services), m_retry(Get<Engine::Frame>()), m_work(Get<Engine::Frame>().Errors()) {}

void BaseAdElement::Load() {
    // The flag stays set through failed attempts, so Load does nothing while a retry is planned.
    if (std::exchange(m_isLoadingStarted, true)) return;
    m_work.Run([this]() -> Engine::Task<> {
        Engine::Task<> bid = Get<DependedNetworkProvider>().LoadAdsElements(Type(), BaseUnitId());
        co_await bid.Settled();
        // The ad is also loaded without a bid.
        if (bid.Error()) m_logger.Warning(bid.Error(), "[{0}] The pre-bid network has failed", Type());
        InternalLoad();
    });
}

void BaseAdElement::OnLoadComplete() {
    m_states.SetState(Type(), AdsStates::LoadedSuccess);
    m_isLoadingStarted = false;
    m_retry.ResetRetry();
}

void BaseAdElement::OnLoadFailed() {
    m_states.SetState(Type(), AdsStates::LoadedFailed);
    m_work.Run([this]() -> Engine::Task<> {
        if (co_await m_retry.TryWaitRetryLoading()) InternalLoad();
    });
}

Engine::Task<bool> BaseAdElement::ShowAsync(AdsShowPayload payload) {
    // Stored first, so that the derived class can read it through Payload while it shows the ad.
    m_payload = std::move(payload);
    return InternalShowAsync();
}

void BaseAdElement::Show(AdsShowPayload payload) {
    m_payload = std::move(payload);
    InternalShow();
}

}
