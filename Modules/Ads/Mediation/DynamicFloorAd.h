#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/Floor/DynamicFloorApiService.h"
#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/Mediation/FullscreenAd.h"
#include "Modules/Ads/Mediation/MediationSettings.h"

namespace Velmora::Ads::Mediation {

// What the ways have in common in which the backend names the lowest price. It goes by how many advertisements of the format
// were shown on this device, and by how often the next one was tried for.
class FloorLogic : protected Engine::ServiceUser {
public:
    using MaxErrorInfo = Platform::MaxErrorInfo;

    FloorLogic(const FullscreenAdContext& context);

    // Nobody had one for that price. Anything else is an error.
    static bool IsNoFill(const MaxErrorInfo& error);
    // Whether what it says about its worth means anything.
    bool IsSupportNetwork(const std::string& network) const {
        return !IsExcludedNetwork(network, m_config.excludedNetworks);
    }

    void LoadImpressionNumber();
    void IncrementImpressionNumberAndSave();
    void IncrementImpressionTry() { ++m_impressionTry; }

protected:
    // An advertisement was loaded: everything counts anew.
    void ResetTries();
    bool IsRewarded() const { return m_type == AdElementType::Rewarded; }
    const char* AdvertisementType() const { return IsRewarded() ? "rewarded" : "interstitial"; }
    // For a thousand showings, when the backend names no price.
    double FallbackFloor(double revenue) const { return revenue * m_config.EcmpRevenueMultiplier(); }

    const AdElementType m_type;
    const DynamicAdUnitConfig m_config;
    Floor::DynamicFloorApiService& m_api = Get();
    Engine::Files::Preferences& m_preferences = Get();
    Floor::DynamicRetryService m_exponentialErrorRetry;
    Floor::DynamicRetryService m_noFillRetry;
    int32_t m_impressionTry = 1;
    int32_t m_impressionNumber = 0;
};

// A number as the backend reads it: 0.05, and 1E-05.
std::string GeneralTextOf(double number);

// What the last price was asked for with, and what it is.
struct DynamicRequestData {
    std::string networkName;
    double revenue = 0;
    bool updated = false;  // a price was asked for in this run
    std::string requestId;
    std::string adFloor;
};

// Asks for a price after every advertisement, with what that has brought.
class DynamicFloorLogic : public FloorLogic {
public:
    using FloorLogic::FloorLogic;

    Engine::Task<> RequestAdFloor(double revenue, std::string networkName, std::string adUnitId);
    Engine::Task<bool> RetryLogic() { return m_exponentialErrorRetry.TryStartRetry(); }
    void OnAdLoaded() { ResetTries(); }
    const DynamicRequestData& RequestData() const { return m_requestData; }

private:
    DynamicRequestData m_requestData;
};

class DynamicFloorAd : public FullscreenAd {
public:
    explicit DynamicFloorAd(const FullscreenAdContext& context);

    std::vector<std::string> GetUnitIds() const override;
    void Load() override;

protected:
    std::string UnitId() const override;
    std::string GetAdFloorRequestId() const override { return m_logic.RequestData().requestId; }
    bool IsIgnoreLoadingBlockFlow() const override { return true; }
    bool IsReported(const MaxErrorInfo&) const override { return false; }
    void InternalInit() override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) override;
    void OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdHiddenEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;

private:
    Engine::Task<> RequestAdFloorThenLoad();
    Engine::Task<> RetryThenLoad();
    Engine::Task<> HandleAdFloorRequest(MaxAdInfo shown);

    DynamicFloorLogic m_logic;
    Engine::TaskScope m_work;
};

}
