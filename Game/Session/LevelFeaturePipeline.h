#pragma once

#include "Engine/Composition/ServiceUser.h"
#include "Game/Core/Levels/LevelDto.h"

namespace Game::Session {

// Adds optional features to a level before it is played: lockers with keys, and golden cards. If the level is dealt at
// random, lockers are added to each deal that is tried, and golden cards only to the final one.
class LevelFeaturePipeline : Engine::ServiceUser {
public:
    using ServiceUser::ServiceUser;

    // Adds all features to a level that is not dealt at random. Usually the cards lie as in the level's file. If the
    // level has lockers, or if PaywallService gives the player a hard deal, the cards are dealt with a fixed seed from
    // the file.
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
