#pragma once

#include "Modules/Ads/Mediation/FloorLogics/BackendFloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// Has two ad units: one with a floor price, and a fallback without one. After the first ad was loaded on this device,
// only the unit with a floor price is used. Before that, the game changes to the fallback if the backend asks for it or
// sends no floor price.
//
// `Fli` in a name refers to the first ad that is loaded on this device.
class DynamicV3FloorLogic : public BackendFloorLogic {
public:
    explicit DynamicV3FloorLogic(const FullscreenAdContext& context);

    std::string UnitId() const override { return m_currentlySelectedUnitId; }
    void Init() override;
    void Load() override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    Engine::Task<> OnAdHiddenEvent(std::string adUnitId, MaxAdInfo shown) override;

private:
    struct PlayerPrefsKeys {
        const char* fli;
        const char* adRevenue;
        const char* adNetworkName;
    };

    void OnNoFill() override;
    Engine::Task<> RetryLogic() override;
    Engine::Task<Floor::DynamicV3FloorData> RequestAdFloor(double revenue, std::string networkName, std::string adUnitId);
    Engine::Task<> RequestAdFloorThenLoad();
    Engine::Task<> ExecuteFliLogic();
    Engine::Task<> ExecuteDynamicFloorLogic();
    void LoadFromDynamicUnit(const std::string& floor);
    void LoadFliAdWithoutFloor();
    void SetFliWasLoaded();
    void SetPreviousAd(double revenue, const std::string& networkName);

    const std::string m_dynamicId;
    const std::string m_fallbackId;
    const PlayerPrefsKeys m_keys;
    bool m_wasFliLoaded = false;
    std::string m_currentlySelectedUnitId;
};

}
