#pragma once

#include <functional>
#include <span>

#include "Game/Services/Foundation/Saves/Records/LavaQuest.h"
#include "Modules/Logging/ILogger.h"

// The rivals (bots) of a run. One seed determines how many are left after each step, and their faces. Analytics events
// contain the seed, so that testers can repeat a run.
namespace Game::LiveOps::LavaQuest {

using Services::Saves::LavaQuestBotsDataAtStep;
using Services::Saves::LavaQuestBotsSettingsSaveData;
using Services::Saves::LavaQuestEventDomainSaveData;
using Services::Saves::LavaQuestStageSettingsSaveData;

// Returns the number of bots before the first step and after each step. `stage` is the number of runs that the player
// has won. It selects the settings from `event.stageSettings`, which start again after the last stage. If the settings
// contradict each other, logs a warning and lets about the same number of bots drop out at each step.
std::vector<LavaQuestBotsDataAtStep> BuildBotsData(const LavaQuestEventDomainSaveData& event, int32_t stage, int32_t seed,
                                                   Velmora::Logging::IGlobalLogger& logger);

// The fraction of the remaining bots that may drop out at a step, from 0 to 1.
struct StageDropFractionRange {
    float minFraction = 0;
    float maxFraction = 0;
};
// Returns the number of bots that drop out at each step, so that exactly `target` are left. `random` returns a number
// from 0 to its argument, exclusive. `ranges` has no entry for the last step, at which all surplus bots drop out.
// Returns nullopt if there is no solution.
std::optional<std::vector<int32_t>> SimulateDropouts(int32_t count, int32_t target,
                                                     std::span<const StageDropFractionRange> ranges,
                                                     const std::function<int32_t(int32_t)>& random);

// The number of bots that are left after a step. If the step is unknown, after the last one.
int32_t CountBots(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step);
int32_t AnimationSeed(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step);

// The board shows an icon for each bot, up to a limit.
int32_t CountIcons(const LavaQuestBotsSettingsSaveData& settings, int32_t bots);
int32_t CountFallingIcons(const LavaQuestBotsSettingsSaveData& settings, int32_t before, int32_t after);

// Returns the faces that are visible after `passedSteps` steps, as indices below `faceCount`. Remaining icons keep
// their face. While there are more bots than icons, new faces replace the fallen ones.
std::vector<int32_t> ChooseIcons(const LavaQuestBotsSettingsSaveData& settings,
                                 std::span<const LavaQuestBotsDataAtStep> bots, int32_t passedSteps, int32_t faceCount);

}
