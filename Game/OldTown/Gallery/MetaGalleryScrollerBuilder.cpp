#include "Game/OldTown/Gallery/MetaGalleryScrollerBuilder.h"

namespace Game::OldTown {

std::vector<GalleryScrollerCellData> MetaGalleryScrollerBuilder::Build(const MetaState& state) const {
    std::vector<GalleryScrollerCellData> rows;
    const auto& rewards = m_config.XpRoad();
    auto reward = rewards.begin();
    // `UnlockXp` of a scene is only the XP that the player earns in the previous scene, so the values are added up.
    int32_t unlockXp = 0;
    for (const SceneConfig& scene : m_config.Config().Scenes) {
        unlockXp += scene.UnlockXp;
        for (; reward != rewards.end() && reward->RequiredXp < unlockXp; ++reward)
            rows.emplace_back(RewardRow(*reward, state));
        rows.emplace_back(SceneRow(scene.SceneId, unlockXp, state));
    }
    for (; reward != rewards.end(); ++reward) rows.emplace_back(RewardRow(*reward, state));
    return rows;
}

SceneRowCellData MetaGalleryScrollerBuilder::SceneRow(const std::string& sceneId, int32_t unlockXp,
                                                      const MetaState& state) const {
    SceneRowCellData row{.sceneId = sceneId, .unlockXp = unlockXp, .iconAddress = "Scenes/" + sceneId};
    if (const SceneState* scene = state.FindScene(sceneId)) {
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
