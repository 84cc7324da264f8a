#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "Game/Services/Foundation/Rewards/Reward.h"

namespace Game::Services::Catalogues {

struct RewardViewDefinition {
    Rewards::RewardType type{};
    std::string prefab;
    bool showAmountText = true;  // not used yet: each view decides whether it shows the amount
    RECORD(RewardViewDefinition);
};

struct FeatureRewardViewDefinitions {
    std::string featureId;
    std::vector<RewardViewDefinition> rewards;
    RECORD(FeatureRewardViewDefinitions);
};

// Maps each type of reward to the template that shows it. A feature may have its own templates. Definitions without a
// template are ignored.
struct RewardsViewLibrary {
    std::vector<RewardViewDefinition> definitions;
    std::vector<FeatureRewardViewDefinitions> featureDefinitions;
    RECORD(RewardsViewLibrary);

    const RewardViewDefinition* TryGet(Rewards::RewardType type) const;
    const RewardViewDefinition* TryGetForFeatureOrDefault(std::string_view featureId, Rewards::RewardType type) const;
    const RewardViewDefinition& Get(Rewards::RewardType type) const;
};

}
