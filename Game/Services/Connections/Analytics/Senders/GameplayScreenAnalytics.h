#pragma once

#include "Game/Services/Connections/Analytics/AnalyticsSender.h"

namespace Game::Services::Analytics::inline Senders {

// Numbers below 0 and empty texts are not told.
struct PopupShow {
    std::string placement;
    std::string screenName;
    std::string context;  // JSON, for the contributor of this screen
    int32_t rewardedAmount = -1;
    int32_t cardsLeftAmount = -1;
    std::string contentId;
    int32_t offerIteration = -1;
};

struct PopupAction {
    std::string placement;
    std::string screenName;
    std::string action;
    std::optional<std::string> actionType;  // what the player gives for it: "coins", "rewarded", "iap"
    int32_t rewardedAmount = -1;
    int32_t cardsLeftAmount = -1;
    std::string context;  // as above
    std::string contentId;
    int32_t offerIteration = -1;
    std::string paymentProcessor;
};

// What those tell who only show something.
class IGameplayScreenAnalytics {
public:
    virtual ~IGameplayScreenAnalytics() = default;
    virtual void SendPopupShowEvent(const PopupShow& popup) = 0;
};

// Tells which windows the player sees, and what is pressed there:
//
//     m_analytics.SendPopupShowEvent({.placement = AnalyticsPlacements::Gameplay, .screenName = ScreenAnalyticsKeys::AdBreak});
class GameplayScreenAnalytics : public IGameplayScreenAnalytics, AnalyticsBase<GameplayScreenAnalyticsEventContext> {
public:
    using AnalyticsBase::AnalyticsBase;

    // Of popups.
    void SendPopupShowEvent(const PopupShow& popup) override;
    void SendPopupActionEvent(const PopupAction& action);

    // Of whole screens. Without a context they tell the languages that the player may choose.
    void SendScreenShowEvent(const std::string& placement, const std::string& screenName);
    void SendScreenShowEvent(const std::string& placement, const std::string& screenName, const std::string& context);
    void SendScreenActionEvent(const std::string& placement, const std::string& screenName, const std::string& action,
                               const std::optional<std::string>& context = {});
    void SendScreenActionEvent(const std::string& placement, const std::string& screenName, const std::string& action,
                               const Velmora::Analytics::EventValues& more);
};

}
