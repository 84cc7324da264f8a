#pragma once

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/WinStreak.h"

// The stages of the win streak. When a run begins, they are copied from the configuration to the save.
namespace Game::LiveOps::WinStreak {

using Services::Configuration::NamedReward;
using Services::Configuration::WinStreakConfig;
using Services::Saves::StoredWinStreakAward;
using Services::Saves::StoredWinStreakMilestone;
using Services::Saves::WinStreakData;

std::vector<StoredWinStreakMilestone> MakeStages(const WinStreakConfig& config);
std::vector<NamedReward> RewardsOf(const StoredWinStreakMilestone& stage);

int32_t KeysIn(const WinStreakData& data, int32_t stage);
// The stage that the game shows: the first full stage that is not claimed, or else the stage that is being filled. -1
// without stages.
int32_t ShownStage(const WinStreakData& data);
// How full the stage from ShownStage is, from 0 to 1.
float ShownFill(const WinStreakData& data);

}
