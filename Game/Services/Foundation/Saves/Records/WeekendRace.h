#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// One rival. The whole race of the rival is planned when it starts: each level takes `minStageDuration` plus its entry in
// `intervals`, in minutes.
struct WeekendRaceParticipantData {
    Engine::StoredTime startDateTicks;
    Engine::StoredTime finishDateTicks;
    std::optional<std::vector<float>> intervals;
    int32_t finishPosition = 0;    // 0 until the rival has finished
    int32_t currentProgress = 0;   // number of won levels
    int32_t lastSeenProgress = 0;  // progress that the player last saw in the table
    std::optional<std::string> name;
    float minStageDuration = 0;
    // When the rival last won a level. With equal progress, the rival with the earlier time is ahead.
    Engine::StoredTime resultSetDateTicks;

    void SetProgress(int32_t levels, Engine::StoredTime now) {
        currentProgress = levels;
        resultSetDateTicks = now;
    }

    RECORD(WeekendRaceParticipantData);
};

struct WeekendActiveRaceData {
    int32_t playerStartLevel = 0;
    int32_t playerFinishPlace = 0;  // 0 until the player has finished
    int32_t playerLastSeenProgress = 0;
    int32_t targetLevelsCount = 0;
    bool isFinished = false;
    std::optional<std::vector<WeekendRaceParticipantData>> participantDatas;
    Engine::StoredTime progressSetDate;  // when the player last won a level
    int32_t playerFinishLevel = 0;       // the player's level when the race ended; 0 while it is running

    RECORD(WeekendActiveRaceData);
};

// Several races can follow each other. After each win, the next race is harder.
struct WeekendRaceEventData {
    std::optional<std::string> id;  // only used by older versions
    Engine::StoredTime startDateTicks;
    Engine::StoredTime endDateTicks;
    std::optional<WeekendActiveRaceData> activeRaceData;
    int32_t currentStage = 1;  // difficulty of the current or next race; 1 again after a race that was not won
    bool isForced = false;     // started by a tester outside of the schedule
    bool isTutorialShown = false;
    bool isWelcomePopupShown = false;  // in this event
    int32_t lastRacePosition = 0;
    int32_t raceNumber = 1;  // in this event
    bool isFinished = false;
    bool isStarted = false;
    // Offset of the player's clock from UTC at the start of the event, in whole hours. Used until its end.
    int32_t utcDelta = 0;

    RECORD(WeekendRaceEventData);
};

}
