#include "Game/OldTown/Gallery/MetaGalleryScrollerBuilder.h"

#include <algorithm>

namespace Game::OldTown {

std::vector<GalleryScrollerCellData> MetaGalleryScrollerBuilder::Build(const MetaState& state) const {
    std::vector<const SceneConfig*> scenes;
    for (const auto& [id, scene] : m_config.ScenesMap()) scenes.push_back(&scene);
    std::ranges::stable_sort(scenes, {}, &SceneConfig::UnlockXp);
    std::vector<const XpRoadRewardsConfig*> rewards;
    for (const XpRoadRewardsConfig& reward : m_config.XpRoad()) rewards.push_back(&reward);
    std::ranges::stable_sort(rewards, {}, &XpRoadRewardsConfig::RequiredXp);

    std::vector<GalleryScrollerCellData> rows;
    auto reward = rewards.begin();
    for (const SceneConfig* scene : scenes) {
        for (; reward != rewards.end() && (*reward)->RequiredXp < scene->UnlockXp; ++reward)
            rows.emplace_back(RewardRow(**reward, state));
        rows.emplace_back(SceneRow(*scene, state));
    }
    for (; reward != rewards.end(); ++reward) rows.emplace_back(RewardRow(**reward, state));
    return rows;
}

SceneRowCellData MetaGalleryScrollerBuilder::SceneRow(const SceneConfig& config, const MetaState& state) const {
    SceneRowCellData row{.sceneId = config.SceneId, .unlockXp = config.UnlockXp, .iconAddress = "Scenes/" + config.SceneId};
    if (const SceneState* scene = state.FindScene(config.SceneId)) {
        row.locked = scene->status == SceneStatus::Locked;
        row.completed = scene->status == SceneStatus::Completed;
        row.progress = scene->progress;
    }
    return row;
}

RewardRowCellData MetaGalleryScrollerBuilder::RewardRow(const XpRoadRewardsConfig& config, const MetaState& state) const {
    RewardRowCellData row{.requiredXp = config.RequiredXp,
                          .claimed = state.IsClaimed(config.RequiredXp),
                          .available = state.currentXp >= config.RequiredXp};
    for (const RewardConfigEntry& reward : config.Rewards) {
        const auto type = m_rewards.GetRewardType(reward.Type);
        row.rewards.push_back({type, reward.Amount, m_iconOf(type)});
    }
    return row;
}

}
