#pragma once

#include "Modules/Ads/Mediation/DynamicFloorAd.h"
#include "Modules/Sessions/SessionService.h"

namespace Velmora::Ads::Mediation {

// Knows two places: one with a price from the backend, and one without. As long as nothing was ever loaded on this device,
// the backend decides between them; whoever has once been sent to the second stays there until the game ends.
class DynamicV3FloorLogic : public FloorLogic {
public:
    using Units = OptimizedUnitIds;
    // Loads from that place; for no lower price, if there is one.
    using LoadAd = std::function<void(const std::string& adUnitId, const std::string* floor)>;

    DynamicV3FloorLogic(const FullscreenAdContext& context, Units units, LoadAd load);

    void Init();
    void Load();
    void OnAdLoadedEvent(const Platform::MaxAdInfo& ad);
    void OnAdLoadFailedEvent(const MaxErrorInfo& error);
    // Ends when the price for the next one is there.
    Engine::Task<> OnAdHiddenEvent(std::string adUnitId, Platform::MaxAdInfo ad);

    // The place that was loaded from last; empty before the first time.
    const std::string& UnitId() const { return m_currentlySelectedUnitId; }
    bool RequestedAdFloorOnce() const { return m_requestedAdFloorOnce; }
    const std::string& AdFloor() const { return m_adFloor; }
    const std::string& VelmoraServerAdFloorRequestId() const { return m_requestId; }

private:
    struct PlayerPrefsKeys {
        const char* fli;
        const char* adRevenue;
        const char* adNetworkName;
    };

    Engine::Task<Floor::DynamicV3FloorData> RequestAdFloor(double revenue, std::string networkName, std::string adUnitId);
    Engine::Task<> RequestAdFloorThenLoad();
    Engine::Task<> ExecuteFliLogic();
    Engine::Task<> ExecuteDynamicFloorLogic();
    Engine::Task<> RetryLogic();
    void LoadAdWithFloor(const std::string& floor);
    void LoadFliAdWithoutFloor();
    void SetFliWasLoaded();
    void SetPreviousAd(double revenue, const std::string& networkName);

    const Units m_units;
    const LoadAd m_load;
    const PlayerPrefsKeys m_keys;
    bool m_wasFliLoaded = false;  // something was loaded once
    bool m_requestedAdFloorOnce = false;
    std::string m_currentlySelectedUnitId;
    double m_previousAdRevenue = 0;
    std::string m_previouslyLoadedAdNetworkName;
    std::string m_adFloor;
    std::string m_requestId;
    Engine::TaskScope m_work;
};

class DynamicV3FloorAd : public FullscreenAd {
public:
    explicit DynamicV3FloorAd(const FullscreenAdContext& context);

    std::vector<std::string> GetUnitIds() const override;
    void Load() override { m_logic.Load(); }

protected:
    std::string UnitId() const override { return m_logic.UnitId(); }
    std::string GetAdFloorRequestId() const override { return m_logic.VelmoraServerAdFloorRequestId(); }
    bool IsIgnoreLoadingBlockFlow() const override { return true; }
    void InternalInit() override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) override;
    void OnAdDisplayedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdHiddenEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;

private:
    DynamicV3FloorLogic::Units Units() const;

    DynamicV3FloorLogic m_logic;
    Engine::TaskScope m_work;
};

}
