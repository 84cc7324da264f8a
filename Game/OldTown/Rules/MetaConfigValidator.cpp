#include "Game/OldTown/Rules/MetaConfigValidator.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "Game/Services/Foundation/Rewards/RewardType.h"
#include "Modules/Logging/Fill.h"

namespace Game::OldTown {

using Services::Configuration::BuildingConfig;
using Services::Rewards::RewardType;
using Velmora::Logging::LogValue;

RewardType RewardsMapProvider::GetRewardType(std::string_view name) const {
    if (name == "coin_reward") return RewardType::Coins;
    if (name == "booster_hint") return RewardType::Hint;
    if (name == "booster_undo") return RewardType::Undo;
    throw std::out_of_range("requested value: '" + std::string(name) + "'");
}

namespace {

bool IsBlank(std::string_view text) {
    return std::ranges::all_of(text, [](unsigned char letter) { return std::isspace(letter); });
}

struct Validation {
    const MetaConfig& config;
    const RewardsMapProvider& rewards;
    MetaConfigValidationResult result;

    void Error(std::string_view text, std::initializer_list<LogValue> values = {}) {
        result.AddError(Velmora::Logging::Fill(text, values));
    }

    void Scenes() {
        if (config.Scenes.empty()) Error("MetaConfig must contain at least one scene");
        std::set<std::string> seen;
        for (size_t i = 0; i < config.Scenes.size(); ++i) {
            const SceneConfig& scene = config.Scenes[i];
            if (IsBlank(scene.SceneId)) {
                Error("Scene at index {0} has empty SceneId", {i});
                continue;
            }
            if (!seen.insert(scene.SceneId).second) Error("Duplicate SceneId: {0}", {scene.SceneId});
            Buildings(scene);
            UnlockXp(i);
        }
    }

    void Buildings(const SceneConfig& scene) {
        if (scene.Buildings.empty()) Error("Scene {0} has no buildings", {scene.SceneId});
        std::set<std::string> seen;
        for (const BuildingConfig& building : scene.Buildings) {
            if (IsBlank(building.BuildingId)) {
                Error("Scene {0} has building with empty id", {scene.SceneId});
                continue;
            }
            if (!seen.insert(building.BuildingId).second) {
                Error("Duplicate BuildingId {0} in scene {1}", {building.BuildingId, scene.SceneId});
            }
            Levels(scene, building);
        }
    }

    void Levels(const SceneConfig& scene, const BuildingConfig& building) {
        const std::string& id = building.BuildingId;
        if (building.Levels.empty()) Error("Building {0} in scene {1} has no levels", {id, scene.SceneId});
        std::set<int32_t> seen;
        for (const BuildingLevelConfig& level : building.Levels) {
            if (!seen.insert(level.Level).second) Error("Duplicate level {0} in building {1}", {level.Level, id});
            if (level.CostStars < 0) Error("Negative CostStars in {0} level {1}", {id, level.Level});
            if (level.RewardXp < 0) Error("Negative RewardXp in {0} level {1}", {id, level.Level});
            for (const auto& condition : level.UnlockConditions) {
                if (IsBlank(condition.BuildingId)) {
                    Error("Unlock condition has empty BuildingId in scene {0}", {scene.SceneId});
                } else if (condition.RequiredLevel < 1) {
                    Error("Invalid RequiredLevel in scene {0}", {scene.SceneId});
                }
            }
        }
    }

    void UnlockXp(size_t index) {
        const SceneConfig& scene = config.Scenes[index];
        if (index == 0) {
            if (scene.UnlockXp != 0) {
                Error("[meta] First scene {0} must have UnlockXp = 0, but has {1}", {scene.SceneId, scene.UnlockXp});
            }
            return;
        }
        const SceneConfig& previous = config.Scenes[index - 1];
        const int32_t expected = TotalXp(previous);
        if (scene.UnlockXp != expected) {
            Error("[meta] Scene {0} has invalid UnlockXp: {1}, but expected {2} (sum RewardXp of previous scene {3})",
                  {scene.SceneId, scene.UnlockXp, expected, previous.SceneId});
        }
    }

    void Road() {
        int32_t previousXp = -1;
        for (size_t j = 0; j < config.RoadRewards.size(); ++j) {
            const XpRoadRewardsConfig& reward = config.RoadRewards[j];
            if (reward.RequiredXp < 1) {
                Error("Road reward at index {0} has invalid RequiredXp {1}", {j, reward.RequiredXp});
            }
            if (reward.RequiredXp <= previousXp) Error("Road rewards must be strictly increasing by RequiredXp");
            previousXp = reward.RequiredXp;
            if (reward.Rewards.empty()) Error("Road reward at index {0} has no rewards", {j});
            for (size_t k = 0; k < reward.Rewards.size(); ++k) Reward(reward.Rewards[k], j, k);
        }
    }

    void Reward(const RewardConfigEntry& reward, size_t j, size_t k) {
        if (IsBlank(reward.Type)) return Error("Empty reward Type at road index {0}, reward index {1}", {j, k});
        try {
            rewards.GetRewardType(reward.Type);
        } catch (const std::out_of_range&) {
            Error("Unknown reward type '{0}' at road index {1}, reward index {2}", {reward.Type, j, k});
        }
        if (reward.Amount < 1) {
            Error("Invalid Amount {0} for reward '{1}' at road index {2}, reward index {3}",
                  {reward.Amount, reward.Type, j, k});
        }
    }
};

}

MetaConfigValidationResult MetaConfigValidator::Validate(const MetaConfig* config, const RewardsMapProvider& rewards) const {
    if (!config) {
        MetaConfigValidationResult result;
        result.AddError("MetaConfig is null");
        return result;
    }
    Validation validation{*config, rewards, {}};
    validation.Scenes();
    validation.Road();
    return std::move(validation.result);
}

}
