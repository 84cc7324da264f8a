#pragma once

#include <string>

#include "Engine/Records/Record.h"

namespace Game::Services::Conditions {

enum class ConditionType : int32_t { None, MinLevel, FeatureActive, LiveOpsFeatureActive, StarterBoosterAvailable };
ENUM_NAMES(ConditionType, None, MinLevel, FeatureActive, LiveOpsFeatureActive, StarterBoosterAvailable)

// Condition in the configuration that the player must meet to see an offer or another item:
// {"type": "MinLevel", "level": 12} or {"type": "StarterBoosterAvailable", "featureId": "Magnet"}.
struct ConfigCondition {
    ConditionType type = ConditionType::None;
    int32_t level = 0;
    std::string featureId;
    RECORD(ConfigCondition);
};

}
