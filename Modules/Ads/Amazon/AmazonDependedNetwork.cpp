/*
 * Asks the Amazon SDK for a bid and hands the answer to the mediation before the ad itself is
 * loaded. LoadAdsElement finds the settings of the format, sends one request and waits until an
 * answer has come or the time is up. The callbacks and the waiting task share the state of the
 * format in m_states.
 */
#include "Modules/Ads/Amazon/AmazonDependedNetwork.h"

#include <algorithm>

namespace Velmora::Ads::Amazon {

RECORD_MEMBERS(AmazonAdElementInfo, "Velmora.Ads.Amazon.AmazonAdElementInfo", adElementType, androidId, iosId,
               useCustomAdSize, tabletWidth, tabletHeight, width, height)
RECORD_MEMBERS(AmazonAdsSettings, "Velmora.Ads.Amazon.AmazonAdsSettings", androidAppKey, iosAppKey, adElementsSettings)

static constexpr const char* AdLocalSuccessParameterKey = "amazon_ad_response";
static constexpr const char* AdLocalErrorParameterKey = "amazon_ad_error";
// Caps how long a missing answer can delay an ad: a wait that starts at 100 s ends by itself at
// about 105 s.
static constexpr double LongestWaitSeconds = 5;

AdElementSize AmazonDependedNetwork::SizeOf(const AmazonAdElementInfo& info) const {
    if (!info.useCustomAdSize) return {m_device.screenWidth, m_device.screenHeight};
    return m_mediation.IsTablet() ? AdElementSize{info.tabletWidth, info.tabletHeight}
                                  : AdElementSize{info.width, info.height};
}

void AmazonDependedNetwork::HandToMediation(AdElementType type, const std::string& unitId, const char* key,
                                            const Platform::PreBidAnswer& answer) {
    switch (type) {
        case AdElementType::Banner:
            return m_mediation.SetBannerLocalExtraParameter(unitId, key, answer);
        case AdElementType::Interstitial:
            return m_mediation.SetInterstitialLocalExtraParameter(unitId, key, answer);
        case AdElementType::Rewarded:
            return m_mediation.SetRewardedAdLocalExtraParameter(unitId, key, answer);
    }
}

Engine::Task<> AmazonDependedNetwork::LoadAdsElement(AdElementType type, std::string unitId) {
    const auto info = std::ranges::find(m_settings.adElementsSettings, type, &AmazonAdElementInfo::adElementType);
    if (info == m_settings.adElementsSettings.end()) co_return;
    // A format that is not in the map yet is added as NotInitialized. The reference stays valid
    // during the wait, even if other formats are added.
    AdElementState& state = (*m_states)[type];
    // The state changes before the request goes out, so a later call for the same format returns
    // at once and sends no second request.
    if (std::exchange(state, AdElementState::RequestSending) != AdElementState::NotInitialized) co_return;

    // unitId is copied and m_states is held weakly, because an answer may come after the wait has
    // timed out or this object has been destroyed.
    const auto hand = [this, type, unitId, states = std::weak_ptr(m_states)](const char* key) {
        return [this, type, unitId, states, key](const Platform::PreBidAnswer& answer) {
            const auto alive = states.lock();
            if (!alive) return;
            HandToMediation(type, unitId, key, answer);
            (*alive)[type] = AdElementState::ResponseReceived;
        };
    };
    const auto [width, height] = SizeOf(*info);
    // Success and error differ in the key, but both answers reach the mediation and both end the
    // wait.
    m_amazon.LoadAd({type != AdElementType::Banner, width, height, info->androidId}, hand(AdLocalSuccessParameterKey),
                    hand(AdLocalErrorParameterKey));
    const double end = m_frame.Time(Engine::TimeKind::Real) + LongestWaitSeconds;
    co_await m_frame.Until([this, &state, end] {
        return state == AdElementState::ResponseReceived || m_frame.Time(Engine::TimeKind::Real) >= end;
    });
}

}
