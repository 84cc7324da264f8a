#pragma once

#include "Engine/Files/Preferences.h"
#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/Floor/DynamicFloorApiService.h"
#include "Modules/Ads/Mediation/FloorLogics/FloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// The current floor price. `networkName` and `revenue` describe an earlier ad, on which the next floor price depends.
struct DynamicRequestData {
    std::string networkName;
    double revenue = 0;
    bool updated = false;  // a floor price was requested since the game started
    std::string requestId;
    std::string adFloor;
};

// Base of the floor logics that request floor prices from the backend. It counts the ads of its format that this device
// has shown, and the attempts to load the next one. The backend's floor price can depend on both.
class BackendFloorLogic : public FloorLogic {
public:
    explicit BackendFloorLogic(const FullscreenAdContext& context);

    std::string AdFloor() const override { return m_requestData.adFloor; }
    std::string GetAdFloorRequestId() const override { return m_requestData.requestId; }
    bool IsIgnoreLoadingBlockFlow() const override { return true; }

    void Init() override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdLoadFailedEvent(const MaxErrorInfo& error) override;
    void OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;

protected:
    // Called if no network had an ad for the floor price. Loads again, usually with a new floor price.
    virtual void OnNoFill() = 0;
    // Called after all other load errors.
    virtual Engine::Task<> RetryLogic();

    // False for Facebook, Meta and the networks in `excludedNetworks`.
    bool IsSupportNetwork(const std::string& network) const;
    const char* AdvertisementType() const { return IsRewarded() ? "rewarded" : "interstitial"; }
    // The floor price per thousand ads, calculated from the revenue of one ad.
    double FallbackFloor(double revenue) const { return revenue * m_config.EcmpRevenueMultiplier(); }
    // Creates the request for a floor price. From attempt `impTryThreshold` on, it waits first. Returns nullopt if
    // another request is already waiting.
    Engine::Task<std::optional<Floor::DynamicFloorRequest>> PrepareRequest(double revenue, std::string networkName,
                                                                           std::string adUnitId);

    const DynamicAdUnitConfig m_config;
    Floor::DynamicFloorApiService& m_api = Get();
    Engine::Files::Preferences& m_preferences = Get();
    Floor::DynamicRetryService m_exponentialErrorRetry;
    Floor::DynamicRetryService m_noFillRetry;
    DynamicRequestData m_requestData;
    int32_t m_impressionTry = 1;
    int32_t m_impressionNumber = 0;
    Engine::TaskScope m_work;
};

// Writes a number in the format that the backend reads, such as "0.05" or "1E-05".
std::string GeneralTextOf(double number);

}
