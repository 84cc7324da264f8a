#pragma once

#include <cstdint>
#include <string>

#include "Engine/Events/Signal.h"

namespace Game::Services::Lives {

// The time in which lost levels cost no life.
class IInfiniteLivesModule {
public:
    virtual ~IInfiniteLivesModule() = default;
    virtual bool HasInfinityLives() const = 0;
    // From now on, or from the end of the time that still runs.
    virtual void AddInfiniteLivesFor(int32_t durationInSeconds) = 0;
};

class IInfiniteLivesTimeLeftProvider {
public:
    virtual ~IInfiniteLivesTimeLeftProvider() = default;
    // Every second while it runs, and when it begins or ends.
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

// Gives such times to the player, at once or when they have flown to their counter.
class IInfiniteLivesAwardService {
public:
    virtual ~IInfiniteLivesAwardService() = default;
    virtual void Schedule(const InfiniteLivesAward& award) = 0;
    virtual void AwardImmediate(const InfiniteLivesAward& award) = 0;
    // They have landed.
    virtual void FlushPending() = 0;
};

}
