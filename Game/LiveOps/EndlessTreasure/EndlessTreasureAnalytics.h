#pragma once

#include "Game/LiveOps/EndlessTreasure/EndlessTreasurePopupState.h"
#include "Game/LiveOps/Events/LiveOpsPhase.h"

namespace Game::LiveOps::EndlessTreasure {

using Services::Analytics::AnalyticsSender;

namespace EndlessTreasureAnalyticsKeys {
inline constexpr const char* EventIdPrefix = "endless_treasure";
inline constexpr const char* ScreenName = "endless_treasure";
inline constexpr const char* LiveOpsType = "endless_treasure";
inline constexpr const char* TokenType = "endless";
inline constexpr const char* TokenSourceStageOpen = "stage_open";
inline constexpr const char* StageIdFree = "free";
inline constexpr const char* StageIdIap = "iap";
inline constexpr const char* StageIdRewardedVideo = "rewarded_video";
inline constexpr const char* ScreenTypeCompact = "type_1";
inline constexpr const char* ScreenTypeExtended = "type_2";
inline constexpr const char* ReasonStageOpen = "stage_open";
inline constexpr const char* ReasonFinalReward = "final_reward";
inline constexpr const char* ScreenActionClose = "close";
inline constexpr const char* ScreenActionFinalReward = "final_reward";
inline constexpr const char* ScreenPlacementMain = "main";
inline constexpr const char* ActionTapRewardPreview = "tap_reward_preview";
}

class EndlessTreasureEventAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    // For example "endless_treasure_20250301".
    static std::string BuildEventId(Engine::UtcTime periodStart);

    static std::string BuildItemContentId(Engine::UtcTime periodStart, int32_t stage, EndlessTreasureStepKind kind,
                                          int32_t phase);
    static const char* ScreenTypeOf(EndlessTreasureScreenType type) {
        return type == EndlessTreasureScreenType::Extended ? EndlessTreasureAnalyticsKeys::ScreenTypeExtended
                                                           : EndlessTreasureAnalyticsKeys::ScreenTypeCompact;
    }
    static const char* StageIdOf(EndlessTreasureStepKind kind);

    void SendScreenShow(const std::string& eventId, const std::string& screenType, bool resourceEnabled);
    void SendScreenAction(const std::string& eventId, const std::string& screenType, bool resourceEnabled,
                          const std::string& action);
    void SendPhaseStart(const LiveOpsPhase& phase);
    void SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent, const std::string& reason);
    void SendTokenCollected(const LiveOpsPhase& phase, int32_t tokensAmount, int32_t tokensDiff);
};

}
