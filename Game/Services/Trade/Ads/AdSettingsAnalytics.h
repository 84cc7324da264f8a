#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"
#include "Game/Services/Foundation/Configuration/RemoteConfigUpdateSource.h"
#include "Game/Services/Trade/Ads/Policies/IAdaptiveAdsPolicyService.h"
#include "Game/Services/Trade/Ads/Policies/PayerRvLimits.h"

namespace Game::Services::Ads {

// Limits by their names, such as "easy" or "revive".
using AdLimits = std::vector<std::pair<std::string, int32_t>>;

// How advertisements are shown to this player now.
struct AdSettingsSnapshot {
    GeneralInterPolicy inter;
    int32_t ingameInterCooldown = 0;
    AdLimits ingameInterLimits;
    // The one or the other: limits for all, or those for players who have bought something lately.
    std::optional<AdLimits> rvLimits;
    std::optional<AdLimits> rvPlacementLimits;

    // The same settings have the same text.
    std::string ToFingerprint() const;
};

class AdSettingsSnapshotResolver : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    AdSettingsSnapshot Resolve() const;
};

// Why they are told.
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

// Tells the settings whenever they have changed, also from one start to the next. The player's save knows what was told last.
class AdSettingsConfigUpdateHandler : public Configuration::IRemoteConfigUpdateHandler, Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    void OnConfigUpdated(Configuration::ConfigUpdateResult result) override;
    // The save is there. What came before is looked at now.
    void FlushPendingAfterBoot();
    // With another level other settings may hold.
    void OnLevelStarted();

private:
    void Process();

    bool m_isReadyToProcess = false;
    bool m_hasPendingConfig = false;
};

}
