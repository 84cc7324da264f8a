#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Where the player started the level.
enum class LevelAnalyticsPlacement : int32_t { Main, Win, Restart, WinStreak, PaidRestoreStock, Cascade };

enum class LevelResult : int32_t { Win, Fail };

struct LevelAnalyticsPayload {
    int32_t levelId = 0;
    int32_t movesAmount = 0;
    int32_t categoriesCount = 0;
    bool paidRestoreEnabled = false;
    std::string difficulty;
    int32_t goldCardsAmount = 0;
    float levelRewardMultiplier = 1;
    bool isDynamicDifficultyApplied = false;
    int32_t dynamicDifficultyPenalty = 0;
    float dynamicWinrate = 0;
    int32_t orderedCategoryAmount = -1;  // below 0: not sent
};

struct StartLevelAnalyticsPayload : LevelAnalyticsPayload {
    std::string levelHash;
    int32_t activeCards = 0;
    std::string payerStatus;
    int32_t paywallAttempt = -1;
    int32_t lockersAmount = 0;
    int32_t keysAmount = 0;
    bool isLockersApplyFailed = false;
};

struct ContinueLevelAnalyticsPayload : LevelAnalyticsPayload {
    int32_t movesUsed = 0;
    int32_t time = 0;  // seconds
    int32_t restoreStockUsed = 0;
    int32_t puzzleCardsCount = 0;
    int32_t goldCardsCollected = 0;
};

struct FinishLevelAnalyticsPayload : ContinueLevelAnalyticsPayload {
    LevelResult result = LevelResult::Win;
    int32_t activeCards = 0;
    std::string payerStatus;
    int32_t paywallAttempt = -1;
    int32_t movesAddedAmount = 0;
    int32_t visualFeedbackShows = 0;
};

// Before a level starts, random deals are simulated until one is suitable. This is the result.
struct SimulationLevelResultAnalyticsPayload {
    int32_t levelId = 0;
    uint16_t attempts = 0;
    std::string strategyType;
    int32_t seed = 0;
    bool isStableMoves = false;
};

struct SkipLevelAnalyticsPayload {
    int32_t levelId = 0;
    int32_t levelOrder = 0;
    std::string levelHash;
};

class ILevelAnalytics {
public:
    virtual ~ILevelAnalytics() = default;

    virtual LevelAnalyticsPlacement CurrentPlacement() const = 0;
    virtual void SendStartLevelEvent(const StartLevelAnalyticsPayload& level) = 0;
    virtual void SendContinueLevelEvent(const ContinueLevelAnalyticsPayload& level) = 0;
    virtual void SendFinishExitEvent(const ContinueLevelAnalyticsPayload& level) = 0;
    virtual void SendFinishLevelEvent(const FinishLevelAnalyticsPayload& level) = 0;
};

class LevelAnalytics : public ILevelAnalytics, AnalyticsBase<LevelAnalyticsEventContext> {
public:
    using AnalyticsBase::AnalyticsBase;

    // Set this before a level starts. It applies to all events until it is set again.
    void SetCurrentPlacement(LevelAnalyticsPlacement placement) { m_placement = placement; }
    LevelAnalyticsPlacement CurrentPlacement() const override { return m_placement; }

    void SendStartLevelEvent(const StartLevelAnalyticsPayload& level) override;
    void SendContinueLevelEvent(const ContinueLevelAnalyticsPayload& level) override;
    void SendFinishExitEvent(const ContinueLevelAnalyticsPayload& level) override;
    void SendFinishLevelEvent(const FinishLevelAnalyticsPayload& level) override;

    void SendSimulationLevelResultEvent(const SimulationLevelResultAnalyticsPayload& result);
    void SendLevelSkip(const SkipLevelAnalyticsPayload& level);

private:
    EventParams Begin(std::string_view eventName, const LevelAnalyticsPayload& level) const;
    void SendProgress(std::string_view eventName, const ContinueLevelAnalyticsPayload& level);

    LevelAnalyticsPlacement m_placement = LevelAnalyticsPlacement::Main;
};

}
