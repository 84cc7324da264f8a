#pragma once

#include <vector>

#include "Game/Board/GameplaySignals.h"
#include "Game/Board/World/ViewWorld.h"
#include "Game/Core/Context/LogicDataContext.h"
#include "Game/Core/Systems/CoreSystem.h"
#include "Game/Core/Worlds/LogicWorld.h"
#include "Game/Services/Connections/Analytics/GameplayAnalyticsProvider.h"

namespace Game::Board {

// Counts the player's actions in a level, and sends analytics events when the level begins and ends.
class AnalyticsObservableSystem : public Core::CoreSystem {
public:
    AnalyticsObservableSystem(const Core::LogicWorld& logicWorld, const ViewWorld& viewWorld,
                              const Core::LogicDataContext& context,
                              const Services::Configuration::DynamicDifficultyConfig& dynamicDifficulty,
                              GameplaySignals& signals, const Services::Analytics::GameplayAnalyticsProvider& analytics)
        : m_world(logicWorld), m_viewWorld(viewWorld), m_context(context), m_dynamicDifficulty(dynamicDifficulty),
          m_signals(signals), m_analytics(analytics) {}

    void Initialize() override;
    void ProcessQueue() override;
    void Destroy() override { m_subscriptions.clear(); }

private:
    using LevelProgressData = Services::Levels::Progress::LevelProgressData;

    void TrackRefusedOrder(const AnalyticsEventData& refusal);
    void CountCardEvent(Core::CardEvent event, const Core::CardEventData& payload);
    void CountStreak(const Core::CardEventData& payload);
    void CountUndo(const Core::CardEventData& payload);
    void Count(int32_t LevelProgressData::* counter, int amount = 1) { m_analytics.counters.Count(counter, amount); }

    void BeginLevel();
    void SendStartLevelEvent();
    void SendContinueLevelEvent();
    void SendExitLevelEvent();
    void SendFinishLevelEvent(Services::Analytics::LevelResult result);

    Services::Analytics::LevelAnalyticsPayload DescribeLevel() const;
    Services::Analytics::ContinueLevelAnalyticsPayload DescribeProgress() const;
    int CountOrderedCategories() const;
    const Core::Levels::LevelDto& Level() const { return *m_context.levelData; }

    const Core::LogicWorld& m_world;
    const ViewWorld& m_viewWorld;
    const Core::LogicDataContext& m_context;
    const Services::Configuration::DynamicDifficultyConfig& m_dynamicDifficulty;
    GameplaySignals& m_signals;
    const Services::Analytics::GameplayAnalyticsProvider& m_analytics;
    Services::Configuration::PlayerStatusType m_playerStatus = Services::Configuration::PlayerStatusType::NonPayer;
    std::vector<Engine::Subscription> m_subscriptions;
};

}
