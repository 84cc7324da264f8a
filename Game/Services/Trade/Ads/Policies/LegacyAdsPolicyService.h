#pragma once

#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"

namespace Game::Services::Configuration {
struct GameplayRemoteConfigs;
}

namespace Game::Services::Ads::inline Policies {

// The limits are the same in every level.
class LegacyAdsPolicyService : public IAdaptiveAdsPolicyService {
public:
    explicit LegacyAdsPolicyService(const Configuration::GameplayRemoteConfigs& configs) : m_configs(configs) {}
    GeneralInterPolicy ResolveGeneralInterPolicy() const override;
    AdsBreakPolicy ResolveAdsBreakPolicy() const override;
    RvLimitPolicy ResolveRvLimitPolicy(RewardedType type) const override;
    bool ShouldRecomputeRvLimitOnLevelChange() const override { return false; }

private:
    const Configuration::GameplayRemoteConfigs& m_configs;
};

}
