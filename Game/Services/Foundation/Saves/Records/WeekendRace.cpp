#include "Game/Services/Foundation/Saves/Records/WeekendRace.h"

namespace Game::Services::Saves {

RECORD_MEMBERS(WeekendRaceParticipantData, "Game.Common.User.Models.Current.WeekendRaceParticipantData", startDateTicks,
               finishDateTicks, intervals, finishPosition, currentProgress, lastSeenProgress, name, minStageDuration,
               resultSetDateTicks)
RECORD_MEMBERS(WeekendActiveRaceData, "Game.Common.User.Models.Current.WeekendActiveRaceData", playerStartLevel,
               playerFinishPlace, playerLastSeenProgress, targetLevelsCount, isFinished, participantDatas, progressSetDate,
               playerFinishLevel)
RECORD_MEMBERS(WeekendRaceEventData, "Game.Common.User.Models.Current.WeekendRaceEventData", id, startDateTicks,
               endDateTicks, activeRaceData, currentStage, isForced, isTutorialShown, isWelcomePopupShown, lastRacePosition,
               raceNumber, isFinished, isStarted, utcDelta)

}
