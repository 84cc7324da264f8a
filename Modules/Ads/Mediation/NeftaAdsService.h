#pragma once

#include "Modules/Ads/BaseAdsService.h"
#include "Modules/Ads/Mediation/FullscreenAdapter.h"
#include "Modules/Ads/Mediation/MediationSettings.h"
#include "Platform/Ads/NeftaSdk.h"

namespace Velmora::Ads::Mediation {

class MediationAdsService : public BaseAdsService {
public:
    explicit MediationAdsService(Engine::Container& services)
        : BaseAdsService(services, services.Get<AdNetworksSettings>().ads) {}

protected:
    using Ids = std::vector<std::string>;

    // Whether the player's data may be used for ads. Nullopt until the player has answered, or until it is known that
    // no consent is required.
    std::optional<bool> ConsentStatus() const;
    void StartNetworks();
    void PreInitElements(bool isFloorEnabled);
    // Keeps the mediation from loading these ad units by itself.
    void SetDisableB2B(const Ids& unitIds, const char* separator);
    void InitializeMediation();
    // Derived classes call this when the ad SDKs have started.
    void StartElements();

    Platform::MaxSdk& m_mediation = Get();
    Engine::Subscription m_initialized;
};

// Shows ads with the mediation (MaxSdk) and with NeftaSdk. With `enableMediationOptimization`, NeftaSdk chooses the
// floor prices. Otherwise, a FloorLogic does.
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

// Registers the parts that NeftaAdsService and ApplovinAdsService share.
void InstallAdsCore(Engine::Container& container, const AdNetworksSettings& settings, const std::string& productName);

// To start the ads, call AdsInitializingService::Init.
void InstallNeftaAds(Engine::Container& container, const AdNetworksSettings& settings, const std::string& productName);

}
