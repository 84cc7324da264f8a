#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/IAdsBreakService.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"
#include "Modules/Memory/MemoryContext.h"

namespace Game::Services::Ads {

class AdsBreakAvailabilityService {
public:
    AdsBreakAvailabilityService(const Configuration::AdsBreakConfigs& config, const Saves::UserDataService& userData)
        : m_config(config), m_userData(userData) {}

    bool IsAvailable() const { return m_config.enable; }
    bool IsMinimumLevelReached() const { return m_userData.LevelNumber() >= m_config.minLevel; }

private:
    const Configuration::AdsBreakConfigs& m_config;
    const Saves::UserDataService& m_userData;
};

class AdsBreakService : public IAdsBreakService, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    bool InProgress() const override { return m_isInProgress; }
    Engine::Task<bool> TryShowAdBreak(AdBreakTriggerType trigger, AdBreakPayload payload) override;
    void ResetCurrentLevelIntersCount() override { m_currentLevelIntersCount = 0; }

private:
    bool CanShowAdBreak(AdBreakTriggerType trigger, const AdBreakPayload& payload);
    bool IsSwitchedOn(AdBreakTriggerType trigger) const;
    bool IsInterLimitReached(const AdBreakPayload& payload);
    bool Refuse(const AdBreakPayload& payload, const char* reason);
    Engine::Task<bool> ShowAdBreak(AdBreakTriggerType trigger, AdsShowPayload payload);

    const Configuration::AdsBreakConfigs& Config() const;
    Engine::UtcTime Now() const;

    bool m_isInProgress = false;
    std::optional<Engine::UtcTime> m_lastAdShowTime;
    int32_t m_currentLevelOrder = -1;
    int32_t m_currentLevelIntersCount = 0;
    Velmora::Memory::MemoryContextSource m_memory;
};

}
