#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Catalogues {

// The template that shows a reward.
struct RewardViewDefinition {
    Rewards::RewardType type{};
    std::string prefab;
    bool showAmountText = true;
    RECORD(RewardViewDefinition);
};

struct FeatureRewardViewDefinitions {
    std::string featureId;
    std::vector<RewardViewDefinition> rewards;
    RECORD(FeatureRewardViewDefinitions);
};

// Which template shows which reward. A feature may have some of its own; those without a template do not count.
struct RewardsViewLibrary {
    std::vector<RewardViewDefinition> definitions;
    std::vector<FeatureRewardViewDefinitions> featureDefinitions;
    RECORD(RewardsViewLibrary);

    // Of several for one type the last counts. Null if there is none.
    const RewardViewDefinition* TryGet(Rewards::RewardType type) const;
    // The first that the feature has for the type, or else that of everybody.
    const RewardViewDefinition* TryGetForFeatureOrDefault(std::string_view featureId, Rewards::RewardType type) const;
    // One that has to be there: throws std::logic_error.
    const RewardViewDefinition& Get(Rewards::RewardType type) const;
};

}
