#pragma once

#include "Engine/Interface/Area.h"
#include "Game/OldTown/MetaStore.h"
#include "Game/OldTown/Rules/MetaConfigValidator.h"
#include "Game/Services/Foundation/RewardsBuffer/PendingRewards.h"

// What many ask about the active scene. Each of them copes with a state that is not there yet.
namespace Game::OldTown {

// Null if there is no active scene; `error` says why, unless it is null.
const SceneState* TryGetActiveSceneState(const MetaState* state, std::string* error = nullptr);
const SceneProgress* TryGetActiveSceneProgress(const MetaState* state);
// How many objects of the active scene are bought.
int32_t GetActiveSceneProgress(const MetaState* state);
bool IsActiveSceneCompleted(const MetaState* state);

// Throws std::out_of_range if `map` does not know one of them.
std::vector<Services::RewardsBuffer::RewardEntry> ToRewardsBufferEntries(const std::vector<RewardConfigEntry>& rewards,
                                                                         const RewardsMapProvider& map);

// The size with which `item` is as large on the screen as `target`, wherever both stand.
Engine::Vector2 GetSameSize(const Engine::Area& item, const Engine::Area& target);

}
