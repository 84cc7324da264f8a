#pragma once

#include <array>

#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Foundation/Time/IServerTimeProvider.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"

namespace Game::Services::Ads::inline Policies {

// Limits how many ads the player can watch on one day for a revive, for a booster and for a starter booster. If the
// configuration disables the limit of a type, the player cannot watch any ads of this type. A day ends at midnight UTC.
// If a limit changes with the player's level, the ads of this type are counted from 0 again. Ads for lives are not
// counted here.
class RewardedAdsLimitationServices : public Configuration::IRemoteConfigUpdateHandler {
public:
    RewardedAdsLimitationServices(Saves::UserDataService& userData, const Switched<IAdaptiveAdsPolicyService>& policy,
                                  const Time::IServerTimeProvider& serverTime, const Engine::Clock& clock)
        : m_userData(userData), m_policy(policy), m_serverTime(serverTime), m_clock(clock) {}

    // Call it when the save is loaded.
    void Initialize();

    int32_t LimitPerDay(RewardedType type) { return CurrentLimit(type).limitPerDay; }
    bool HasEnabledLimit(RewardedType type) { return CurrentLimit(type).enabled; }

    // -1 while the limit is disabled. Can also be negative if the limit has been lowered since the ads were watched.
    int32_t RemainingToday(RewardedType type);
    bool CanWatchNow(RewardedType type);
    void CommitOneWatch(RewardedType type);

    void OnConfigUpdated(Configuration::ConfigUpdateResult result) override;

private:
    enum class OnNewLimit : uint8_t { KeepCount, StartAnew };

    int32_t& Watched(RewardedType type) const;
    RvLimitPolicy& Limit(RewardedType type);
    const RvLimitPolicy& CurrentLimit(RewardedType type);
    void ResolveLimits(OnNewLimit onNewLimit);
    void StartNewDay();
    int32_t LevelNumber() const { return m_userData.LevelNumber(); }

    Saves::UserDataService& m_userData;
    const Switched<IAdaptiveAdsPolicyService>& m_policy;
    const Time::IServerTimeProvider& m_serverTime;
    const Engine::Clock& m_clock;

    bool m_isInitialized = false;
    std::array<RvLimitPolicy, 4> m_limits;
    int32_t m_limitsOfLevel = INT32_MIN;
};

}
