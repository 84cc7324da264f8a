#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Services::Ads {

// Each limit has the name of a level difficulty, a reward or a placement, such as "easy", "life" or "out_of_moves".
using AdLimits = std::vector<std::pair<std::string, int32_t>>;

struct AdSettingsSnapshot {
    GeneralInterPolicy inter;
    int32_t ingameInterCooldown = 0;
    AdLimits ingameInterLimits;
    // Daily limits for rewarded ads. Only one of these is set: `rvPlacementLimits` if the limits for recent payers
    // apply (see IPayerRvLimitPolicyService), otherwise `rvLimits`.
    std::optional<AdLimits> rvLimits;
    std::optional<AdLimits> rvPlacementLimits;

    std::string ToFingerprint() const;
};

class AdSettingsSnapshotResolver : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    AdSettingsSnapshot Resolve() const;
};

namespace AdSettingsUpdateReasons {
inline constexpr const char* Init = "init";
inline constexpr const char* ConfigUpdate = "config_update";
inline constexpr const char* AdaptiveAdsUpdate = "adaptive_ads_update";
inline constexpr const char* LevelBucketChange = "level_bucket_change";
inline constexpr const char* PayerSegmentUpdate = "payer_segment_update";
}

class AdSettingsAnalytics : Analytics::AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;
    void SendUpdateEvent(const AdSettingsSnapshot& settings, const std::string& updateReason);
};

// Sends the ad settings to analytics once, and again after each change.
class AdSettingsConfigUpdateHandler : public Configuration::IRemoteConfigUpdateHandler, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void OnConfigUpdated(Configuration::ConfigUpdateResult result) override;
    // Call it when the save is loaded. Before this call, OnConfigUpdated postpones its event.
    void FlushPendingAfterBoot();
    void OnLevelStarted();

private:
    void Process();

    bool m_isReadyToProcess = false;
    bool m_hasPendingConfig = false;
};

}
