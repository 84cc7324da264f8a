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
    std::string calendarRunId;   // derived from the start date
    int32_t playerProgress = 0;  // number of levels won in the race
    int32_t playerPlace = 0;     // 1 is the first place
    int32_t levelsGoal = 0;
};

// The weekend race. Each won level is one step. The dates are in the configuration.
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

    // Whether the race has something to show on the main screen.
    virtual bool ShouldExitToMain() const = 0;
    // Shows the popups of the race that are due on the main screen. Ends when the player has closed them.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
