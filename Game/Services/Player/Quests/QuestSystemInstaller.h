#pragma once

#include "Engine/Composition/Container.h"

namespace Game::Services::Quests {

// Call this when installing the first feature that has quests. The feature registers its quests as QuestBase, and the
// code that gives their rewards as IQuestRewardApplier. After the save has been loaded, the feature calls
// `QuestSystem::Initialize`.
void InstallQuestSystem(Engine::Container& container);

}
