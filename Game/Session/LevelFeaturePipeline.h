#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::Session {

// Adds the elements of optional features to a level before it is played: ordered categories, lockers with keys, and
// golden cards. If the level is shuffled, lockers are added to each deal that is tried, and golden cards only to the
// final one.
class LevelFeaturePipeline : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Runs all phases for a level that is laid out as in its file.
    void RunForNewLevel(Core::Levels::LevelDto& level);
    void RunShufflePhase(Core::Levels::LevelDto& level);
    void RunFinalPhase(Core::Levels::LevelDto& level);

private:
    enum class IsShuffled : bool { No, Yes };

    IsShuffled ApplyPaywall(Core::Levels::LevelDto& level);
    void ApplyOrderedCategory(Core::Levels::LevelDto& level);
    void ApplyLockers(Core::Levels::LevelDto& level, IsShuffled isShuffled);
};

}
