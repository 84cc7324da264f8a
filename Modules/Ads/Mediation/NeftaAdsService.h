#pragma once

#include "Modules/Ads/BaseAdsService.h"
#include "Modules/Ads/Mediation/FullscreenAdapter.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Platform/Ads/NeftaSdk.h"

namespace Velmora::Ads::Mediation {

// What every service over the mediation does to start it.
class MediationAdsService : public BaseAdsService {
public:
    explicit MediationAdsService(Engine::Container& services)
        : BaseAdsService(services, services.Get<AdNetworksSettings>().ads) {}

protected:
    using Ids = std::vector<std::string>;

    // Nothing is said for a player who has not been asked yet. None: the networks don't know what he thinks.
    std::optional<bool> ConsentStatus() const;
    void StartNetworks();
    void PreInitElements(bool isFloorEnabled);
    // What is listed there is loaded only when it is asked for.
    void SetDisableB2B(const Ids& unitIds, const char* separator);
    void InitializeMediation();
    // The networks are ready.
    void StartElements();

    Platform::MaxSdk& m_mediation = Get();
    Engine::Subscription m_initialized;
};

// Advertisements by the mediation and the optimiser on top of it. Either the optimiser finds the prices, or the floor service
// does.
class NeftaAdsService : public MediationAdsService {
public:
    using MediationAdsService::MediationAdsService;

private:
    void InternalInit() override;
    void InitializeAppLovinMax();
    void OnSDKReady();
    bool IsFloorLogicActive() {
        return FloorLogicConfig().activateFloorLogic && !FloorLogicConfig().enableMediationOptimization;
    }

    bool m_isMaxReady = false;
    bool m_isNeftaReady = false;
};

class NeftaNetworks : public Networks, Engine::ServiceUser {
public:
    explicit NeftaNetworks(Engine::Container& services)
        : Networks(services.Get<Platform::NeftaSdk>()), ServiceUser(services) {}
    void Initialize(AdElementType type, bool isOptimized, const OptimizedUnitIds& ids) override;
    std::string CreateCustomData(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad,
                                 const std::string& floorRequestId) const override;
};

// Knows all ways of finding prices.
class NeftaAdapter : public FullscreenAdapter {
public:
    NeftaAdapter(Engine::Container& services, AdElementType type)
        : FullscreenAdapter(services, services.Get<NeftaNetworks>(), type) {}

protected:
    std::unique_ptr<FloorLogic> MakeFloorLogic(const FullscreenAdContext& context) const override;
};

struct NeftaInterstitialAdapter : NeftaAdapter {
    explicit NeftaInterstitialAdapter(Engine::Container& services) : NeftaAdapter(services, AdElementType::Interstitial) {}
};
struct NeftaRewardedAdapter : NeftaAdapter {
    explicit NeftaRewardedAdapter(Engine::Container& services) : NeftaAdapter(services, AdElementType::Rewarded) {}
};
using NeftaBanner = BannerAdapter;
using NeftaMarketingEventsSystem = MediationMarketingEventsSystem;

// What every service over the mediation needs beside its own networks, formats and ids.
void InstallAdsCore(Engine::Container& container, const AdNetworksSettings& settings, const std::string& productName);

// Everything that shows advertisements, found as BaseAdsService and started by AdsInitializingService.
void InstallNeftaAds(Engine::Container& container, const AdNetworksSettings& settings, const std::string& productName);

}
