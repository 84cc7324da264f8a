#pragma once

#include "Game/Services/Foundation/Configuration/Sections/LiveOps.h"
#include "Game/Services/Foundation/Saves/Records/WinStreak.h"

// The chests of the win streak, as the save keeps them: they stay as they were configured when the run began.
namespace Game::LiveOps::WinStreak {

using Services::Configuration::NamedReward;
using Services::Configuration::WinStreakConfig;
using Services::Saves::StoredWinStreakAward;
using Services::Saves::StoredWinStreakMilestone;
using Services::Saves::WinStreakData;

std::vector<StoredWinStreakMilestone> MakeStages(const WinStreakConfig& config);
std::vector<NamedReward> RewardsOf(const StoredWinStreakMilestone& stage);

// How many keys a stage holds.
int32_t KeysIn(const WinStreakData& data, int32_t stage);
// The one that the player sees: a full one waits for its claim, then the next is filled. -1 if there are none.
int32_t ShownStage(const WinStreakData& data);
// How full it is, from 0 to 1.
float ShownFill(const WinStreakData& data);

}
