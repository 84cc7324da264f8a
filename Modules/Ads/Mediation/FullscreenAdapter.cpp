#include "Modules/Ads/Mediation/FullscreenAdapter.h"

#include <stdexcept>

#include "Modules/Ads/Floor/ApplovinFloorService.h"
#include "Modules/Ads/Mediation/DynamicFloorAd.h"
#include "Modules/Ads/Mediation/FixedFloorAds.h"

namespace Velmora::Ads::Mediation {

std::unique_ptr<IAdElementInvoker> FullscreenAdapter::MakeElement(FloorType floorType,
                                                                  const FullscreenAdContext& context) const {
    switch (floorType) {
        case FloorType::NoFloor:
            return std::make_unique<NoFloorAd>(context);
        case FloorType::Levels:
            return std::make_unique<LevelsFloorAd>(context);
        case FloorType::Control:
            return std::make_unique<ControlFloorAd>(context);
        case FloorType::Dynamic:
            return std::make_unique<DynamicFloorAd>(context);
        default:
            return nullptr;
    }
}

void FullscreenAdapter::PreInit(bool isFloorEnabled, const AdsFloorLogicConfig& config) {
    BaseAdElement::PreInit(isFloorEnabled, config);
    const bool hasFloor = isFloorEnabled && !config.enableMediationOptimization;
    m_floorType = hasFloor ? Get<Floor::IApplovinFloorService>().TypeOf(m_type) : FloorType::NoFloor;
    if (auto element = MakeElement(m_floorType, {Services(), m_networks, m_type, *this, FloorConfig()})) {
        m_element = std::move(element);
    }
}

std::string FullscreenAdapter::BaseUnitId() const {
    const auto& units = Get<IUnitsIdsProvider>();
    return m_type == AdElementType::Rewarded ? units.GetNoFloorRewardUnitId() : units.GetNoFloorInterstitialUnitId();
}

void FullscreenAdapter::InternalLoad() {
    // The ladder says itself on which rung it is.
    if (m_floorType != FloorType::Levels) BaseAdElement::InternalLoad();
    m_element->Load();
}

// ---- The banner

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

// The load goes on for ever: what comes next comes by itself.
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

Engine::Task<bool> BannerAdapter::InternalShowAsync() { throw std::logic_error("Nobody can wait for a banner"); }

}
