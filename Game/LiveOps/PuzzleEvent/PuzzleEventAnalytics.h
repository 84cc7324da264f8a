#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::LiveOps::PuzzleEvent {

using Services::Analytics::AnalyticsSender;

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
    // The analytics event contains the number of the last won level, or of the next level if `levelOrderDelta` is 1.
    void SendTokensCollectedEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event,
                                  int32_t levelOrderDelta);
    void SendTokenSpentEvent(int32_t diff, int32_t tokensAmount, const PuzzleEventLiveOpsData& event);
    void SendItemCollectedEvent(const std::string& itemName, const std::string& source, int32_t amount, int32_t diff,
                                const std::string& contentId);
    void SendPhaseStartEvent(const PuzzleEventLiveOpsData& event, int32_t secondsLeft);
    void SendPhaseFinishEvent(const PuzzleEventLiveOpsData& event, int32_t secondsLeft, int32_t phaseSeconds);
};

}
