#include "Game/Services/Trade/Ads/GameplayAdsStep.h"

#include "Engine/Text/Texts.h"
#include "Game/Services/Content/Localization/LocaleCodes.h"
#include "Game/Services/Trade/Ads/GameplayAdsServiceProvider.h"
#include "Modules/Ads/BaseAdsService.h"
#include "Modules/Boot/BackgroundLoadingProvider.h"
#include "Modules/Privacy/AdsIdentifier.h"
#include "Platform/Device/Device.h"

namespace Game::Services::Ads {

using Velmora::Ads::AdsFloorLogicConfig;
using Velmora::Ads::FloorType;

AdsFloorLogicConfig GameplayAdsStep::GetConfigByPlatform(const Configuration::RemoteConfiguration& configuration,
                                                         const std::string& platform, std::string locale) {
    const auto& configs = configuration.data.configs;
    const auto& floors = configs.adsFloorConfig;
    AdsFloorLogicConfig config{
        .configHash = configuration.data.configHash,
        .currentApplicationLocale = std::move(locale),
        .enableMediationOptimization = configs.adsThirdPartySettings.neftaSetting.enableMediationOptimization};
    const auto allowed = [&](int32_t type) {
        const bool isKnown = type >= 0 && type <= static_cast<int32_t>(FloorType::DynamicV4);
        const bool isAllowed = platform == "ios" || type >= static_cast<int32_t>(FloorType::Dynamic);
        return isKnown && isAllowed ? static_cast<FloorType>(type) : FloorType::NoFloor;
    };
    const FloorType interstitial = allowed(floors.interstitialFloorType);
    const FloorType rewarded = allowed(floors.rewardedFloorType);
    if (platform != "ios" && interstitial == FloorType::NoFloor && rewarded == FloorType::NoFloor) return config;
    config.activateFloorLogic = floors.activateFloorLogic;
    config.interstitialFloorType = interstitial;
    config.rewardedFloorType = rewarded;
    config.dynamic = floors.dynamic;
    return config;
}

Engine::Task<> GameplayAdsStep::InitializeAsync() {
    co_await Get<Velmora::Privacy::IAdsIdentifierInitializer>().Initialize();
    Get<Velmora::Ads::IDependedNetwork>().Initialize();
    Get<Velmora::Boot::BackgroundLoadingProvider>().CallWhenDone([this] { Start(); });
}

void GameplayAdsStep::Start() {
    const auto& configuration = Get<Configuration::RemoteConfiguration>();
    auto& ads = Get<GameplayAdsServiceProvider>();
    ads.RuntimeUpdateUnitIds(configuration.data.configs.adsUnitIdsConfig);
    const std::string locale = Localization::LocaleCodes::ToIso639Set1(Get<Engine::Texts>().Locale());
    Get<Velmora::Ads::AdsInitializingService>().Init(
        GetConfigByPlatform(configuration, Get<Platform::Device>().platform, locale));
    ads.Init();
}

}
