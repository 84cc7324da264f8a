#pragma once

#include "Modules/Ads/Mediation/FloorLogics/BackendFloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// After each start of the game, data about the device is sent to the backend once. Interstitials and rewarded ads are
// loaded only after that request has ended.
struct DynamicV4Session {
    bool sessionEventWasSent = false;
    bool sessionRequestFinished = false;
};

// Requests a floor price before a load, unless the last one is still valid. It is valid until an ad was shown, or until
// no network has an ad for it.
class DynamicV4FloorLogic : public BackendFloorLogic {
public:
    explicit DynamicV4FloorLogic(const FullscreenAdContext& context);

    std::string UnitId() const override { return Get<IUnitsIdsProvider>().GetUnitId(AdUnit::DynamicV4, m_type); }
    void Init() override;
    void Load() override;
    void OnApplicationLocaleChange(const std::string& languageCode) override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;

private:
    void OnNoFill() override;
    Engine::Task<> ExecuteDynamicFloorLogic();
    Engine::Task<> RequestAdFloor();
    Engine::Task<> SendAdFloorV4SessionRequest();
    Engine::Task<> SendAdFloorV4AdLoadedRequest(std::string adUnitId, MaxAdInfo ad);
    Engine::Task<> SendAdFloorV4AdImpressionRequest(std::string adUnitId, MaxAdInfo ad, std::string placement);

    template <class Request>
    void DescribeDevice(Request& request) const;
    template <class Request>
    void DescribeAd(Request& request, const std::string& adUnitId, const MaxAdInfo& ad) const;

    DynamicV4Session& m_session = Get();
    std::string m_currentApplicationLocale;
    Floor::DelayService m_adFloorRequestDelays;
    Floor::DelayService m_adLoadedRequestDelays;
    Floor::DelayService m_adImpressionRequestDelays;
    // The values of m_impressionTry and m_impressionNumber when the backend sent the current floor price.
    int32_t m_impressionTryOfLastLoadedAdFloor = -1;
    int32_t m_impressionNumberOfLoadedAdFloor = -1;
    Engine::TaskScope m_loading;
    Engine::TaskScope m_loadedReport;
    Engine::TaskScope m_impressionReport;
};

}
