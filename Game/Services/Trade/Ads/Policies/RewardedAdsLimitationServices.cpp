#include "Game/Services/Trade/Ads/Policies/RewardedAdsLimitationServices.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"

namespace Game::Services::Ads::inline Policies {

static constexpr RewardedType Types[] = {RewardedType::Revive, RewardedType::Booster, RewardedType::StarterBooster};

int32_t& RewardedAdsLimitationServices::Watched(RewardedType type) const {
    auto& state = m_userData.Data<Saves::AdsLimitationState>();
    switch (type) {
        case RewardedType::Revive:
            return state.reviveWatchedCount;
        case RewardedType::Booster:
            return state.boosterWatchedCount;
        case RewardedType::StarterBooster:
            return state.starterBoosterWatchedCount;
        default:
            throw std::out_of_range("type");
    }
}

RvLimitPolicy& RewardedAdsLimitationServices::Limit(RewardedType type) {
    Watched(type);  // throws for types without a limit here
    return m_limits[static_cast<size_t>(type)];
}

void RewardedAdsLimitationServices::Initialize() {
    m_isInitialized = true;
    ResolveLimits(OnNewLimit::KeepCount);
    StartNewDay();
    m_userData.SavePlayerData();
}

void RewardedAdsLimitationServices::OnConfigUpdated(Configuration::ConfigUpdateResult result) {
    if (m_isInitialized && result == Configuration::ConfigUpdateResult::Success) Initialize();
}

void RewardedAdsLimitationServices::ResolveLimits(OnNewLimit onNewLimit) {
    bool hasChanged = false;
    for (const RewardedType type : Types) {
        const RvLimitPolicy limit = m_policy->ResolveRvLimitPolicy(type);
        if (std::exchange(Limit(type), limit) == limit || onNewLimit == OnNewLimit::KeepCount) continue;
        Watched(type) = 0;
        hasChanged = true;
    }
    m_limitsOfLevel = LevelNumber();
    if (hasChanged) m_userData.SavePlayerData();
}

const RvLimitPolicy& RewardedAdsLimitationServices::CurrentLimit(RewardedType type) {
    if (m_policy->ShouldRecomputeRvLimitOnLevelChange() && LevelNumber() != m_limitsOfLevel) {
        ResolveLimits(OnNewLimit::StartAnew);
    }
    return Limit(type);
}

void RewardedAdsLimitationServices::StartNewDay() {
    auto& state = m_userData.Data<Saves::AdsLimitationState>();
    const Engine::UtcTime now = m_serverTime.SyncedUtcTime().value_or(m_clock.UtcNow());
    const auto dayOf = [](Engine::UtcTime time) { return std::chrono::floor<std::chrono::days>(time); };
    if (dayOf(state.resetDate.Utc()) == dayOf(now)) return;
    for (const RewardedType type : Types) Watched(type) = 0;
    state.resetDate = now;
    m_userData.SavePlayerData();
}

int32_t RewardedAdsLimitationServices::RemainingToday(RewardedType type) {
    const RvLimitPolicy limit = CurrentLimit(type);
    if (!limit.enabled) return -1;
    StartNewDay();
    return limit.limitPerDay - Watched(type);
}

bool RewardedAdsLimitationServices::CanWatchNow(RewardedType type) { return RemainingToday(type) > 0; }

void RewardedAdsLimitationServices::CommitOneWatch(RewardedType type) {
    StartNewDay();
    ++Watched(type);
    m_userData.SavePlayerData();
}

}
