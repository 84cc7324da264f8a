#pragma once

#include <set>

#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"

namespace Game::Services::Ads::inline Policies {

// The limits depend on the level that the player has reached. If the configuration has no entry for this level, the
// entry that reaches the highest level applies.
class AdaptiveAdsPolicyService : public IAdaptiveAdsPolicyService {
public:
    AdaptiveAdsPolicyService(const Configuration::AdsConfigs& config, const Saves::UserDataService& userData,
                             Velmora::Logging::ILogger& logger)
        : m_config(config), m_userData(userData), m_logger(logger) {}

    GeneralInterPolicy ResolveGeneralInterPolicy() const override;
    AdsBreakPolicy ResolveAdsBreakPolicy() const override;
    RvLimitPolicy ResolveRvLimitPolicy(RewardedType type) const override;
    bool ShouldRecomputeRvLimitOnLevelChange() const override { return m_config.adaptiveAds.recomputeRvLimitOnLevelChange; }

private:
    template <class Bucket, class IsMeant>
    const Bucket* FindBucket(const std::vector<Bucket>& buckets, const std::string& name, IsMeant isMeant) const;
    // Logs each warning once, because the game asks for the limits after every move.
    void Warn(const std::string& warning) const;

    const Configuration::AdsConfigs& m_config;
    const Saves::UserDataService& m_userData;
    Velmora::Logging::ILogger& m_logger;
    mutable std::set<std::string> m_warnings;
};

}
