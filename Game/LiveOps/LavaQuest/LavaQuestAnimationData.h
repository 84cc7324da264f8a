#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Game::LiveOps::LavaQuest {

enum class LavaQuestAnimationType : int32_t { None, WinStep, WinRun, FailRun, FailRunTimeExpired };

// What has happened to the run and was not seen yet. The board plays it once.
struct LavaQuestAnimationData {
    LavaQuestAnimationType animationType = LavaQuestAnimationType::None;
    int32_t preAnimationActiveParticipants = 1;  // the player is one of them
    int32_t competitorsDelta = 0;                // so many disappear
    int32_t visualDropCount = 0;                 // so many are seen to fall
    int32_t animationSeed = 0;
    int32_t startIslandIndex = 0;  // where everybody stands before it
    int32_t crowdSeed = 0;         // and how
    int32_t maxSteps = 0;
    std::vector<std::string> preAnimationBotIcons;

    bool IsWon() const {
        return animationType == LavaQuestAnimationType::WinStep || animationType == LavaQuestAnimationType::WinRun;
    }
};

}
