#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"

namespace Game::LiveOps::LavaQuest {

enum class LavaQuestAnimationType : int32_t { None, WinStep, WinRun, FailRun, FailRunTimeExpired };
ENUM_NAMES(LavaQuestAnimationType, None, WinStep, WinRun, FailRun, FailRunTimeExpired)

// Tells the board how the run looked before its last change, and how to animate this change.
struct LavaQuestAnimationData {
    LavaQuestAnimationType animationType = LavaQuestAnimationType::None;
    // The number of participants before the change, including the player. With the type `None`, their number at the
    // start of the run.
    int32_t preAnimationActiveParticipants = 1;
    int32_t competitorsDelta = 0;  // number of players who drop out
    int32_t visualDropCount = 0;   // number of bot icons that fall; ignored if the time is up, because then all fall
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
