/*
 * Keeps one ad unit id for each pair of ad unit and format, and lets the backend swap it for
 * another id that is shipped in the settings. TableOf describes the pairs of one format as rows.
 * The constructor stores each row's default id, TryApply walks the same rows with a real config
 * and overwrites the ids that match, and GetUnitId reads the result. Ids from the backend that are
 * not in the settings are never taken over.
 */
#include "Modules/Ads/Mediation/NeftaUnitIdsProvider.h"

#include <algorithm>

namespace Velmora::Ads::Mediation {

namespace {

using Ids = std::vector<std::string>;

// Two of the fields are references into the config and the settings, so a row is usable only while
// the objects it was built from still exist.
struct Row {
    AdUnit unit;
    std::string label;
    const Ids& chosenByBackend;
    const Ids& shipped;
    std::string defaultId;
};

// The dual-track rows have no default id of their own in the table, so their first shipped id
// takes that role.
std::string FirstOf(const Ids& ids) { return ids.empty() ? std::string() : ids.front(); }

std::vector<Row> TableOf(AdElementType type, const AdsUnitIdsConfig& config, const AdNetworksSettings& settings,
                         const std::string& platform) {
    using enum AdUnit;
    const std::string name(Engine::NameOf(type));
    const PlatformID& own = settings.unitIds.Of(type);
    const Row noFloor{NoFloor, "default " + name, config.defaultTypeConfig.For(platform).Of(type), own.GetId(platform),
                      own.GetDefaultId(platform)};
    // Banners have no floor variants here, so the floor and dual-track settings are not read for
    // them.
    if (type == AdElementType::Banner) return {noFloor};

    const auto& v1 = settings.floors.Dynamic(type).For(platform);
    const auto& v3 = settings.floors.DynamicV3(type).For(platform);
    const auto& v4 = settings.floors.DynamicV4(type).For(platform);
    const auto& pair = settings.unitIds.dualTrackSettings.For(platform);
    const auto& chosenV1 = config.dynamicTypeConfig.For(platform).Of(type);
    const auto& chosenV3 = config.dynamicV3TypeConfig.For(platform);
    const auto& chosenV4 = config.dynamicV4TypeConfig.For(platform).Of(type);
    const auto& chosenPair = config.dualTrackTypeConfig.For(platform);
    return {
        noFloor,
        {Dynamic, "dynamic " + name, chosenV1, v1.dynamicAdUnitKey, v1.defaultDynamicAdUnitKey},
        {DynamicV3, "dynamicV3 " + name + " Dynamic", chosenV3.Dynamic(type), v3.dynamicV3AdUnitIds,
         v3.defaultDynamicV3AdUnitKey},
        {DynamicV3Fallback, "dynamicV3 " + name + " Fallback", chosenV3.Fallback(type), v3.fallbackAdUnitIds,
         v3.defaultFallbackAdUnitKey},
        {DynamicV4, "dynamicV4 " + name + " Dynamic", chosenV4, v4.dynamicV4AdUnitIds, v4.defaultDynamicV4AdUnitKey},
        {DualTrack, "dual-track " + name + " Dynamic", chosenPair.Dynamic(type), pair.Dynamic(type),
         FirstOf(pair.Dynamic(type))},
        {DualTrackFallback, "dual-track " + name + " Fallback", chosenPair.Fallback(type), pair.Fallback(type),
         FirstOf(pair.Fallback(type))},
    };
}

constexpr AdElementType Formats[] = {AdElementType::Interstitial, AdElementType::Rewarded, AdElementType::Banner};

}

NeftaUnitIdsProvider::NeftaUnitIdsProvider(const AdNetworksSettings& settings, const std::string& platform,
                                           Logging::ILogger& logger)
    : m_settings(settings), m_platform(platform), m_logger(logger) {
    // An empty config is enough, because only the default ids of the rows are read here.
    // Interstitial and rewarded give seven entries each and the banner one, 15 in total.
    const AdsUnitIdsConfig none;
    for (const AdElementType type : Formats) {
        for (const Row& row : TableOf(type, none, settings, platform)) m_ids[{row.unit, type}] = row.defaultId;
    }
}

bool NeftaUnitIdsProvider::TryApply(const AdsUnitIdsConfig& config) {
    bool hasUpdated = false;
    for (const AdElementType type : Formats) {
        for (const Row& row : TableOf(type, config, m_settings, m_platform)) {
            const auto used = m_ids.find({row.unit, type});
            if (used == m_ids.end()) continue;
            // The order of the backend's ids does not matter.
            const auto id = std::ranges::find_first_of(row.shipped, row.chosenByBackend);
            // The order of the shipped ids decides: with a, b, c shipped and c, b chosen, the
            // result is b. Without a match the id from an earlier config or the default stays.
            if (id == row.shipped.end()) {
                m_logger.Debug("[UnitIdsProvider] The backend has chosen none of the shipped ids for {0}", row.label);
            } else {
                used->second = *id;
                // Reports a match, even if the id is the same as before.
                hasUpdated = true;
            }
        }
    }
    return hasUpdated;
}

std::string NeftaUnitIdsProvider::GetUnitId(AdUnit unit, AdElementType type) const {
    const auto id = m_ids.find({unit, type});
    // A pair without a row, such as a dynamic banner, gives an empty string.
    return id == m_ids.end() ? std::string() : id->second;
}

}
