#include "Platform/Ads/MaxStandIn.h"

namespace Platform {

void MaxStandIn::InitializeSdk(const std::vector<std::string>& ids) {
    adUnitIds = ids;
    m_work.Run([this]() -> Engine::Task<> {
        co_await m_frame.Next();
        OnSdkInitializedEvent.Fire();
    });
}

MaxAdInfo MaxStandIn::Describe(const Format& format, const std::string& id, const std::string& placement) const {
    return {.adUnitIdentifier = id,
            .adFormat = format.name,
            .networkName = "House",
            .placement = placement,
            .creativeIdentifier = "house",
            .latencyMillis = static_cast<int64_t>(loadSeconds * 1000)};
}

Engine::Task<> MaxStandIn::Load(Format& format, std::string id) {
    co_await m_frame.Seconds(loadSeconds, {}, Engine::TimeKind::Real);
    if (supply == Supply::None) {
        format.callbacks.OnAdLoadFailedEvent.Fire(id, {.code = MaxErrorInfo::NoFill, .message = "No fill"});
        co_return;
    }
    format.ready.insert(id);
    format.callbacks.OnAdLoadedEvent.Fire(id, Describe(format, id));
}

Engine::Task<> MaxStandIn::Show(Format& format, std::string id, std::string placement) {
    const MaxAdInfo ad = Describe(format, id, placement);
    format.ready.erase(id);
    co_await m_frame.Next();
    if (supply == Supply::Broken) {
        format.callbacks.OnAdDisplayFailedEvent.Fire(id, {.code = -1, .message = "The ad cannot be shown"}, ad);
        co_return;
    }
    const bool isRewarded = &format == &m_rewarded;
    format.callbacks.OnAdDisplayedEvent.Fire(id, ad);
    format.callbacks.OnAdRevenuePaidEvent.Fire(id, ad);
    const bool wasWatched = !screen || co_await screen(isRewarded);
    if (isRewarded && wasWatched) format.callbacks.OnAdReceivedRewardEvent.Fire(id, ad);
    format.callbacks.OnAdHiddenEvent.Fire(id, ad);
}

}
