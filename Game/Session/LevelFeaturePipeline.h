#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::Session {

// Adds to a level what features bring into it before it is played: ordered categories, lockers with their keys, golden cards.
// A level that is dealt at random has its lockers put on each deal that is tried, and golden cards on the one that is chosen.
class LevelFeaturePipeline : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // All of it, on a level as its file lays it out.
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
