#include "Modules/Ads/Mediation/NeftaAdsService.h"

#include "Engine/Records/RecordJson.h"
#include "Modules/Ads/AdUnitNameBuilder.h"
#include "Modules/Ads/Floor/ApplovinFloorService.h"
#include "Modules/Ads/Mediation/FloorLogics/DynamicV3FloorLogic.h"
#include "Modules/Ads/Mediation/FloorLogics/DynamicV4FloorLogic.h"
#include "Modules/Ads/Mediation/NeftaUnitIdsProvider.h"
#include "Modules/Logging/ModuleLoggers.h"
#include "Modules/Privacy/ConsentService.h"

namespace Velmora::Ads::Mediation {

using Floor::IApplovinFloorService;

std::optional<bool> MediationAdsService::ConsentStatus() const {
    const auto& consent = Get<Privacy::IConsentService>();
    const auto status = consent.FormStatus();
    const bool hasAnswered =
        status == Platform::ConsentFormStatus::NotRequired || status == Platform::ConsentFormStatus::Obtained;
    return hasAnswered ? std::optional(consent.IsAdsAllowed()) : std::nullopt;
}

void MediationAdsService::StartNetworks() {
    States().SetStateOfAll(AdsStates::InitializingSDK);
    if (const auto hasConsent = ConsentStatus()) m_mediation.SetHasUserConsent(*hasConsent);
    Get<DependedNetworkProvider>().InitializeNetworks();
    Get<RevenueTrackerProvider>().Initialize();
    m_mediation.SetUserId(Get<Platform::AppsflyerSdk>().GetAppsFlyerId());
}

void MediationAdsService::PreInitElements(bool isFloorEnabled) {
    Interstitial().PreInit(isFloorEnabled, FloorLogicConfig());
    Rewarded().PreInit(isFloorEnabled, FloorLogicConfig());
}

void MediationAdsService::SetDisableB2B(const Ids& unitIds, const char* separator) {
    std::string list;
    for (const std::string& id : unitIds) list += (list.empty() ? "" : separator) + id;
    if (!list.empty()) m_mediation.SetExtraParameter("disable_b2b_ad_unit_ids", list);
}

void MediationAdsService::InitializeMediation() {
    Ids all;
    for (IAdsElement* element : {&Interstitial(), &Rewarded(), &Banner()}) {
        for (std::string& id : element->GetUnitIds()) all.push_back(std::move(id));
    }
    m_mediation.InitializeSdk(all);
}

void MediationAdsService::StartElements() {
    for (IAdsElement* element : {&Interstitial(), &Rewarded(), &Banner()}) element->Init(Callback());
    OnInitComplete();
}

void NeftaAdsService::InternalInit() {
    StartNetworks();
    auto& nefta = Get<Platform::NeftaSdk>();
    if (const auto hasConsent = ConsentStatus()) nefta.SetHasUserConsent(*hasConsent);
    nefta.EnableLogging(false);
    m_initialized = m_mediation.OnSdkInitializedEvent.Subscribe([this] {
        m_isMaxReady = true;
        OnSDKReady();
    });
    const std::string& appId = Get<AdNetworksSettings>().nefta.GetAppId(Get<Platform::Device>().platform);
    if (appId.empty()) {
        auto& logger = Get<Logging::IAdsLogger>();
        logger.Error("[NeftaAdsService] No application id is configured for NeftaSdk");
        if (std::exchange(FloorLogicConfig().enableMediationOptimization, false)) {
            logger.Error("[NeftaAdsService] Without an application id, NeftaSdk cannot choose floor prices");
        }
    }
    nefta.InitWithAppId(appId, [this](const std::string&) {
        m_isNeftaReady = true;
        OnSDKReady();
    });
    InitializeAppLovinMax();
}

static bool IsLoadedOnDemandOnly(FloorType type) { return type != FloorType::NoFloor && type != FloorType::Control; }

void NeftaAdsService::InitializeAppLovinMax() {
    auto& floors = Get<IApplovinFloorService>();
    const bool isOptimized = FloorLogicConfig().enableMediationOptimization;
    if (IsFloorLogicActive()) {
        floors.Initialize(FloorLogicConfig());
        Get<Floor::DynamicFloorApiService>().SetAdFloorConfig(FloorLogicConfig());
    }
    PreInitElements(IsFloorLogicActive());

    Ids onDemandOnly;
    for (IAdsElement* element : {&Interstitial(), &Rewarded()}) {
        if (!isOptimized && !IsLoadedOnDemandOnly(floors.TypeOf(element->Type()))) continue;
        for (std::string& id : element->GetUnitIds()) onDemandOnly.push_back(std::move(id));
    }
    SetDisableB2B(onDemandOnly, isOptimized ? "," : ", ");
    InitializeMediation();
}

void NeftaAdsService::OnSDKReady() {
    if (!m_isMaxReady || !m_isNeftaReady) return;
    States().SetStateOfAll(AdsStates::Initializing);
    if (IsFloorLogicActive()) Get<IApplovinFloorService>().SetExtraParams();
    StartElements();
}

namespace {

struct NeftaCustomData : CustomData {
    std::string user_id;
    std::string request_id;
    RECORD(NeftaCustomData);
};
RECORD_MEMBERS_OF(NeftaCustomData, CustomData, "Velmora.Ads.Mediation.NeftaCustomData", user_id, request_id)

}

std::string NeftaNetworks::CreateCustomData(const AdsShowPayload& payload, int32_t adEventId, const AdElementInfo& ad,
                                            const std::string& floorRequestId) const {
    const auto& user = Get<User::UserService>();
    const bool isKnown = user.IsAuthorized() && user.Account();
    return Engine::ToJson(NeftaCustomData{DescribeShow(payload, adEventId, ad),
                                          isKnown ? std::to_string(user.Account()->userId) : "", floorRequestId});
}

void NeftaNetworks::Initialize(AdElementType type, bool isOptimized, const OptimizedUnitIds& ids) {
    auto& nefta = Get<Platform::NeftaSdk>();
    if (type == AdElementType::Rewarded) {
        nefta.InitializeRewarded(isOptimized, ids.dynamicId, ids.fallbackId);
    } else {
        nefta.InitializeInterstitial(isOptimized, ids.dynamicId, ids.fallbackId);
    }
}

std::unique_ptr<FloorLogic> NeftaAdapter::MakeFloorLogic(const FullscreenAdContext& context) const {
    if (context.floorType == FloorType::DynamicV3) return std::make_unique<DynamicV3FloorLogic>(context);
    if (context.floorType == FloorType::DynamicV4) return std::make_unique<DynamicV4FloorLogic>(context);
    return FullscreenAdapter::MakeFloorLogic(context);
}

static void InstallFloors(Engine::Container& container) {
    container.Single<IApplovinFloorService>([](Engine::Container& c) -> std::unique_ptr<IApplovinFloorService> {
        const auto& settings = c.Get<AdNetworksSettings>().floors;
        if (!settings.enableFloorLogic) return std::make_unique<Floor::NullFloorService>();
        return std::make_unique<Floor::ApplovinFloorService>(settings, c.Get<Platform::MaxSdk>(), c.Get<Platform::Device>(),
                                                             c.Get<Logging::ApplovinFloorLogger>());
    });
    container.Single<Floor::DynamicFloorApiService>([](Engine::Container& c) {
        return std::make_unique<Floor::DynamicFloorApiService>(
            c.Get<AdNetworksSettings>().floors, c.Get<Http::AuthorizedHttpRequestService>(),
            c.Get<Http::AuthorizedRequestBuilder>(), c.Get<User::UserService>(), c.Get<Engine::Frame>(),
            c.Get<Logging::ApplovinFloorLogger>());
    });
    Register<DynamicV4Session>(container);
}

static void InstallAnalytics(Engine::Container& container) {
    using Engine::Files::Preferences;
    Register<RevenueTrackerProvider>(container);
    Register<AdsAnalyticsTracker>(container);
    Register<AnalyticsEventIdProvider>(container);
    Register<AdElementsAnalytics>(container);
    Register<AdsSessionTracker>(container);
}

void InstallAdsCore(Engine::Container& container, const AdNetworksSettings& settings, const std::string& productName) {
    container.Single<AdNetworksSettings>(
        [settings](Engine::Container&) { return std::make_unique<AdNetworksSettings>(settings); });
    InstallFloors(container);
    InstallAnalytics(container);
    Register<AdsStatesService>(container);
    Register<DependedNetworkProvider>(container);
    container
        .Single<Amazon::AmazonDependedNetwork>([](Engine::Container& c) {
            return std::make_unique<Amazon::AmazonDependedNetwork>(
                c.Get<AdNetworksSettings>().amazon, c.Get<Platform::AmazonSdk>(), c.Get<Platform::MaxSdk>(),
                c.Get<Platform::Device>(), c.Get<DependedNetworkProvider>(), c.Get<Engine::Frame>());
        })
        .As<IDependedNetwork>();
    container.Single<AdUnitNameBuilder>([productName](Engine::Container& c) {
        return std::make_unique<AdUnitNameBuilder>(productName, c.Get<Platform::Device>().platform);
    });
    Register<AdsInitializingService>(container);
}

void InstallNeftaAds(Engine::Container& container, const AdNetworksSettings& settings, const std::string& productName) {
    InstallAdsCore(container, settings, productName);
    container
        .Single<NeftaMarketingEventsSystem>([](Engine::Container& c) {
            return std::make_unique<NeftaMarketingEventsSystem>(
                c.Get<Platform::NeftaSdk>(), c.Get<Platform::MaxSdk>(), c.Get<AdsAnalyticsTracker>(),
                c.Get<Platform::AppsflyerSdk>(), c.Get<Engine::Frame>(), c.Get<Logging::IAdsLogger>());
        })
        .As<BaseMarketingEventsSystem>();
    container
        .Single<NeftaUnitIdsProvider>([](Engine::Container& c) {
            return std::make_unique<NeftaUnitIdsProvider>(c.Get<AdNetworksSettings>(), c.Get<Platform::Device>().platform,
                                                          c.Get<Logging::IAdsLogger>());
        })
        .As<IUnitsIdsProvider>();
    Register<NeftaNetworks>(container);
    Register<NeftaInterstitialAdapter, IAdsElement>(container);
    Register<NeftaRewardedAdapter, IAdsElement>(container);
    Register<NeftaBanner, IAdsElement>(container);
    Register<NeftaAdsService, BaseAdsService>(container);
}

}
