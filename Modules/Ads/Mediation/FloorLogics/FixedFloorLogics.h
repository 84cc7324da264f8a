#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/Mediation/FloorLogics/FloorLogic.h"

// Floor logics that do not request a floor price from the backend.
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

// Loads from a separate ad unit, for comparison with the other floor types.
class ControlFloorLogic : public FloorLogic {
public:
    using FloorLogic::FloorLogic;
    std::string UnitId() const override { return GetUnitIds().front(); }
};

// Has a ladder of ad units, each with a fixed price. It tries them from the highest price down. If no price gets an ad,
// it starts again from the top after a while.
class LevelsFloorLogic : public FloorLogic {
public:
    explicit LevelsFloorLogic(const FullscreenAdContext& context);

    std::string UnitId() const override { return m_loadedUnitId; }
    // If one price gets no ad, the next lower price is tried. So a missing ad is reported only at the lowest price.
    bool IsReported(const MaxErrorInfo& error) const override {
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
