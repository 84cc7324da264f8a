#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Parameters of popup events. Members that are left at -1 or empty are not sent.
struct PopupShow {
    std::string placement;
    std::string screenName;
    // JSON for the parameter "context". It is only sent if an IScreenAnalyticsContributor adds it for this popup.
    std::string context;
    int32_t rewardedAmount = -1;
    int32_t cardsLeftAmount = -1;
    std::string contentId;
    int32_t offerIteration = -1;
};

struct PopupAction {
    std::string placement;
    std::string screenName;
    std::string action;
    std::optional<std::string> actionType;  // for example how the player pays: "coins", "rewarded" or "iap"
    int32_t rewardedAmount = -1;
    int32_t cardsLeftAmount = -1;
    std::string context;  // see PopupShow::context
    std::string contentId;
    int32_t offerIteration = -1;
    std::string paymentProcessor;
};

class IGameplayScreenAnalytics {
public:
    virtual ~IGameplayScreenAnalytics() = default;
    virtual void SendPopupShowEvent(const PopupShow& popup) = 0;
};

// Reports which screens and popups the player sees, and which buttons are pressed there:
//
//     m_analytics.SendPopupShowEvent(
//         {.placement = AnalyticsPlacements::Gameplay, .screenName = ScreenAnalyticsKeys::AdBreak});
class GameplayScreenAnalytics : public IGameplayScreenAnalytics, AnalyticsBase<GameplayScreenAnalyticsEventContext> {
public:
    using AnalyticsBase::AnalyticsBase;

    void SendPopupShowEvent(const PopupShow& popup) override;
    void SendPopupActionEvent(const PopupAction& action);

    // If no `context` is given, the event contains the languages that the player can choose.
    void SendScreenShowEvent(const std::string& placement, const std::string& screenName);
    void SendScreenShowEvent(const std::string& placement, const std::string& screenName, const std::string& context);
    void SendScreenActionEvent(const std::string& placement, const std::string& screenName, const std::string& action,
                               const std::optional<std::string>& context = {});
    // Sends the parameters in `more` instead of a context.
    void SendScreenActionEvent(const std::string& placement, const std::string& screenName, const std::string& action,
                               const Velmora::Analytics::EventValues& more);
};

}
