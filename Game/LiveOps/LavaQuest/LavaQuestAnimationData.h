#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Game::LiveOps::LavaQuest {

enum class LavaQuestAnimationType : int32_t { None, WinStep, WinRun, FailRun, FailRunTimeExpired };

// The state that the board shows first, and the change of the run that it then animates. With the type `None`, nothing
// has changed.
struct LavaQuestAnimationData {
    LavaQuestAnimationType animationType = LavaQuestAnimationType::None;
    // The player and the bots that were left before the change. With the type `None`, all that started the run.
    int32_t preAnimationActiveParticipants = 1;
    int32_t competitorsDelta = 0;  // number of players who drop out
    int32_t visualDropCount = 0;   // number of bot icons that fall; ignored if the time is up, because all fall
    int32_t animationSeed = 0;
    int32_t startIslandIndex = 0;  // the rock on which all players stand before the animation
    int32_t crowdSeed = 0;         // selects their positions on the rock
    int32_t maxSteps = 0;
    std::vector<std::string> preAnimationBotIcons;

    bool IsWon() const {
        return animationType == LavaQuestAnimationType::WinStep || animationType == LavaQuestAnimationType::WinRun;
    }
};

}
