#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Core/Levels/LevelSaveDto.h"
#include "Game/Services/Foundation/Rewards/IRewardService.h"
#include "Game/Services/Foundation/Saves/UserDataService.h"
#include "Game/Services/Player/Boosters/StarterBoosterService.h"

namespace Game::Session {

// Determines whether a level contains a magnet, a hammer, or both.
class StarterBoosterLevelDataService : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    Core::StarterBoosterLevelRuntimeData BuildNewLevelData() const;
    // For a resumed level: the boosters in its save, including used ones.
    Core::StarterBoosterLevelRuntimeData CreateSavedLevelData(const Core::Levels::LevelDto& level,
                                                              const Core::Levels::LevelSaveDto& save) const;

private:
    bool ResolveStarterBoosterSpendMove(const Core::Levels::LevelSaveDto& save) const;
    std::optional<Core::MagnetSearchSequence> ResolveSavedMagnetSearchSequence(const Core::Levels::LevelSaveDto& save,
                                                                               bool hasMagnetCard) const;
    std::optional<Core::MagnetSearchSequence> CurrentSearchSequence() const;
    int32_t LevelNumber() const { return m_userData.LevelNumber(); }

    Services::Saves::UserDataService& m_userData = Get();
    Services::Boosters::StarterBoosterService& m_boosters = Get();
};

// Removes from the inventory the boosters that the player has chosen for the level. Then clears the choice, so call
// BuildNewLevelData first.
class StarterBoosterConsumer : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;
    void ConsumeSelected();

private:
    bool TryConsumeSelectedStarterBooster(bool isSelected, Core::BoosterType booster, const std::string& source);

    Services::Saves::UserDataService& m_userData = Get();
    Services::Boosters::StarterBoosterService& m_boosters = Get();
    Services::Rewards::IRewardService& m_rewards = Get();
};

}
