#pragma once

#include "Engine/Interface/Area.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Rules/MetaConfigValidator.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

// Helper functions of the old town. `state` may be null.
namespace Game::OldTown {

const SceneState* TryGetActiveSceneState(const MetaState* state, std::string* error = nullptr);
const SceneProgress* TryGetActiveSceneProgress(const MetaState* state);
// The number of purchased objects in the active scene.
int32_t GetActiveSceneProgress(const MetaState* state);
bool IsActiveSceneCompleted(const MetaState* state);

// Throws std::out_of_range if `map` does not know a reward.
std::vector<Services::RewardsBuffer::RewardEntry> ToRewardsBufferEntries(const std::vector<RewardConfigEntry>& rewards,
                                                                         const RewardsMapProvider& map);

// The size that `item` needs to appear as large on the screen as `target`.
Engine::Vector2 GetSameSize(const Engine::Area& item, const Engine::Area& target);

}
