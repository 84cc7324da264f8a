#pragma once

#include <optional>
#include <string>
#include <vector>

#include "Engine/Records/Record.h"
#include "Engine/Records/StoredTime.h"

namespace Game::Services::Saves {

// One rival, whose whole race was planned when it began.
struct WeekendRaceParticipantData {
    Engine::StoredTime startDateTicks;  // When the rival started, that is when the player joined
    Engine::StoredTime finishDateTicks;  // The planned time at which the rival wins its last level
    // Minutes beyond minStageDuration that the rival spends on each level, in level order
    std::optional<std::vector<float>> intervals;
    int32_t finishPosition = 0;  // The place at which the rival reached the target
    int32_t currentProgress = 0;  // Levels the rival has won
    int32_t lastSeenProgress = 0;  // The rival's progress as last shown in the race table
    std::optional<std::string> name;  // The name shown for the rival
    float minStageDuration = 0;  // Least minutes the rival spends on any level
    Engine::StoredTime resultSetDateTicks;  // When currentProgress last changed

    RECORD(WeekendRaceParticipantData);
};

// The race that the player has joined.
struct WeekendActiveRaceData {
    int32_t playerStartLevel = 0;  // The player's current level when joining
    int32_t playerFinishPlace = 0;  // The place at which the player reached the target
    int32_t playerLastSeenProgress = 0;  // The player's progress as last shown in the race table
    int32_t targetLevelsCount = 0;  // Levels to win to finish the race (the stage's levels goal when joining)
    bool isFinished = false;  // The race is over
    // The simulated rivals, in the order they were created
    std::optional<std::vector<WeekendRaceParticipantData>> participantDatas;
    Engine::StoredTime progressSetDate;  // When the player last won a level in this race
    int32_t playerFinishLevel = 0;  // The player's current level when the race was completed

    RECORD(WeekendActiveRaceData);
};

// The weekend race. The id is carried over from older saves.
struct WeekendRaceEventData {
    std::optional<std::string> id;  // Event id carried over when a save of an earlier version is migrated
    Engine::StoredTime startDateTicks;  // Start of the current event's window
    Engine::StoredTime endDateTicks;  // End of the current event's window
    std::optional<WeekendActiveRaceData> activeRaceData;  // The race the player has joined
    // Race stage, counted from 1, whose levels goal, awards and rival settings apply to the next race
    int32_t currentStage = 1;
    bool isForced = false;  // The event was started by the QA tools
    bool isTutorialShown = false;  // The race tutorial has been shown
    // The current event's welcome popup, which offers to join a race, has been shown and closed
    bool isWelcomePopupShown = false;
    int32_t lastRacePosition = 0;  // The player's place in the last race whose result was claimed
    int32_t raceNumber = 1;  // Number of the race within the current event
    bool isFinished = false;  // The current event has finished
    bool isStarted = false;  // An event has started and not yet finished
    int32_t utcDelta = 0;  // Whole hours from synced UTC to the device's local time, taken when the event started

    RECORD(WeekendRaceEventData);
};

}
