#include "Game/Services/Content/Catalogues/RewardsViewLibrary.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

namespace Game::Services::Catalogues {

using Rewards::RewardType;

RECORD_MEMBERS(RewardViewDefinition, "Game.Services.Catalogues.RewardViewDefinition", type, prefab, showAmountText)
RECORD_MEMBERS(FeatureRewardViewDefinitions, "Game.Services.Catalogues.FeatureRewardViewDefinitions", featureId, rewards)
RECORD_MEMBERS(RewardsViewLibrary, "Game.Services.Catalogues.RewardsViewLibrary", definitions, featureDefinitions)

static const RewardViewDefinition* FindFirst(auto&& definitions, RewardType type) {
    const auto found = std::ranges::find_if(definitions, [type](const RewardViewDefinition& definition) {
        return definition.type == type && !definition.prefab.empty();
    });
    return found == definitions.end() ? nullptr : &*found;
}

const RewardViewDefinition* RewardsViewLibrary::TryGet(RewardType type) const {
    return FindFirst(definitions | std::views::reverse, type);
}

const RewardViewDefinition* RewardsViewLibrary::TryGetForFeatureOrDefault(std::string_view featureId,
                                                                          RewardType type) const {
    for (const auto& feature : featureDefinitions | std::views::reverse) {
        if (feature.featureId != featureId) continue;
        if (const auto* own = FindFirst(feature.rewards, type)) return own;
        break;
    }
    return TryGet(type);
}

const RewardViewDefinition& RewardsViewLibrary::Get(RewardType type) const {
    if (const auto* definition = TryGet(type)) return *definition;
    throw std::logic_error("RewardsViewLibrary: no definition for reward type " + std::string(Engine::NameOf(type)));
}

}
