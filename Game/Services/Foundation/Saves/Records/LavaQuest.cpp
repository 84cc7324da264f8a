/*
 * Lists the members of the records that keep the state of a lava quest run together with a copy of
 * its event configuration. LavaQuestsProfile is the outermost record and holds one
 * LavaQuestProfile, which contains the rivals per step and, if present, the cached event. That
 * event in turn holds the rewards, the schedule and the settings for rivals and stages.
 */
#include "Game/Services/Foundation/Saves/Records/LavaQuest.h"

namespace Game::Services::Saves {

// Each record comes after the records it contains, as in the header. Several links of the chain
// are optional: the cached event, its schedule and bot settings, the start of a schedule and the
// final range of a stage. Code that follows the chain must check each of them, since an absent
// part is not the same as one filled with zeros.
RECORD_MEMBERS(LavaQuestBotsDataAtStep, "Game.Common.User.Models.Current.LavaQuestBotsDataAtStep", step, totalAmount,
               iconSeed, animationSeed)
RECORD_MEMBERS(LavaQuestRewardSaveData, "Game.Common.User.Models.Current.LavaQuestRewardSaveData", type, amount)
RECORD_MEMBERS(LavaQuestScheduleStartSaveData, "Game.Common.User.Models.Current.LavaQuestScheduleStartSaveData", weekday,
               time)
RECORD_MEMBERS(LavaQuestScheduleSaveData, "Game.Common.User.Models.Current.LavaQuestScheduleSaveData", type, startConfig,
               duration)
RECORD_MEMBERS(LavaQuestBotsDropVisualMapSaveData, "Game.Common.User.Models.Current.LavaQuestBotsDropVisualMapSaveData",
               minDropsAmount, maxDropsAmount, iconDropsAmount)
RECORD_MEMBERS(LavaQuestBotsSettingsSaveData, "Game.Common.User.Models.Current.LavaQuestBotsSettingsSaveData",
               totalBotsAmount, botIconsAmount, botsDropVisualMap)
RECORD_MEMBERS(LavaQuestBotsAtFinalSaveData, "Game.Common.User.Models.Current.LavaQuestBotsAtFinalSaveData", minAmount,
               maxAmount)
RECORD_MEMBERS(LavaQuestBotsDropRangeSaveData, "Game.Common.User.Models.Current.LavaQuestBotsDropRangeSaveData",
               minPercentage, maxPercentage)
RECORD_MEMBERS(LavaQuestStageSettingsSaveData, "Game.Common.User.Models.Current.LavaQuestStageSettingsSaveData", botsAtFinal,
               botsDrop)
RECORD_MEMBERS(LavaQuestEventDomainSaveData, "Game.Common.User.Models.Current.LavaQuestEventDomainSaveData", id, maxSteps,
               rewards, schedule, delayBetweenLosses, botsSettings, stageSettings, eventStartTimeUtcSeconds)
RECORD_MEMBERS(LavaQuestProfile, "Game.Common.User.Models.Current.LavaQuestProfile", currentEventId, runCooldownFinishTime,
               stage, isRunActive, passedSteps, lastAnnouncementShowTime, seed, stepGameTimeSeconds, botsDataAtStep,
               cachedEventDomain)
RECORD_MEMBERS(LavaQuestsProfile, "Game.Common.User.Models.Current.LavaQuestsProfile", isTutorialPassed, profile)

}
