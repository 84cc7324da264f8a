#pragma once

#include "Engine/Tasks/TaskScope.h"
#include "Modules/Ads/IUnitsIdsProvider.h"
#include "Modules/Ads/Mediation/FullscreenAd.h"
#include "Modules/Ads/Mediation/MediationSettings.h"

namespace Velmora::Ads::Mediation {

// Loads for any price. Optimised, the optimiser does what it likes with a pair of places.
class NoFloorAd : public FullscreenAd {
public:
    explicit NoFloorAd(const FullscreenAdContext& context)
        : FullscreenAd(context), m_isOptimized(context.config.enableMediationOptimization) {}

    std::vector<std::string> GetUnitIds() const override;

protected:
    std::string UnitId() const override;
    void InternalInit() override;

private:
    OptimizedUnitIds DualTrack() const;
    const bool m_isOptimized;
};

// Loads from a place of its own, for comparison.
class ControlFloorAd : public FullscreenAd {
public:
    explicit ControlFloorAd(const FullscreenAdContext& context);
    std::vector<std::string> GetUnitIds() const override { return {m_unitId}; }

protected:
    std::string UnitId() const override { return m_unitId; }

private:
    const std::string m_unitId;
};

// Tries the places of a ladder, each of which stands for a price, from the top. If there is nothing even at the foot, it
// begins again after a while.
class LevelsFloorAd : public FullscreenAd {
public:
    explicit LevelsFloorAd(const FullscreenAdContext& context);

    std::vector<std::string> GetUnitIds() const override { return m_levelKeys; }
    void Load() override;

protected:
    std::string UnitId() const override { return m_loadedUnitId; }
    // On the way down nothing has failed yet.
    bool IsReported(const MaxErrorInfo& error) const override {
        return error.code != MaxErrorInfo::NoFill || !HasLowerFloor();
    }
    void OnAdLoadedEvent(const std::string& adUnitId, const MaxAdInfo& ad) override;
    void OnAdLoadFailedEvent(const std::string& adUnitId, const MaxErrorInfo& error) override;

private:
    bool HasLowerFloor() const { return m_currentFloorIndex + 1 < std::ssize(m_levelKeys); }
    void TryLoadLevel(int32_t index);
    Engine::Task<> RetryOnLoadFailed();

    const std::vector<std::string> m_levelKeys;
    const std::vector<int32_t> m_retryDelayMs;
    int32_t m_currentFloorIndex = 0;
    std::string m_loadedUnitId;  // empty while one is loaded
    size_t m_retryNum = 0;
    Engine::TaskScope m_retries;
};

}
