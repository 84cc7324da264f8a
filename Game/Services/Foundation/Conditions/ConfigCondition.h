#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Conditions {

enum class ConditionType : int32_t { None, MinLevel, FeatureActive, LiveOpsFeatureActive, StarterBoosterAvailable };
ENUM_NAMES(ConditionType, None, MinLevel, FeatureActive, LiveOpsFeatureActive, StarterBoosterAvailable)

// A condition in the configuration of an offer or a pack. Only players who meet it get the content. For example:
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
