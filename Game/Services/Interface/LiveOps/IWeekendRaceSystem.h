#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Engine/Events/Signal.h"
#include "Engine/Frame/Clock.h"
#include "Engine/Tasks/Task.h"

namespace Game::Services::LiveOps {

struct WeekendRaceInfo {
    std::string raceId;
    std::string calendarRunId;   // by the day on which it began
    int32_t playerProgress = 0;  // levels won in it
    int32_t playerPlace = 0;     // 1 is the first
    int32_t levelsGoal = 0;
};

// Players race against each other from Friday to Sunday, a step for every won level.
class IWeekendRaceSystem {
public:
    virtual ~IWeekendRaceSystem() = default;

    Engine::Signal<> RaceStarted;
    Engine::Signal<> RaceFinished;
    Engine::Signal<> RaceRewardGranted;

    virtual bool IsInitialized() const { return false; }
    virtual bool IsJoined() const { return false; }
    virtual bool IsRaceFinished() const { return false; }
    virtual int32_t RaceNumber() const { return 1; }
    virtual std::optional<Engine::UtcTime> CurrentTime() const { return {}; }
    virtual Engine::UtcTime EndDate() const { return {}; }
    virtual std::optional<Services::LiveOps::WeekendRaceInfo> WeekendRaceInfo() const { return {}; }

    // There is something to see on the main screen.
    virtual bool ShouldExitToMain() const = 0;
    // Shows it, and ends when the player is done with it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
