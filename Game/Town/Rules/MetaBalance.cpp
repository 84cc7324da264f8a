#include "Game/Town/Rules/MetaBalance.h"

#include "Game/Services/Foundation/Rewards/RewardType.h"

#include <stdexcept>

namespace Game::Town {

RECORD_MEMBERS(StarExchangeConfig, "Game.Town.StarExchangeConfig", stars, coins)

static void RequireId(const std::string& id, const char* otherwise) {
    if (id.empty()) throw std::invalid_argument(otherwise);
}

RegionBalance::RegionBalance(std::string id, std::vector<ObjectBalance> allObjects,
                             std::vector<XpRewardBalance> allXpRewards, std::vector<RewardGrant> rewards)
    : regionId(std::move(id)), objects(std::move(allObjects)), xpRewards(std::move(allXpRewards)),
      completeRewards(std::move(rewards)) {
    RequireId(regionId, "Region id is required");
    for (const ObjectBalance& object : objects) {
        RequireId(object.objectId, "Object id is required");
        totalSteps += object.StepsCount();
        for (const ObjectStepBalance& step : object.steps) {
            totalXp += step.rewardXp;
            for (const ObjectRequirement& requirement : step.requires_) {
                RequireId(requirement.objectId, "Object id is required");
            }
        }
    }
}

const ObjectBalance* RegionBalance::Find(std::string_view objectId) const {
    return FindById(objects, &ObjectBalance::objectId, objectId);
}

const RegionBalance* MetaBalance::Find(std::string_view regionId) const {
    return FindById(regions, &RegionBalance::regionId, regionId);
}

int32_t MetaBalance::IndexOfRegion(std::string_view regionId) const {
    const auto found = std::ranges::find(regions, regionId, &RegionBalance::regionId);
    return found == regions.end() ? -1 : static_cast<int32_t>(found - regions.begin());
}

std::string ToString(const RewardGrant& grant) {
    return std::string(Engine::NameOf(grant.type)) + "x" + std::to_string(grant.amount);
}

}
