#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Services::Ads {

// Limits for the number of ads. Each has the name of a level difficulty, a reward or a placement, such as "easy",
// "life" or "out_of_moves".
using AdLimits = std::vector<std::pair<std::string, int32_t>>;

// The rules for ads that apply to the player now.
struct AdSettingsSnapshot {
    GeneralInterPolicy inter;
    int32_t ingameInterCooldown = 0;
    AdLimits ingameInterLimits;
    // Daily limits for rewarded ads. Only one of these is set: `rvPlacementLimits` if the limits for recent payers
    // apply (see IPayerRvLimitPolicyService), otherwise `rvLimits`.
    std::optional<AdLimits> rvLimits;
    std::optional<AdLimits> rvPlacementLimits;

    // The settings as a text, which is saved to find out later whether they have changed.
    std::string ToFingerprint() const;
};

class AdSettingsSnapshotResolver : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    AdSettingsSnapshot Resolve() const;
};

// The reasons for sending the event with the ad settings.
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

// Sends the ad settings to analytics once, and again after each change. Switching the feature flag AdaptiveAds or
// PayerRvLimit also counts as a change. The player's save keeps the fingerprint of the settings that were sent last.
class AdSettingsConfigUpdateHandler : public Configuration::IRemoteConfigUpdateHandler, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void OnConfigUpdated(Configuration::ConfigUpdateResult result) override;
    // Call it when the save is loaded. Updates of the configuration wait for this call.
    void FlushPendingAfterBoot();
    // Sends the settings if they have changed with the player's level.
    void OnLevelStarted();

private:
    void Process();

    bool m_isReadyToProcess = false;
    bool m_hasPendingConfig = false;
};

}
