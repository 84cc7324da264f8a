#include "Game/Services/Trade/Ads/AdsInstaller.h"

#include "Engine/Files/Files.h"
#include "Engine/Json/JsonComments.h"
#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"
#include "Game/Services/Trade/Ads/AdSettingsAnalytics.h"
#include "Game/Services/Trade/Ads/AdsAnalytics.h"
#include "Game/Services/Trade/Ads/AdsBreakService.h"
#include "Game/Services/Trade/Ads/AdsFlowService.h"
#include "Game/Services/Trade/Ads/GameplayAdsServiceProvider.h"
#include "Game/Services/Trade/Ads/GameplayAdsStep.h"
#include "Game/Services/Trade/Ads/InstantAds.h"
#include "Game/Services/Trade/Ads/Policies/AdaptiveAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/LegacyAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimitPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PaywallService.h"
#include "Game/Services/Trade/Ads/Policies/RewardedAdsLimitationServices.h"
#include "Game/Services/Trade/Ads/Policies/WelcomeAdTracker.h"
#include "Modules/Ads/AdsElementsCompareConfig.h"
#include "Modules/Ads/Mediation/NeftaAdsService.h"
#include "Modules/Boot/BackgroundLoadingProvider.h"
#include "Modules/Boot/CallStep.h"

namespace Game::Services::Ads {

using Configuration::FeatureFlagService;
using Configuration::GameplayRemoteConfigs;
using Engine::Container;
using Saves::UserDataService;
using Time::IServerTimeProvider;
using Velmora::Boot::AddCallStep;
using Velmora::Boot::IPostBootStep;
using Velmora::Logging::IGlobalLogger;

static void InstallPolicies(Container& container) {
    RegisterSwitched<IAdaptiveAdsPolicyService, AdaptiveAdsPolicyService, LegacyAdsPolicyService>(
        container, Configuration::FeatureFlags::AdaptiveAds);
}

static void InstallLimits(Container& container) {
    Register<RewardedAdsLimitationServices, Configuration::IRemoteConfigUpdateHandler>(container);
    AddCallStep<IPostBootStep>(container, "RewardedAdsLimitationInitializationStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<RewardedAdsLimitationServices>().Initialize();
                                   co_return;
                               });
}

static void InstallLimitsForPayers(Container& container) {
    Register<PurchaseHistoryQuery, IPurchaseHistoryQuery>(container);
    Register<RecentPayerDetector>(container);
    Register<PayerRvLimitPolicyServiceDisabled>(container);
    Register<PayerRvLimitPolicyService>(container);
    container
        .Single<PayerRvLimitPolicyServiceGate>([](Container& c) {
            return std::make_unique<PayerRvLimitPolicyServiceGate>(
                c.Get<FeatureFlagService>(), Configuration::FeatureFlags::PayerRvLimit, c.Get<PayerRvLimitPolicyService>(),
                c.Get<PayerRvLimitPolicyServiceDisabled>());
        })
        .As<IPayerRvLimitPolicyService>();
    AddCallStep<IPostBootStep>(container, "PayerRvLimitInitializationStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<PayerRvLimitPolicyService>().Initialize();
                                   co_return;
                               });
}

void InstallAds(Container& container) {
    Register<InstantAds, IAdsServiceProvider, IAdsService, IAdsAvailabilityService, IAdsFailureReporter>(container);
    InstallPolicies(container);
    InstallLimits(container);
    InstallLimitsForPayers(container);
    Register<WelcomeAdTracker>(container);
    Register<AdsFlowService, IAdsFlowService>(container);
    Register<AdsBreakAvailabilityService>(container);
    Register<AdsBreakService, IAdsBreakService>(container);
    Register<PaywallService>(container);
}

void InstallAdsAnalytics(Container& container) {
    Register<AdsAnalytics>(container);
    Register<AdSettingsSnapshotResolver>(container);
    Register<AdSettingsAnalytics>(container);
    Register<AdSettingsConfigUpdateHandler, Configuration::IRemoteConfigUpdateHandler>(container);
    AddCallStep<IPostBootStep>(container, "AdSettingsInitializationStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<AdSettingsConfigUpdateHandler>().FlushPendingAfterBoot();
                                   co_return;
                               });
}

static Velmora::Ads::Mediation::AdNetworksSettings ReadSettings() {
    constexpr const char* File = "Assets/Settings/Ads.json";
    Velmora::Ads::Mediation::AdNetworksSettings settings;
    if (const auto fault =
            Engine::OverwriteFromJson(settings, Engine::WithoutComments(Engine::Files::Read(File).value_or("")))) {
        throw std::runtime_error(std::string(File) + ": " + *fault);
    }
    return settings;
}

void InstallAdNetworks(Container& container) {
    Velmora::Ads::Mediation::InstallNeftaAds(container, ReadSettings(), "Quillbrook");
    container
        .Single<GameplayAdsServiceProvider>([](Container& c) {
            return std::make_unique<GameplayAdsServiceProvider>(c, c.Get<Velmora::Ads::BaseAdsService>());
        })
        .As<IAdsServiceProvider, IAdsService, IAdsAvailabilityService, IAdsFailureReporter, IAdsDebugService,
            Configuration::IRemoteConfigUpdateHandler>();
    Register<GameplayAdsStep>(container);
    AddCallStep<IPostBootStep>(container, "AdsSettingsUpdateStep",
                               [](Container& c, Engine::CancellationToken) -> Engine::Task<> {
                                   c.Get<Velmora::Boot::BackgroundLoadingProvider>().CallWhenDone([&c] {
                                       const auto& config = c.Get<Configuration::AdsSettingsConfig>();
                                       c.Get<IAdsServiceProvider>().SetAdvertisingSelectionConfig(
                                           {.selectActiveAds = config.defaultSelectActiveAds,
                                            .selectProfitable = config.defaultSelectProfitable,
                                            .showSelectAnalytics = config.defaultShowSelectAnalytics,
                                            .excludedNetworks = config.excludedNetworks,
                                            .isExcludeNetworksLogicActive = config.isExcludeNetworksLogicActive});
                                   });
                                   co_return;
                               });
}

}
