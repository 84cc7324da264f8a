#include "Game/Services/Player/Quests/QuestSystemInstaller.h"

#include "Game/Services/Player/Quests/QuestSystem.h"

namespace Game::Services::Quests {

void InstallQuestSystem(Engine::Container& container) {
    container.Single<QuestSystem>([](Engine::Container& c) {
        return std::make_unique<QuestSystem>(c.All<QuestBase>(), c.All<IQuestRewardApplier>(),
                                             c.Get<Saves::UserDataService>());
    });
}

}
