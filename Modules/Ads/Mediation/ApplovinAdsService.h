#pragma once

#include "Modules/Ads/Mediation/NeftaAdsService.h"
#include "Modules/Ads/Mediation/NeftaUnitIdsProvider.h"

namespace Velmora::Ads::Mediation {

// Shows ads with the mediation (MaxSdk) alone, without NeftaSdk. The game uses NeftaAdsService instead. To use this
// class, call InstallAdsCore and register the types of this file.
class ApplovinAdsService : public MediationAdsService {
public:
    using MediationAdsService::MediationAdsService;

private:
    void InternalInit() override;
    void OnMaxSdkInitialized();
};

class ApplovinNetworks : public Networks {
public:
    explicit ApplovinNetworks(Engine::Container& services) : Networks(services.Get<Platform::MaxSdk>()) {}
    std::string CreateCustomData(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad,
                                 const std::string& floorRequestId) const override;
};

// Supports all FloorTypes except DynamicV3 and DynamicV4. With these two, there are no ads.
class ApplovinAdapter : public FullscreenAdapter {
public:
    ApplovinAdapter(Engine::Container& services, AdElementType type)
        : FullscreenAdapter(services, services.Get<ApplovinNetworks>(), type) {}
    void PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) override;
};

struct ApplovinInterstitialAdapter : ApplovinAdapter {
    explicit ApplovinInterstitialAdapter(Engine::Container& services)
        : ApplovinAdapter(services, AdElementType::Interstitial) {}
};
struct ApplovinRewardedAdapter : ApplovinAdapter {
    explicit ApplovinRewardedAdapter(Engine::Container& services) : ApplovinAdapter(services, AdElementType::Rewarded) {}
};
class ApplovinUnitIdsProvider : public NeftaUnitIdsProvider {
public:
    ApplovinUnitIdsProvider(const AdNetworksSettings& settings, const std::string& platform, Logging::ILogger& logger)
        : NeftaUnitIdsProvider(settings, platform, logger) {
        std::erase_if(m_ids, [](const auto& entry) { return entry.first.first > AdUnit::Dynamic; });
    }
};

using ApplovinBanner = BannerAdapter;
// The first two arguments of the constructor are both the MaxSdk, because it shows the fullscreen ads and the banners.
using ApplovinMarketingEventsSystem = MediationMarketingEventsSystem;

}
