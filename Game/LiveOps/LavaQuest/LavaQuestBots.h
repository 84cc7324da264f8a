#pragma once

#include <functional>
#include <span>

#include "Game/Services/Foundation/Saves/Records/LavaQuest.h"
#include "Modules/Logging/ILogger.h"

// The rivals of a run. They are fixed before it begins: one seed says how many are left after each step, and which faces they
// have. So the same run comes again after every restart, and on every device.
namespace Game::LiveOps::LavaQuest {

using Services::Saves::LavaQuestBotsDataAtStep;
using Services::Saves::LavaQuestBotsSettingsSaveData;
using Services::Saves::LavaQuestEventDomainSaveData;
using Services::Saves::LavaQuestStageSettingsSaveData;

// How many are left before the first step and after each one. `stage` counts the runs that were won: each may have settings of
// its own, which take turns. Settings that lead nowhere go to the log, and the rivals drop out evenly.
std::vector<LavaQuestBotsDataAtStep> BuildBotsData(const LavaQuestEventDomainSaveData& event, int32_t stage, int32_t seed,
                                                   Velmora::Logging::IGlobalLogger& logger);

// The share of those who stand at a step that may drop out there, from 0 to 1.
struct StageDropFractionRange {
    float minFraction = 0;
    float maxFraction = 0;
};
// How many drop out at each of the steps, so that exactly `target` are left. `random` gives a number from 0 up to, but without,
// its argument. The last step, which has no range, takes the rest. None if no such way exists.
std::optional<std::vector<int32_t>> SimulateDropouts(int32_t count, int32_t target,
                                                     std::span<const StageDropFractionRange> ranges,
                                                     const std::function<int32_t(int32_t)>& random);

// Those who are left after a step; after the last one if the step is unknown.
int32_t CountBots(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step);
// By which the board arranges them and lets them fall. 0 for an unknown step.
int32_t AnimationSeed(std::span<const LavaQuestBotsDataAtStep> bots, int32_t step);

// Only some of them have a face. This is how many are seen of so many, and how many of these fall when the crowd shrinks.
int32_t CountIcons(const LavaQuestBotsSettingsSaveData& settings, int32_t bots);
int32_t CountFallingIcons(const LavaQuestBotsSettingsSaveData& settings, int32_t before, int32_t after);

// Which of `faceCount` faces are seen after so many steps. Who is still there keeps theirs; those who fell are replaced by others
// as long as the crowd is larger than what is seen of it.
std::vector<int32_t> ChooseIcons(const LavaQuestBotsSettingsSaveData& settings,
                                 std::span<const LavaQuestBotsDataAtStep> bots, int32_t passedSteps, int32_t faceCount);

}
