#pragma once

#include <set>

#include "Engine/Composition/ServiceUser.h"
#include "Game/Services/Connections/Analytics/GameplayAnalyticsProvider.h"
#include "Game/Services/Foundation/Time/SimpleStopWatch.h"

namespace Game::Session {

// Measures the time of levels, and collects what their analytics events need.
class LevelObservation : Engine::ServiceUser {
public:
    explicit LevelObservation(Engine::Container& services);

    const Services::Analytics::GameplayAnalyticsProvider& Provider() const { return m_provider; }

    // If several scopes are paused, the level's stopwatch only runs again when all of them are resumed.
    void Pause(const std::string& scope);
    void Resume(const std::string& scope);

private:
    float RewardMultiplier() const;

    Services::Time::SimpleStopWatch m_levelStopWatch;
    Services::Time::SimpleStopWatch m_tutorialStopWatch;
    Services::Analytics::GameplayAnalyticsProvider m_provider;
    std::set<std::string> m_pauses;
};

}
