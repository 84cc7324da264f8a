#include "Game/Town/Rules/RegionSteps.h"

#include "Modules/Logging/Fill.h"

namespace Game::Town {

using Velmora::Logging::Fill;

std::string ToString(const RegionObjectStep& step) {
    return Fill("{0}[{1}] {2}★ +{3}xp", {step.objectId, step.step, step.costStars, step.rewardXp});
}

std::string ToString(const RegionObjectBuild& build) {
    return Fill("{0}->{1} {2}★ +{3}xp", {build.objectId, build.targetStep, build.costStars, build.rewardXp});
}

std::vector<RegionObjectStep> CollectAvailableSteps(const ActiveRegionState& region, const RegionBalance& balance) {
    std::vector<RegionObjectStep> steps;
    for (const ObjectBalance& object : balance.objects) {
        const ObjectState* state = region.Find(object.objectId);
        if (!state || state->purchasedSteps >= object.StepsCount()) continue;
        const ObjectStepBalance& next = object.steps[state->purchasedSteps];
        if (AreRequirementsMet(region, next)) {
            steps.push_back({object.objectId, state->purchasedSteps, next.costStars, next.rewardXp});
        }
    }
    return steps;
}

std::vector<RegionObjectBuild> CollectRemainingBuilds(const ActiveRegionState& region, const RegionBalance& balance) {
    std::vector<RegionObjectBuild> builds;
    for (const ObjectState& state : region.objects) {
        const ObjectBalance* object = balance.Find(state.objectId);
        if (!object || state.purchasedSteps >= object->StepsCount()) continue;
        RegionObjectBuild& build = builds.emplace_back(RegionObjectBuild{state.objectId, object->StepsCount()});
        for (int32_t i = state.purchasedSteps; i < object->StepsCount(); ++i) {
            build.costStars += object->steps[i].costStars;
            build.rewardXp += object->steps[i].rewardXp;
        }
    }
    return builds;
}

}
