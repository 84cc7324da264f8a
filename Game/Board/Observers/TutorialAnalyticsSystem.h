#pragma once

#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/TutorialWorld.h"
#include "Game/Services/Connections/Analytics/GameplayAnalyticsProvider.h"

namespace Game::Board {

class TutorialAnalyticsSystem : public Core::CoreSystem {
public:
    TutorialAnalyticsSystem(const Core::TutorialWorld& tutorialWorld,
                            const Services::Analytics::GameplayAnalyticsProvider& analytics)
        : m_tutorial(tutorialWorld), m_analytics(analytics) {}

    void Initialize() override {}
    void ProcessQueue() override {
        for (const auto& [event, payload] : m_tutorial.tutorialStepSwapEventQueue) {
            m_analytics.tutorialAnalytics.SendTutorialStepEvent(
                {.step = payload.tutorialStepID.index + 1,
                 .seconds = static_cast<int32_t>(m_analytics.tutorialStopWatch.ElapsedTime())});
            m_analytics.tutorialStopWatch.Reset();
        }
    }

private:
    const Core::TutorialWorld& m_tutorial;
    const Services::Analytics::GameplayAnalyticsProvider& m_analytics;
};

}
