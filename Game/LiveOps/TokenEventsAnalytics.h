#pragma once

#include "Game/Services/Analytics/AnalyticsSender.h"

// What events tell in which the player gathers something and goes on step by step.
namespace Game::LiveOps {

using Services::Analytics::AnalyticsSender;

// Where the player is in an event. Stages and phases count from 1, and the time that is left is in seconds.
struct LiveOpsPhase {
    std::string liveOpsId;  // of this run of it
    int32_t stageNum = 1;
    std::string stageId;
    int32_t phaseNum = 1;
    int32_t timeLeft = 0;
};

// ---- Digging

namespace DiggingAnalyticsKeys {
inline constexpr const char* ScreenDigging = "digging";
inline constexpr const char* ScreenDiggingEvent = "digging_event";
inline constexpr const char* ScreenDiggingOffer = "digging_offer";
inline constexpr const char* PlacementDigging = "digging";
inline constexpr const char* LiveOpsType = "digging";
inline constexpr const char* TutorialType = "digging";
inline constexpr const char* TokenType = "digging_spade";
inline constexpr const char* FinishReason = "finish";
inline constexpr int32_t DefaultPhaseNum = 1;
// Kinds of its popup.
inline constexpr const char* Tutorial = "tutorial";
inline constexpr const char* Offer = "offer";
inline constexpr const char* Info = "info";
inline constexpr const char* IapClick = "iap_click";
inline constexpr const char* Close = "close";
inline constexpr const char* MainMenuWidget = "widget";
inline constexpr const char* MainStart = "main";
inline constexpr const char* AfterWin = "win";
inline constexpr const char* OfferAuto = "auto";
}

class DiggingAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    void SendPopupShow(const std::string& eventId, const std::string& popupType);
    void SendPopupClick(const std::string& eventId, const std::string& popupType, const std::string& action);
    void SendOfferOnboardingShow(const std::string& eventId, const std::string& contentId, int32_t offerIteration);
    void SendOfferClick(const std::string& eventId, const std::string& action, const std::string& contentId,
                        int32_t offerIteration);
    void SendTutorialStep(int32_t step, int32_t seconds);
    void SendScreenShow(const std::string& eventId, int32_t stage, int32_t phase);
    void SendPhaseStart(const LiveOpsPhase& phase);
    void SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent);
    void SendTokenCollected(const LiveOpsPhase& phase, const std::string& tokenSource);
    void SendTokenSpent(const LiveOpsPhase& phase);
    // By which the rewards of a stage are known.
    static std::string BuildItemContentId(const std::string& eventId, int32_t stage, int32_t phase);
};

// ---- The puzzle event

namespace PuzzleEventAnalyticsKeys {
inline constexpr const char* CalendarRunLiveOpsId = "puzzle_rush_weekly";
inline constexpr const char* LiveOpsType = "puzzle_rush";
inline constexpr const char* TokenType = "puzzle_tokens";
inline constexpr const char* ItemCollectedSource = "puzzle_rush_event";
inline constexpr const char* TokensMultiplierType = "none";
inline constexpr int32_t TokensMultiplierValue = 0;
inline constexpr const char* Widget = "widget";
inline constexpr const char* ArtworkPopup = "puzzle_rush_artwork";
inline constexpr const char* GalleryPopup = "puzzle_rush_gallery";
}

struct PuzzleEventLiveOpsData {
    std::string liveOpsId;
    std::string liveOpsType = PuzzleEventAnalyticsKeys::LiveOpsType;
    int32_t stageNum = 1;
    int32_t phaseNum = 1;
};

class PuzzleEventAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    void SendPopupShowEvent(const std::string& screenName, const std::string& placement);
    // `levelOrderDelta`: to which level they belong, counted from the last one won.
    void SendTokensCollectedEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event,
                                  int32_t levelOrderDelta);
    void SendTokenSpentEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event);
    void SendItemCollectedEvent(const std::string& itemName, const std::string& source, int32_t amount, int32_t diff,
                                const std::string& contentId);
    void SendPhaseStartEvent(const PuzzleEventLiveOpsData& event, int32_t secondsLeft);
    void SendPhaseFinishEvent(const PuzzleEventLiveOpsData& event, int32_t secondsLeft, int32_t phaseSeconds);
};

// ---- The endless treasure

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

    // "endless_treasure_20250301"
    static std::string BuildEventId(Engine::UtcTime periodStart);

    void SendScreenShow(const std::string& eventId, const std::string& screenType, bool resourceEnabled);
    void SendScreenAction(const std::string& eventId, const std::string& screenType, bool resourceEnabled,
                          const std::string& action);
    void SendPhaseStart(const LiveOpsPhase& phase);
    void SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent, const std::string& reason);
    void SendTokenCollected(const LiveOpsPhase& phase, int32_t tokensAmount, int32_t tokensDiff);
};

// ---- Cascade events

namespace CascadeEventAnalyticKeys {
inline constexpr const char* MainScreenPlacement = "main";
inline constexpr const char* GoldRushScreenPlacement = "gold_rush";
inline constexpr const char* CategoriesScreenPlacement = "category_challenge";
inline constexpr const char* CascadeTokenParameterName = "crowns";
}

struct CascadeTokenCollectedAnalyticsPayload {
    std::string liveOpsId;
    std::string liveOpsType;
    std::string tokenType;
    int32_t stageNumber = 1;
    int32_t finalCollectedTokensOnLevel = 0;
    std::string currentMultiplierType;
    int32_t currentMultiplierValue = 0;
};

struct CascadeTokenSpentAnalyticsPayload {
    std::string liveOpsId;
    std::string liveOpsType;
    std::string tokenType;
    int32_t stageNumber = 1;
    int32_t tokensAmount = 0;
    int32_t tokensDiff = 0;
};

class CascadeEventAnalytics : AnalyticsSender {
public:
    using AnalyticsSender::AnalyticsSender;

    void SendPopupShowEvent(const std::string& placement, const std::string& screenName);
    void SendTokenCollectedAnalytics(const CascadeTokenCollectedAnalyticsPayload& tokens);
    void SendTokenSpentAnalytics(const CascadeTokenSpentAnalyticsPayload& tokens);
};

}
