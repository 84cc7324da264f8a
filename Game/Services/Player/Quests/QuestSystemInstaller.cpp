#include "Game/Services/Player/Quests/QuestSystemInstaller.h"

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Player/Quests/QuestSystem.h"

namespace Game::Services::Quests {

// Registers QuestSystem as a service; no quest is restored or unlocked until Initialize runs.
void InstallQuestSystem(Engine::Container& container) { Register<QuestSystem>(container); }

}
