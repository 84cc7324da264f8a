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
    std::string calendarRunId;   // the same for all races of a weekend
    int32_t playerProgress = 0;  // number of levels won in the race
    int32_t playerPlace = 0;     // 1 is the first place
    int32_t levelsGoal = 0;
};

// A race against bots at the weekend.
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

    // Whether a popup of the race is due on the main screen.
    virtual bool ShouldExitToMain() const = 0;
    // Shows the popup that is due. Ends when the player has closed it.
    virtual Engine::Task<> RunMainMenuFlow() = 0;
};

}
