#pragma once

#include "Game/Town/Rules/MetaState.h"

namespace Game::Town {

// The next step of an object. Its requirements are met, but the player may lack the stars for it.
struct RegionObjectStep {
    std::string objectId;
    int32_t step = 0;  // counted from 0
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    bool IsValid() const { return !objectId.empty(); }
};
std::string ToString(const RegionObjectStep& step);

// One or several steps of an object that are bought together, for the building animation.
struct RegionObjectBuild {
    std::string objectId;
    int32_t targetStep = 0;  // the object's number of bought steps, including these
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    static RegionObjectBuild FromStep(const RegionObjectStep& step) {
        return {step.objectId, step.step + 1, step.costStars, step.rewardXp};
    }
};
std::string ToString(const RegionObjectBuild& build);

std::vector<RegionObjectStep> CollectAvailableSteps(const ActiveRegionState& region, const RegionBalance& balance);
std::vector<RegionObjectBuild> CollectRemainingBuilds(const ActiveRegionState& region, const RegionBalance& balance);

}
