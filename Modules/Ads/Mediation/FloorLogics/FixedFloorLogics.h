#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/Mediation/FloorLogics/FloorLogic.h"

namespace Velmora::Ads::Mediation::inline FloorLogics {

// Loads ads without a floor price. The exception is `enableMediationOptimization`: then the ads come from two ad units,
// and NeftaSdk chooses their floor prices.
class NoFloorLogic : public FloorLogic {
public:
    explicit NoFloorLogic(const FullscreenAdContext& context)
        : FloorLogic(context), m_isOptimized(context.config.enableMediationOptimization) {}

    std::string UnitId() const override;
    std::vector<std::string> GetUnitIds() const override;
    void Init() override;

private:
    OptimizedUnitIds DualTrack() const;
    const bool m_isOptimized;
};

class ControlFloorLogic : public FloorLogic {
public:
    using FloorLogic::FloorLogic;
    std::string UnitId() const override { return GetUnitIds().front(); }
};

class LevelsFloorLogic : public FloorLogic {
public:
    explicit LevelsFloorLogic(const FullscreenAdContext& context);

    std::string UnitId() const override { return m_loadedUnitId; }
    bool IsReportedToAnalytics(const MaxErrorInfo& error) const override {
        return error.code != MaxErrorInfo::NoFill || !HasLowerFloor();
    }
    void Load() override;
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo&) override { m_loadedUnitId = adUnitId; }
    void OnAdLoadFailedEvent(const MaxErrorInfo& error) override;

private:
    bool HasLowerFloor() const { return m_currentFloorIndex + 1 < std::ssize(m_levelKeys); }
    void TryLoadLevel(int32_t index);
    Engine::Task<> RetryOnLoadFailed();

    const std::vector<std::string> m_levelKeys;
    const std::vector<int32_t> m_retryDelayMs;  // called `retrySeconds` in the settings, but in milliseconds
    int32_t m_currentFloorIndex = 0;
    std::string m_loadedUnitId;  // empty until the current load has succeeded
    size_t m_retryNum = 0;
    Engine::TaskScope m_retries;
};

}
