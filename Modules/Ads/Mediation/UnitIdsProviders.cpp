/*
 * Chooses ad unit ids from what the settings ship and what the backend asks for. TryApply lists
 * the kinds of ids in a table and passes each row to TryUpdateIds, which stores the shipped ids
 * that the backend also named. The getters return the first stored id, or the default from the
 * settings while nothing is stored. The Nefta provider runs the Applovin step first and then adds
 * its own rows, and both write to the same container. The optimized getters combine a dynamic and
 * a fallback id into a pair.
 */
#include "Modules/Ads/Mediation/UnitIdsProviders.h"

#include <algorithm>

namespace Velmora::Ads::Mediation {

using enum AdElementType;

// Returns a copy, so the caller's id stays valid when a later TryApply replaces the list.
static std::string FirstOr(const std::vector<std::string>& ids, const std::string& usual) {
    return ids.empty() ? usual : ids.front();
}

// Filters the allowed ids rather than the wanted ones, so the result keeps the order of the
// settings. With a, b, c allowed and c, x, a wanted, ids becomes a, c: x is dropped and a is the
// one the getters return.
bool ApplovinUnitIdsProvider::TryUpdateIds(const char* label, const Ids& wanted, const Ids& allowed, Ids& ids) {
    Ids matching;
    std::ranges::copy_if(allowed, std::back_inserter(matching),
                         [&](const std::string& id) { return std::ranges::find(wanted, id) != wanted.end(); });
    // An empty match leaves the list as it was, so ids from an earlier config survive a config
    // that names none of the allowed ones.
    if (matching.empty()) {
        m_logger.Debug("[UnitIdsProvider] No other ids for {0}", label);
        return false;
    }
    // Replaces the whole list instead of adding to it, so ids from an earlier config do not mix
    // with the new ones.
    ids = std::move(matching);
    return true;
}

// ---- What both know

bool ApplovinUnitIdsProvider::TryApply(const AdsUnitIdsConfig& config) {
    const auto& usual = config.defaultTypeConfig.For(m_platform);
    const auto& dynamic = config.dynamicTypeConfig.For(m_platform);
    // Each row ties a list from the backend to the shipped list that limits it and to the list in
    // m_ids that receives the result. A row that mixes up two formats would still compile, as the
    // lists have the same type.
    const struct {
        const char* label;
        const Ids& wanted;
        const Ids& allowed;
        Ids& ids;
    } updates[] = {
        {"dynamic Interstitial", dynamic.interstitialDynamicUnitIds,
         m_floors.Dynamic(Interstitial).For(m_platform).dynamicAdUnitKey, m_ids.dynamicInterstitialDynamicUnitIds},
        {"dynamic Rewarded", dynamic.rewardedDynamicUnitIds, m_floors.Dynamic(Rewarded).For(m_platform).dynamicAdUnitKey,
         m_ids.dynamicRewardedDynamicUnitIds},
        {"default Interstitial", usual.interstitialUnitIds, m_units.Of(Interstitial).GetId(m_platform),
         m_ids.defaultInterstitialUnitIds},
        {"default Rewarded", usual.rewardedUnitIds, m_units.Of(Rewarded).GetId(m_platform), m_ids.defaultRewardedUnitIds},
        {"default Banner", usual.bannerUnitIds, m_units.Of(Banner).GetId(m_platform), m_ids.defaultBannerUnitIds},
    };
    bool hasUpdated = false;
    // The operator |= evaluates its right side even when hasUpdated is already true. A
    // short-circuiting || would skip the remaining lists after the first success. The array is
    // const, but ids is a reference, so the list behind it can still be written.
    for (const auto& [label, wanted, allowed, ids] : updates) hasUpdated |= TryUpdateIds(label, wanted, allowed, ids);
    return hasUpdated;
}

// This getter and those below work before any config has been applied, because the empty list then
// leads to the default id for the platform.
std::string ApplovinUnitIdsProvider::GetNoFloorInterstitialUnitId() const {
    return FirstOr(m_ids.defaultInterstitialUnitIds, m_units.Of(Interstitial).GetDefaultId(m_platform));
}
std::string ApplovinUnitIdsProvider::GetNoFloorRewardUnitId() const {
    return FirstOr(m_ids.defaultRewardedUnitIds, m_units.Of(Rewarded).GetDefaultId(m_platform));
}
std::string ApplovinUnitIdsProvider::GetBannerUnitId() const {
    return FirstOr(m_ids.defaultBannerUnitIds, m_units.Of(Banner).GetDefaultId(m_platform));
}
// The fallback comes from the floor settings here, not from the unit settings that the getters
// without a floor use.
std::string ApplovinUnitIdsProvider::GetDynamicInterstitialDynamicUnitId() const {
    return FirstOr(m_ids.dynamicInterstitialDynamicUnitIds,
                   m_floors.Dynamic(Interstitial).For(m_platform).defaultDynamicAdUnitKey);
}
std::string ApplovinUnitIdsProvider::GetDynamicRewardedDynamicUnitId() const {
    return FirstOr(m_ids.dynamicRewardedDynamicUnitIds, m_floors.Dynamic(Rewarded).For(m_platform).defaultDynamicAdUnitKey);
}

// ---- What only one of them does

bool NeftaUnitIdsProvider::TryApply(const AdsUnitIdsConfig& config) {
    const auto& v3 = config.dynamicV3TypeConfig.For(m_platform);
    const auto& v4 = config.dynamicV4TypeConfig.For(m_platform);
    const auto& dualTrack = config.dualTrackTypeConfig.For(m_platform);
    const auto& interV3 = m_floors.DynamicV3(Interstitial).For(m_platform);
    const auto& rewardedV3 = m_floors.DynamicV3(Rewarded).For(m_platform);
    const auto& ownDualTrack = m_units.dualTrackSettings.For(m_platform);
    // Same layout as in the Applovin provider, but for the lists that only this class fills. V3
    // and dual-track have separate dynamic and fallback rows, so the backend can change one
    // without the other.
    const struct {
        const char* label;
        const Ids& wanted;
        const Ids& allowed;
        Ids& ids;
    } updates[] = {
        {"dynamicV3 Interstitial Dynamic", v3.interstitialDynamic, interV3.dynamicV3AdUnitIds,
         m_ids.dynamicV3InterstitialDynamicAdUnitIds},
        {"dynamicV3 Rewarded Dynamic", v3.rewardedDynamic, rewardedV3.dynamicV3AdUnitIds,
         m_ids.dynamicV3RewardedDynamicAdUnitIds},
        {"dynamicV3 Interstitial Fallback", v3.interstitialFallback, interV3.fallbackAdUnitIds,
         m_ids.dynamicV3InterstitialFallbackAdUnitIds},
        {"dynamicV3 Rewarded Fallback", v3.rewardedFallback, rewardedV3.fallbackAdUnitIds,
         m_ids.dynamicV3RewardedFallbackAdUnitIds},
        {"dynamicV4 Interstitial Dynamic", v4.interstitialDynamicUnitIds,
         m_floors.DynamicV4(Interstitial).For(m_platform).dynamicV4AdUnitIds, m_ids.dynamicV4InterstitialDynamicAdUnitIds},
        {"dynamicV4 Rewarded Dynamic", v4.rewardedDynamicUnitIds,
         m_floors.DynamicV4(Rewarded).For(m_platform).dynamicV4AdUnitIds, m_ids.dynamicV4RewardedDynamicAdUnitIds},
        {"dual-track Interstitial Dynamic", dualTrack.interstitialDynamic, ownDualTrack.interstitialDynamic,
         m_ids.dualTrackInterstitialDynamicUnitIds},
        {"dual-track Interstitial Fallback", dualTrack.interstitialFallback, ownDualTrack.interstitialFallback,
         m_ids.dualTrackInterstitialFallbackUnitIds},
        {"dual-track Rewarded Dynamic", dualTrack.rewardedDynamic, ownDualTrack.rewardedDynamic,
         m_ids.dualTrackRewardedDynamicUnitIds},
        {"dual-track Rewarded Fallback", dualTrack.rewardedFallback, ownDualTrack.rewardedFallback,
         m_ids.dualTrackRewardedFallbackUnitIds},
    };
    // Called with the class name, since a plain TryApply would call this override again without
    // end. Its result is the starting value, so a change in the base lists alone is also reported.
    bool hasUpdated = ApplovinUnitIdsProvider::TryApply(config);
    for (const auto& [label, wanted, allowed, ids] : updates) hasUpdated |= TryUpdateIds(label, wanted, allowed, ids);
    return hasUpdated;
}

// The V3 and V4 getters follow the base class's pattern, but each takes its default from the floor
// settings of its own version.
std::string NeftaUnitIdsProvider::GetDynamicV3InterstitialDynamicAdUnitId() const {
    return FirstOr(m_ids.dynamicV3InterstitialDynamicAdUnitIds,
                   m_floors.DynamicV3(Interstitial).For(m_platform).defaultDynamicV3AdUnitKey);
}
std::string NeftaUnitIdsProvider::GetDynamicV3RewardedDynamicAdUnitId() const {
    return FirstOr(m_ids.dynamicV3RewardedDynamicAdUnitIds,
                   m_floors.DynamicV3(Rewarded).For(m_platform).defaultDynamicV3AdUnitKey);
}
std::string NeftaUnitIdsProvider::GetDynamicV3InterstitialFallbackAdUnitId() const {
    return FirstOr(m_ids.dynamicV3InterstitialFallbackAdUnitIds,
                   m_floors.DynamicV3(Interstitial).For(m_platform).defaultFallbackAdUnitKey);
}
std::string NeftaUnitIdsProvider::GetDynamicV3RewardedFallbackAdUnitId() const {
    return FirstOr(m_ids.dynamicV3RewardedFallbackAdUnitIds,
                   m_floors.DynamicV3(Rewarded).For(m_platform).defaultFallbackAdUnitKey);
}
std::string NeftaUnitIdsProvider::GetDynamicV4InterstitialDynamicAdUnitId() const {
    return FirstOr(m_ids.dynamicV4InterstitialDynamicAdUnitIds,
                   m_floors.DynamicV4(Interstitial).For(m_platform).defaultDynamicV4AdUnitKey);
}
std::string NeftaUnitIdsProvider::GetDynamicV4RewardedDynamicAdUnitId() const {
    return FirstOr(m_ids.dynamicV4RewardedDynamicAdUnitIds,
                   m_floors.DynamicV4(Rewarded).For(m_platform).defaultDynamicV4AdUnitKey);
}

// Picks each half separately: first the backend's choice, then the first shipped id, then an empty
// string. With nothing chosen, a, b shipped as dynamic and f as fallback, the pair is a and f. If
// the backend's choice left b for dynamic, it is b and f.
static std::optional<OptimizedUnitIds> PairOf(const std::vector<std::string>& dynamic, const std::vector<std::string>& usual,
                                              const std::vector<std::string>& fallback,
                                              const std::vector<std::string>& usualFallback) {
    OptimizedUnitIds ids{FirstOr(dynamic, FirstOr(usual, "")), FirstOr(fallback, FirstOr(usualFallback, ""))};
    // A fallback alone does not make a pair, so the caller gets no value even if a fallback id
    // exists.
    if (ids.dynamicId.empty()) return std::nullopt;
    // One place serves for both.
    if (ids.fallbackId.empty()) ids.fallbackId = ids.dynamicId;
    return ids;
}

// Passes the shipped dual-track lists themselves as the second choice, because PairOf takes their
// first entry where the other getters use a separate default id.
std::optional<OptimizedUnitIds> NeftaUnitIdsProvider::TryGetOptimizedInterstitialUnitIds() const {
    const auto& own = m_units.dualTrackSettings.For(m_platform);
    return PairOf(m_ids.dualTrackInterstitialDynamicUnitIds, own.interstitialDynamic,
                  m_ids.dualTrackInterstitialFallbackUnitIds, own.interstitialFallback);
}

std::optional<OptimizedUnitIds> NeftaUnitIdsProvider::TryGetOptimizedRewardedUnitIds() const {
    const auto& own = m_units.dualTrackSettings.For(m_platform);
    return PairOf(m_ids.dualTrackRewardedDynamicUnitIds, own.rewardedDynamic, m_ids.dualTrackRewardedFallbackUnitIds,
                  own.rewardedFallback);
}

}
