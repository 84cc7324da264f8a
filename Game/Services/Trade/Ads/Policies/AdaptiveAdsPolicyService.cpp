#include "Game/Services/Trade/Ads/Policies/AdaptiveAdsPolicyService.h"

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Ads::inline Policies {

using Configuration::LevelBucketRange;

// A `maxLevel` below 1 means that the range has no end.
static bool ReachesFurther(const LevelBucketRange& range, const LevelBucketRange& best) {
    return best.maxLevel >= 1 && (range.maxLevel < 1 || range.maxLevel > best.maxLevel);
}

template <class Bucket, class IsMeant>
const Bucket* AdaptiveAdsPolicyService::FindBucket(const std::vector<Bucket>& buckets, const char* name,
                                                   IsMeant isMeant) const {
    const int32_t level = m_userData.LevelNumber();
    const Bucket* furthest = nullptr;
    for (const Bucket& bucket : buckets) {
        if (!isMeant(bucket)) continue;
        if (bucket.bucketRange.Contains(level)) return &bucket;
        if (!furthest || ReachesFurther(bucket.bucketRange, furthest->bucketRange)) furthest = &bucket;
    }
    if (furthest) m_logger.Warning("[AdaptiveAdsPolicyService] No {0} entry covers level {1}", name, level);
    return furthest;
}

static constexpr auto Any = [](const auto&) { return true; };

GeneralInterPolicy AdaptiveAdsPolicyService::ResolveGeneralInterPolicy() const {
    const auto* bucket = FindBucket(m_config.adaptiveAds.generalInterBuckets, "GeneralInterBuckets", Any);
    if (!bucket) return {};
    return {m_config.interStart, bucket->interCooldown, bucket->interWelcomeCooldown, bucket->interRewardedCooldown};
}

AdsBreakPolicy AdaptiveAdsPolicyService::ResolveAdsBreakPolicy() const {
    const auto* bucket = FindBucket(m_config.adaptiveAds.ingameInterBuckets, "IngameInterBuckets", Any);
    return bucket ? AdsBreakPolicy{bucket->timeOutSec, bucket->adsLevelDifficulties} : AdsBreakPolicy{};
}

RvLimitPolicy AdaptiveAdsPolicyService::ResolveRvLimitPolicy(RewardedType type) const {
    const auto* found = FindBucket(m_config.adaptiveAds.rvLimitBuckets, "RvLimitBuckets", [&](const auto& bucket) {
        const auto named = Texts::ParseIgnoringCase<RewardedType>(bucket.rewardType);
        if (!named) {
            m_logger.Warning(
                "[AdaptiveAdsPolicyService] LevelBucketRvLimitConfig.RewardType is not a valid RewardedType: "
                "'{0}'; skipping this bucket.",
                bucket.rewardType);
        }
        return named == type;
    });
    return found ? RvLimitPolicy{found->limitEnabled, found->limitPerDay} : RvLimitPolicy{};
}

}
