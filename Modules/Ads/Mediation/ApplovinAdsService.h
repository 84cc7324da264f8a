#pragma once

#include "Modules/Ads/Mediation/NeftaAdsService.h"
#include "Modules/Ads/Mediation/UnitIdsProviders.h"

namespace Velmora::Ads::Mediation {

// Advertisements by the mediation alone, without the optimiser. Nobody registers it; whoever does registers ApplovinNetworks,
// ApplovinUnitIdsProvider, the two adapters and the banner with it.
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

// Knows the older ways of finding prices. With another one there are no advertisements of the format.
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
using ApplovinBanner = BannerAdapter;
// Made with the mediation itself as the one that shows what fills the screen.
using ApplovinMarketingEventsSystem = MediationMarketingEventsSystem;

}
