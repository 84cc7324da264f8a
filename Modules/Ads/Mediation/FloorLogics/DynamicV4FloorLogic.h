#pragma once

#include "Modules/Ads/Mediation/FloorLogics/BackendFloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// The backend hears once after each start on which device the player plays. Both formats wait for that.
struct DynamicV4Session {
    bool sessionEventWasSent = false;
    bool sessionRequestFinished = false;
};

// Asks for a price before a load, unless the last price still holds: it does until an ad is shown, or until no network has one
// for it. The backend hears of each ad that was loaded, and of each that was shown.
class DynamicV4FloorLogic : public BackendFloorLogic {
public:
    explicit DynamicV4FloorLogic(const FullscreenAdContext& context);

    std::string UnitId() const override { return Get<IUnitsIdsProvider>().GetUnitId(AdUnit::DynamicV4, m_type); }
    void Init() override;
    // Ends a load that still waits for a price.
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

    // Fill in what several requests share.
    template <class Request>
    void DescribeDevice(Request& request) const;
    template <class Request>
    void DescribeAd(Request& request, const std::string& adUnitId, const MaxAdInfo& ad) const;

    DynamicV4Session& m_session = Get();
    std::string m_currentApplicationLocale;
    Floor::DelayService m_adFloorRequestDelays;
    Floor::DelayService m_adLoadedRequestDelays;
    Floor::DelayService m_adImpressionRequestDelays;
    // The attempt and the ad for which the backend named the price.
    int32_t m_impressionTryOfLastLoadedAdFloor = -1;
    int32_t m_impressionNumberOfLoadedAdFloor = -1;
    Engine::TaskScope m_loading;
    Engine::TaskScope m_loadedReport;
    Engine::TaskScope m_impressionReport;
};

}
