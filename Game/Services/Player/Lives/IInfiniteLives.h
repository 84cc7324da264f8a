#pragma once

#include <cstdint>
#include <string>

#include "Engine/Events/Signal.h"

namespace Game::Services::Lives {

// Infinite lives: a period during which lost levels cost no life.
class IInfiniteLivesModule {
public:
    virtual ~IInfiniteLivesModule() = default;
    virtual bool HasInfinityLives() const = 0;
    // Starts the period now, or extends the one that is running.
    virtual void AddInfiniteLivesFor(int32_t durationInSeconds) = 0;
};

class IInfiniteLivesTimeLeftProvider {
public:
    virtual ~IInfiniteLivesTimeLeftProvider() = default;
    // Fires every second while lives are infinite, and when the period starts or ends.
    Engine::Signal<> OnTimerChanged;
    virtual float SecondsUntilEnd() const = 0;
};

struct InfiniteLivesAward {
    int32_t durationSeconds = 0;
    std::string source;
    std::string placement;
    std::string contentId;
    std::string levelId;
};

class IInfiniteLivesAwardService {
public:
    virtual ~IInfiniteLivesAwardService() = default;
    virtual void Schedule(const InfiniteLivesAward& award) = 0;
    virtual void AwardImmediate(const InfiniteLivesAward& award) = 0;
    // Starts the scheduled infinite lives. Call this when their animation has reached the lives counter.
    virtual void FlushPending() = 0;
};

}
