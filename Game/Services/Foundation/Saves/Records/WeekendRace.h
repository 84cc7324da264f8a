#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// One rival, whose whole race was planned when it began: each level takes `minStageDuration` and its interval, in minutes.
struct WeekendRaceParticipantData {
    Engine::StoredTime startDateTicks;
    Engine::StoredTime finishDateTicks;
    std::optional<std::vector<float>> intervals;
    int32_t finishPosition = 0;    // 0 until the rival has finished
    int32_t currentProgress = 0;   // levels won
    int32_t lastSeenProgress = 0;  // as the player last saw it in the table
    std::optional<std::string> name;
    float minStageDuration = 0;
    Engine::StoredTime resultSetDateTicks;  // when the rival last won a level: of two with as many, the earlier is ahead

    void SetProgress(int32_t levels, Engine::StoredTime now) {
        currentProgress = levels;
        resultSetDateTicks = now;
    }

    RECORD(WeekendRaceParticipantData);
};

// The race that the player has joined.
struct WeekendActiveRaceData {
    int32_t playerStartLevel = 0;
    int32_t playerFinishPlace = 0;  // 0 until the player has finished
    int32_t playerLastSeenProgress = 0;
    int32_t targetLevelsCount = 0;
    bool isFinished = false;
    std::optional<std::vector<WeekendRaceParticipantData>> participantDatas;
    Engine::StoredTime progressSetDate;  // when the player last won a level
    int32_t playerFinishLevel = 0;       // 0 while the race runs

    RECORD(WeekendActiveRaceData);
};

// The weekend race: one race after the other, and a harder stage after each that the player has won.
struct WeekendRaceEventData {
    std::optional<std::string> id;  // left over from older versions
    Engine::StoredTime startDateTicks;
    Engine::StoredTime endDateTicks;
    std::optional<WeekendActiveRaceData> activeRaceData;
    int32_t currentStage = 1;
    bool isForced = false;  // started by a tester, out of its time
    bool isTutorialShown = false;
    bool isWelcomePopupShown = false;  // in this event
    int32_t lastRacePosition = 0;
    int32_t raceNumber = 1;  // in this event
    bool isFinished = false;
    bool isStarted = false;
    int32_t utcDelta = 0;  // whole hours from UTC of the player's clock when the event began, which hold until it ends

    RECORD(WeekendRaceEventData);
};

}
