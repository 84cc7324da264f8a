#include "Modules/Ads/Mediation/FullscreenAdapter.h"

#include <stdexcept>

#include "Modules/Ads/AdUnitNameBuilder.h"
#include "Modules/Ads/Floor/ApplovinFloorService.h"
#include "Modules/Ads/Mediation/FloorLogics/DynamicFloorLogic.h"
#include "Modules/Ads/Mediation/FloorLogics/FixedFloorLogics.h"
#include "Modules/Ads/Mediation/MediationSettings.h"

namespace Velmora::Ads::Mediation {

std::unique_ptr<FloorLogic> FullscreenAdapter::MakeFloorLogic(const FullscreenAdContext& context) const {
    switch (context.floorType) {
        case FloorType::NoFloor:
            return std::make_unique<NoFloorLogic>(context);
        case FloorType::Levels:
            return std::make_unique<LevelsFloorLogic>(context);
        case FloorType::Control:
            return std::make_unique<ControlFloorLogic>(context);
        case FloorType::Dynamic:
            return std::make_unique<DynamicFloorLogic>(context);
        default:
            return nullptr;
    }
}

void FullscreenAdapter::PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) {
    BaseAdElement::PreInit(isFloorEnabled, config);
    const bool hasFloor = isFloorEnabled && !config.enableMediationOptimization;
    m_floorType = hasFloor ? Get<Floor::IApplovinFloorService>().TypeOf(m_type) : FloorType::NoFloor;
    const FullscreenAdContext context{Services(), m_networks, m_type, m_floorType, *this, FloorConfig()};
    if (auto floor = MakeFloorLogic(context)) m_element = std::make_unique<FullscreenAd>(context, std::move(floor));
}

std::string FullscreenAdapter::BaseUnitId() const { return Get<IUnitsIdsProvider>().GetUnitId(AdUnit::NoFloor, m_type); }

void FullscreenAdapter::InternalLoad() {
    // The base class sets the state to Loading. LevelsFloorLogic sets a state for each price instead.
    if (m_floorType != FloorType::Levels) BaseAdElement::InternalLoad();
    m_element->Load();
}

std::string BannerAdapter::BaseUnitId() const { return Get<IUnitsIdsProvider>().GetBannerUnitId(); }

std::vector<std::string> BannerAdapter::GetUnitIds() const {
    return Get<AdNetworksSettings>().unitIds.bannerSettings.GetAllIds(Get<Platform::Device>().platform);
}

Analytics::EventValues BannerAdapter::GetAdNeededAnalyticsParams(const std::string& placement) {
    auto& ids = Get<AnalyticsEventIdProvider>();
    auto values = ConstructAddNeeded(placement, ElementInfo(), ids.EventId());
    ids.IncreaseId();
    return values;
}

void BannerAdapter::Init(IAdsInfoUpdateCallback& callback) {
    m_callback = &callback;
    m_listening.push_back(m_mediation.banner.OnAdLoadedEvent.Subscribe(
        [this](const std::string& id, const Platform::MaxAdInfo& ad) { OnBannerAdLoadedEvent(id, ad); }));
    m_listening.push_back(
        m_mediation.banner.OnAdLoadFailedEvent.Subscribe([this](const std::string&, const Platform::MaxErrorInfo&) {
            m_isBannerReady = false;
            OnLoadFailed();
        }));
}

// Does not call OnLoadComplete, because that would allow another Load. The mediation loads the next banners by itself.
void BannerAdapter::OnBannerAdLoadedEvent(const std::string& adUnitId, const Platform::MaxAdInfo& ad) {
    States().SetState(Type(), AdsStates::LoadedSuccess);
    Get<AdElementsAnalytics>().LogAdsLoaded(ad, Type(), m_callback);
    m_info = CreateAdElementInfo(adUnitId, ad, Get<AdUnitNameBuilder>().BuildAdUnitName(Type()));
    m_isBannerReady = true;
    if (m_isShowed) m_mediation.ShowBanner(BaseUnitId());
}

void BannerAdapter::InternalLoad() {
    BaseAdElement::InternalLoad();
    const bool isAtTop = Get<AdNetworksSettings>().unitIds.bannerPosition == BannerPosition::Top;
    m_mediation.CreateBanner(BaseUnitId(),
                             isAtTop ? Platform::MaxBannerPosition::TopCenter : Platform::MaxBannerPosition::BottomCenter);
    m_mediation.SetBannerExtraParameter(BaseUnitId(), "adaptive_banner", "true");
}

void BannerAdapter::InternalShow() {
    m_isShowed = true;
    m_mediation.ShowBanner(BaseUnitId());
}

void BannerAdapter::Hide() {
    m_isShowed = false;
    m_mediation.HideBanner(BaseUnitId());
}

Engine::Task<bool> BannerAdapter::InternalShowAsync() { throw std::logic_error("ShowAsync does not support banners"); }

}
