#include "Game/Services/Trade/Ads/AdSettingsAnalytics.h"

#include "Game/Core/Levels/Level.h"
#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Foundation/Configuration/FeatureFlagService.h"
#include "Game/Services/Foundation/Configuration/Sections/Ads.h"
#include "Game/Services/Foundation/Saves/Records/Shop.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"

namespace Game::Services::Ads {

using namespace Analytics::AnalyticsParams;
using Configuration::FeatureFlagService;
using Configuration::FeatureFlags::AdaptiveAds;
using Core::Levels::LevelDifficulty;

// ---- The settings

static std::string Join(const AdLimits& limits) {
    std::string text;
    for (const auto& [name, limit] : limits) text += (text.empty() ? "" : ",") + name + ":" + std::to_string(limit);
    return text;
}

std::string AdSettingsSnapshot::ToFingerprint() const {
    std::string text;
    for (const int32_t number : {inter.interStart, inter.interCooldown, inter.interWelcomeCooldown,
                                 inter.interRewardedCooldown, ingameInterCooldown}) {
        text += std::to_string(number) + "|";
    }
    return text + Join(ingameInterLimits) + "|" + Join(rvLimits.value_or(AdLimits())) + "|" +
           Join(rvPlacementLimits.value_or(AdLimits()));
}

static AdLimits NameLimits(const std::vector<Configuration::AdsLevelDifficultyData>& difficulties) {
    constexpr const char* names[] = {"easy", "medium", "hard1", "hard2", "superhard"};
    AdLimits limits;
    for (const auto& entry : difficulties) {
        const auto place = static_cast<size_t>(entry.levelDifficulty - static_cast<int32_t>(LevelDifficulty::Easy));
        if (place < std::size(names)) limits.emplace_back(names[place], entry.intersCount);
    }
    return limits;
}

AdSettingsSnapshot AdSettingsSnapshotResolver::Resolve() const {
    const auto& policy = Get<Switched<IAdaptiveAdsPolicyService>>();
    auto& payers = Get<IPayerRvLimitPolicyService>();
    const AdsBreakPolicy breaks = policy->ResolveAdsBreakPolicy();
    AdSettingsSnapshot settings{.inter = policy->ResolveGeneralInterPolicy(),
                                .ingameInterCooldown = breaks.timeOutSec,
                                .ingameInterLimits = NameLimits(breaks.adsLevelDifficulties)};

    constexpr std::pair<PayerRvLimitPlacement, const char*> placements[] = {
        {PayerRvLimitPlacement::OutOfMoves, "out_of_moves"},
        {PayerRvLimitPlacement::NoMoves, "no_moves"},
        {PayerRvLimitPlacement::ReviveMovesOffer, "revive_moves_offer"},
        {PayerRvLimitPlacement::NeedMoreLives, "need_more_lives"},
        {PayerRvLimitPlacement::Booster, "booster"},
        {PayerRvLimitPlacement::StarterBooster, "starter_booster"}};
    AdLimits forPayers;
    for (const auto& [placement, name] : placements) {
        if (payers.IsOverrideActive(placement)) forPayers.emplace_back(name, payers.LimitPerDay(placement));
    }
    if (!forPayers.empty()) {
        settings.rvPlacementLimits = std::move(forPayers);
        return settings;
    }

    constexpr std::pair<RewardedType, const char*> types[] = {{RewardedType::Revive, "revive"},
                                                              {RewardedType::Booster, "booster"},
                                                              {RewardedType::Life, "life"},
                                                              {RewardedType::StarterBooster, "starter_booster"}};
    settings.rvLimits.emplace();
    for (const auto& [type, name] : types) {
        const RvLimitPolicy limit = policy->ResolveRvLimitPolicy(type);
        if (limit.enabled) settings.rvLimits->emplace_back(name, limit.limitPerDay);
    }
    return settings;
}

// ---- The event

static std::string WriteLimits(const AdLimits& limits) { return Analytics::WriteContext({limits.begin(), limits.end()}); }

void AdSettingsAnalytics::SendUpdateEvent(const AdSettingsSnapshot& settings, const std::string& updateReason) {
    Analytics::EventParams event("ad_settings_update",
                                 {{UpdateReason, updateReason},
                                  {AdaptiveAdsEnabled, Get<FeatureFlagService>().IsEnabled(AdaptiveAds)},
                                  {LevelOrder, Properties().GetLevelOrder()},
                                  {InterStartLevel, settings.inter.interStart},
                                  {InterCooldown, settings.inter.interCooldown},
                                  {InterWelcomeCooldown, settings.inter.interWelcomeCooldown},
                                  {InterRewardedCooldown, settings.inter.interRewardedCooldown},
                                  {IngameInterCooldown, settings.ingameInterCooldown},
                                  {IngameInterLimits, WriteLimits(settings.ingameInterLimits)}});
    if (settings.rvLimits) {
        event.Add(RvLimits, WriteLimits(*settings.rvLimits));
    } else if (settings.rvPlacementLimits) {
        event.Add(RvPlacementLimits, WriteLimits(*settings.rvPlacementLimits));
    }
    Send(event);
}

// ---- When the event is sent

void AdSettingsConfigUpdateHandler::OnConfigUpdated(Configuration::ConfigUpdateResult result) {
    if (result == Configuration::ConfigUpdateResult::Error) return;
    if (m_isReadyToProcess) {
        Process();
    } else {
        m_hasPendingConfig = true;
    }
}

void AdSettingsConfigUpdateHandler::FlushPendingAfterBoot() {
    m_isReadyToProcess = true;
    if (std::exchange(m_hasPendingConfig, false)) Process();
}

void AdSettingsConfigUpdateHandler::Process() {
    const auto& flags = Get<FeatureFlagService>();
    const bool isAdaptive = flags.IsEnabled(AdaptiveAds);
    const bool hasPayerLimits = flags.IsEnabled(Configuration::FeatureFlags::PayerRvLimit);
    const AdSettingsSnapshot settings = Get<AdSettingsSnapshotResolver>().Resolve();
    const std::string fingerprint = settings.ToFingerprint();

    auto& save = Get<Saves::UserDataService>();
    auto& told = save.Data<Saves::AdSettingsSyncState>();
    const char* reason = nullptr;
    if (!told.hasSyncedConfig) {
        reason = AdSettingsUpdateReasons::Init;
    } else if (isAdaptive != told.lastKnownAdaptiveAdsEnabled) {
        reason = AdSettingsUpdateReasons::AdaptiveAdsUpdate;
    } else if (hasPayerLimits != told.lastKnownPayerRvLimitEnabled) {
        reason = AdSettingsUpdateReasons::PayerSegmentUpdate;
    } else if (fingerprint != told.appliedSettingsHash) {
        reason = AdSettingsUpdateReasons::ConfigUpdate;
    } else {
        return;
    }
    told.hasSyncedConfig = true;
    told.lastKnownAdaptiveAdsEnabled = isAdaptive;
    told.lastKnownPayerRvLimitEnabled = hasPayerLimits;
    told.appliedSettingsHash = fingerprint;
    save.SavePlayerData();
    Get<AdSettingsAnalytics>().SendUpdateEvent(settings, reason);
}

void AdSettingsConfigUpdateHandler::OnLevelStarted() {
    auto& save = Get<Saves::UserDataService>();
    auto& told = save.Data<Saves::AdSettingsSyncState>();
    const int32_t level = save.LevelNumber();
    if (level == told.lastSeenLevel) return;
    told.lastSeenLevel = level;
    save.SavePlayerData();
    if (!told.hasSyncedConfig) return;
    const AdSettingsSnapshot settings = Get<AdSettingsSnapshotResolver>().Resolve();
    const std::string fingerprint = settings.ToFingerprint();
    if (fingerprint == told.appliedSettingsHash) return;
    told.appliedSettingsHash = fingerprint;
    Get<AdSettingsAnalytics>().SendUpdateEvent(settings, AdSettingsUpdateReasons::LevelBucketChange);
}

}
