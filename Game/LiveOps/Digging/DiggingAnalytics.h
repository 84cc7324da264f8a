#pragma once

#include "Game/LiveOps/Events/LiveOpsPhase.h"

namespace Game::LiveOps::Digging {

using Services::Analytics::AnalyticsSender;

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
// Types of popups.
inline constexpr const char* Tutorial = "tutorial";
inline constexpr const char* Offer = "offer";
inline constexpr const char* Info = "info";
// Actions in popups.
inline constexpr const char* IapClick = "iap_click";
inline constexpr const char* Close = "close";
// Reasons why a window was opened.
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
    static std::string BuildItemContentId(const std::string& eventId, int32_t stage, int32_t phase);
};

}
