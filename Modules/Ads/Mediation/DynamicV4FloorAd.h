#pragma once

#include "Modules/Ads/Mediation/DynamicFloorAd.h"

namespace Velmora::Ads::Mediation {

// The backend is told once in each run on what the player plays; both formats wait for that.
struct DynamicV4Session {
    bool sessionEventWasSent = false;
    bool sessionRequestFinished = false;
};

// Asks for a price before it loads, whenever something has changed since the last one: one was shown, or there was none for
// that price. It tells the backend of each one that was loaded, and of each that was shown.
class DynamicV4FloorLogic : public FloorLogic {
public:
    // Loads for no lower price.
    using LoadAd = std::function<void(const std::string& floor)>;

    DynamicV4FloorLogic(const FullscreenAdContext& context, LoadAd load);

    void Init();
    // Takes the place of a load that is still waiting for a price.
    void Load();
    void OnAdLoadedEvent(const std::string& adUnitId, const Platform::MaxAdInfo& ad);
    void OnAdLoadFailedEvent(const MaxErrorInfo& error);
    void OnAdDisplayedEvent(const std::string& adUnitId, const Platform::MaxAdInfo& ad, const std::string& placement);
    void OnApplicationLocaleChange(const std::string& languageCode);

    bool RequestedAdFloorOnce() const { return m_requestedAdFloorOnce; }
    const std::string& AdFloor() const { return m_adFloor; }
    const std::string& VelmoraServerRequestId() const { return m_requestId; }

private:
    Engine::Task<> ExecuteDynamicFloorLogic();
    Engine::Task<> RequestAdFloor();
    Engine::Task<> RetryLogic();
    Engine::Task<> SendAdFloorV4SessionRequest();
    Engine::Task<> SendAdFloorV4AdLoadedRequest(std::string adUnitId, Platform::MaxAdInfo ad);
    Engine::Task<> SendAdFloorV4AdImpressionRequest(std::string adUnitId, Platform::MaxAdInfo ad, std::string placement);

    // Fill in what several requests say.
    template <class Request>
    void DescribeDevice(Request& request) const;
    template <class Request>
    void DescribeAd(Request& request, const std::string& adUnitId, const Platform::MaxAdInfo& ad) const;

    const LoadAd m_load;
    DynamicV4Session& m_session = Get();
    std::string m_currentApplicationLocale;
    Floor::DelayService m_adFloorRequestDelays;
    Floor::DelayService m_adLoadedRequestDelays;
    Floor::DelayService m_adImpressionRequestDelays;
    double m_previousAdRevenueWithoutExcludedNetworks = 0;
    // When the price at hand was named.
    int32_t m_impressionTryOfLastLoadedAdFloor = -1;
    int32_t m_impressionNumberOfLoadedAdFloor = -1;
    bool m_requestedAdFloorOnce = false;
    std::string m_adFloor;
    std::string m_requestId;
    Engine::TaskScope m_loading;
    Engine::TaskScope m_loadedReport;
    Engine::TaskScope m_impressionReport;
    Engine::TaskScope m_work;
};

class DynamicV4FloorAd : public FullscreenAd {
public:
    explicit DynamicV4FloorAd(const FullscreenAdContext& context);

    std::vector<std::string> GetUnitIds() const override;
    void OnApplicationLocaleChange(const std::string& languageCode) override {
        m_logic.OnApplicationLocaleChange(languageCode);
    }
    void Load() override { m_logic.Load(); }

protected:
    std::string UnitId() const override;
    std::string GetAdFloorRequestId() const override { return m_logic.VelmoraServerRequestId(); }
    bool IsIgnoreLoadingBlockFlow() const override { return true; }
    void InternalInit() override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) override;
    void OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;

private:
    DynamicV4FloorLogic m_logic;
};

}
