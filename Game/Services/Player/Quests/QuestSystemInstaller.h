#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Quests {

// For the first feature that has quests. It registers each as a QuestBase, and what gives their rewards as an
// IQuestRewardApplier, and calls `QuestSystem::Initialize` once the save is loaded.
void InstallQuestSystem(Engine::Container& container);

}
