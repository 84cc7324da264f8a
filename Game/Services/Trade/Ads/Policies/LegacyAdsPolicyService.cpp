#include "Game/Services/Trade/Ads/Policies/LegacyAdsPolicyService.h"

#include "Game/Services/Foundation/Configuration/Sections/GameplayRemoteConfigs.h"

namespace Game::Services::Ads::inline Policies {

GeneralInterPolicy LegacyAdsPolicyService::ResolveGeneralInterPolicy() const {
    const auto& ads = m_configs.adsConfig;
    return {ads.interStart, ads.interCooldown, ads.interWelcomeCooldown, ads.interRewardedCooldown};
}

AdsBreakPolicy LegacyAdsPolicyService::ResolveAdsBreakPolicy() const {
    return {m_configs.adsBreakConfigs.timeOutSec, m_configs.adsBreakConfigs.adsLevelDifficulties};
}

RvLimitPolicy LegacyAdsPolicyService::ResolveRvLimitPolicy(RewardedType type) const {
    const auto& currency = m_configs.softCurrencyConfig;
    const auto& boosters = m_configs.starterBoosterConfig;
    const auto& lives = m_configs.livesConfig;
    switch (type) {
        case RewardedType::Revive:
            return {currency.rewardLimitEnable, currency.rewardLimitAmount};
        case RewardedType::Booster:
            return {currency.rewardBoosterLimitEnable, currency.rewardBoosterLimitAmount};
        case RewardedType::StarterBooster:
            return {boosters.rewardStartBoosterLimitEnable, boosters.rewardStartBoosterLimitAmount};
        case RewardedType::Life:
            return {lives.adsLimitEnable, lives.adsLimitInDay};
    }
    return {};
}

}
