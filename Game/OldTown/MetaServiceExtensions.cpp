#include "Game/OldTown/MetaServiceExtensions.h"

namespace Game::OldTown {

using Services::RewardsBuffer::RewardEntry;

const SceneState* TryGetActiveSceneState(const MetaState* state, std::string* error) {
    const SceneState* scene = nullptr;
    std::string reason;
    if (!state) {
        reason = "meta state is null";
    } else if (state->activeSceneId.empty()) {
        reason = "no active scene id";
    } else if (state->scenes.empty()) {
        reason = "scenes not found";
    } else if (scene = state->FindScene(state->activeSceneId); !scene) {
        reason = "there is no scene with id: " + state->activeSceneId;
    }
    if (error) *error = std::move(reason);
    return scene;
}

const SceneProgress* TryGetActiveSceneProgress(const MetaState* state) {
    const SceneState* scene = TryGetActiveSceneState(state);
    return scene ? &scene->progress : nullptr;
}

int32_t GetActiveSceneProgress(const MetaState* state) {
    const SceneProgress* progress = TryGetActiveSceneProgress(state);
    return progress ? progress->purchased : 0;
}

bool IsActiveSceneCompleted(const MetaState* state) {
    const SceneState* scene = TryGetActiveSceneState(state);
    return scene && scene->status == SceneStatus::Completed;
}

std::vector<RewardEntry> ToRewardsBufferEntries(const std::vector<RewardConfigEntry>& rewards,
                                                const RewardsMapProvider& map) {
    std::vector<RewardEntry> entries;
    for (const RewardConfigEntry& reward : rewards) {
        entries.push_back({map.GetRewardType(reward.Type), Services::RewardsBuffer::RewardOrigin::Common, reward.Amount});
    }
    return entries;
}

Engine::Vector2 GetSameSize(const Engine::Area& item, const Engine::Area& target) {
    const Engine::Matrix3x2 intoParent = item.Owner().Parent()->WorldMatrix().Inverse() * target.Owner().WorldMatrix();
    return intoParent.Direction(target.LocalRect().Size());
}

}
