#pragma once

#include "Game/Services/Analytics/GameplayAnalyticsProvider.h"

namespace Game::Services::Analytics {

// For programs that tell nobody of the levels.
class NoLevelAnalytics : public ILevelAnalytics, public IGameplayScreenAnalytics, public ITutorialAnalytics {
public:
    LevelAnalyticsPlacement CurrentPlacement() const override { return LevelAnalyticsPlacement::Main; }
    void SendStartLevelEvent(const StartLevelAnalyticsPayload&) override {}
    void SendContinueLevelEvent(const ContinueLevelAnalyticsPayload&) override {}
    void SendFinishExitEvent(const ContinueLevelAnalyticsPayload&) override {}
    void SendFinishLevelEvent(const FinishLevelAnalyticsPayload&) override {}
    void SendPopupShowEvent(const PopupShow&) override {}
    void SendInstallTutorialStepEvent(int, int) override {}
};

}
