#include "Game/Services/Trade/Ads/Policies/AdaptiveAdsPolicyService.h"

#include "Game/Services/Foundation/Texts/IgnoringCase.h"

namespace Game::Services::Ads::inline Policies {

using Configuration::LevelBucketRange;

// A `maxLevel` below 1 means that the range has no end.
static bool ReachesFurther(const std::optional<LevelBucketRange>& range, const std::optional<LevelBucketRange>& best) {
    if (!range || !best) return range.has_value();
    return best->maxLevel >= 1 && (range->maxLevel < 1 || range->maxLevel > best->maxLevel);
}

void AdaptiveAdsPolicyService::Warn(const std::string& warning) const {
    if (m_warnings.insert(warning).second) m_logger.Warning("[AdaptiveAdsPolicyService] {0}", warning);
}

template <class Bucket, class IsMeant>
const Bucket* AdaptiveAdsPolicyService::FindBucket(const std::vector<Bucket>& buckets, const std::string& name,
                                                   IsMeant isMeant) const {
    const int32_t level = m_userData.LevelNumber();
    const Bucket* furthest = nullptr;
    for (const Bucket& bucket : buckets) {
        if (!isMeant(bucket)) continue;
        if (bucket.bucketRange && bucket.bucketRange->Contains(level)) return &bucket;
        if (!furthest || ReachesFurther(bucket.bucketRange, furthest->bucketRange)) furthest = &bucket;
    }
    if (furthest) Warn("No " + name + " entry covers level " + std::to_string(level));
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
    const std::string name = "RvLimitBuckets " + std::string(Engine::NameOf(type));
    const auto* found = FindBucket(m_config.adaptiveAds.rvLimitBuckets, name, [&](const auto& bucket) {
        const auto named = Texts::ParseIgnoringCase<RewardedType>(bucket.rewardType);
        if (!named) {
            Warn("LevelBucketRvLimitConfig.RewardType is not a valid RewardedType: '" + bucket.rewardType +
                 "'; skipping this bucket.");
        }
        return named == type;
    });
    return found ? RvLimitPolicy{found->limitEnabled, found->limitPerDay} : RvLimitPolicy{};
}

}
