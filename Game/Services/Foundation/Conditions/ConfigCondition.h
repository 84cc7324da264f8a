#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Conditions {

enum class ConditionType : int32_t { None, MinLevel, FeatureActive, LiveOpsFeatureActive, StarterBoosterAvailable };
ENUM_NAMES(ConditionType, None, MinLevel, FeatureActive, LiveOpsFeatureActive, StarterBoosterAvailable)

// A condition in the configuration. The player must meet it to see an offer or another item. For example:
//
//     {"type": "MinLevel", "level": 12}
//     {"type": "StarterBoosterAvailable", "featureId": "Magnet"}
struct ConfigCondition {
    ConditionType type = ConditionType::None;
    int32_t level = 0;  // number of levels that the player must have won
    std::string featureId;
    RECORD(ConfigCondition);
};

}
