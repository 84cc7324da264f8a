#pragma once

#include "Game/Town/Rules/MetaState.h"

// What the screen of a region wants to know.
namespace Game::Town {

// A step that can be bought now, whether or not there are enough stars.
struct RegionObjectStep {
    std::string objectId;
    int32_t step = 0;  // counted from 0
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    bool IsValid() const { return !objectId.empty(); }
};
std::string ToString(const RegionObjectStep& step);

// Something that was bought and is to be seen growing.
struct RegionObjectBuild {
    std::string objectId;
    int32_t targetStep = 0;  // how many steps it has then
    int32_t costStars = 0;
    int32_t rewardXp = 0;
    static RegionObjectBuild FromStep(const RegionObjectStep& step) {
        return {step.objectId, step.step + 1, step.costStars, step.rewardXp};
    }
};
std::string ToString(const RegionObjectBuild& build);

// The next step of each object that can have one, in the order of the balance.
std::vector<RegionObjectStep> CollectAvailableSteps(const ActiveRegionState& region, const RegionBalance& balance);
// All that is left, in one build for each object.
std::vector<RegionObjectBuild> CollectRemainingBuilds(const ActiveRegionState& region, const RegionBalance& balance);

}
