#include "Game/Services/Connections/Analytics/Senders/GameplayScreenAnalytics.h"

namespace Game::Services::Analytics::inline Senders {

using namespace AnalyticsParams;

static GameplayScreenAnalyticsEventContext ContextOf(const std::string& json) {
    if (json.empty()) return {};
    return {json};
}

void GameplayScreenAnalytics::SendPopupShowEvent(const PopupShow& popup) {
    EventParams event(AnalyticsEvents::PopupShow, {{Placement, popup.placement},
                                                   {ScreenName, popup.screenName},
                                                   {LevelType, Properties().GetLevelType()},
                                                   {LevelOrder, Properties().GetLevelOrder()}});
    Properties().AddEconomySnapshot(event);
    event.Add(UiVersion, Properties().GetUiVersion())
        .AddIfKnown(RewardedAmount, popup.rewardedAmount)
        .AddIfKnown(CardsLeftAmount, popup.cardsLeftAmount)
        .AddIfKnown(ContentId, popup.contentId)
        .AddIfKnown(OfferIteration, popup.offerIteration);
    SendEnriched(std::move(event), ContextOf(popup.context));
}

void GameplayScreenAnalytics::SendPopupActionEvent(const PopupAction& action) {
    EventParams event(AnalyticsEvents::PopupClick, {{Placement, action.placement},
                                                    {ScreenName, action.screenName},
                                                    {Action, action.action},
                                                    {LevelType, Properties().GetLevelType()},
                                                    {LevelOrder, Properties().GetLevelOrder()},
                                                    {UiVersion, Properties().GetUiVersion()}});
    event.AddIfKnown(RewardedAmount, action.rewardedAmount).AddIfKnown(CardsLeftAmount, action.cardsLeftAmount);
    if (action.actionType) event.Add(ActionType, *action.actionType);
    event.AddIfKnown(ContentId, action.contentId)
        .AddIfKnown(OfferIteration, action.offerIteration)
        .AddIfKnown(PaymentProcessor, action.paymentProcessor);
    SendEnriched(std::move(event), ContextOf(action.context));
}

void GameplayScreenAnalytics::SendScreenShowEvent(const std::string& placement, const std::string& screenName) {
    EventParams event(AnalyticsEvents::ScreenShow, {{Placement, placement},
                                                    {ScreenName, screenName},
                                                    {LocaleName, Properties().GetLocaleCode()},
                                                    {Context, Properties().GetAvailableCodesForChange()}});
    Properties().AddEconomySnapshot(event);
    Send(event.Add(UiVersion, Properties().GetUiVersion()));
}

void GameplayScreenAnalytics::SendScreenShowEvent(const std::string& placement, const std::string& screenName,
                                                  const std::string& context) {
    Send(EventParams(
        AnalyticsEvents::ScreenShow,
        {{Placement, placement}, {ScreenName, screenName}, {Context, context}, {UiVersion, Properties().GetUiVersion()}}));
}

void GameplayScreenAnalytics::SendScreenActionEvent(const std::string& placement, const std::string& screenName,
                                                    const std::string& action, const std::optional<std::string>& context) {
    Send(EventParams(AnalyticsEvents::ScreenAction,
                     {{Placement, placement},
                      {ScreenName, screenName},
                      {Action, action},
                      {LocaleName, Properties().GetLocaleCode()},
                      {Context, context ? *context : Properties().GetAvailableCodesForChange()},
                      {UiVersion, Properties().GetUiVersion()}}));
}

void GameplayScreenAnalytics::SendScreenActionEvent(const std::string& placement, const std::string& screenName,
                                                    const std::string& action, const Velmora::Analytics::EventValues& more) {
    EventParams event(AnalyticsEvents::ScreenAction, {{Placement, placement},
                                                      {ScreenName, screenName},
                                                      {Action, action},
                                                      {LocaleName, Properties().GetLocaleCode()},
                                                      {UiVersion, Properties().GetUiVersion()}});
    for (const auto& [key, value] : more) event.Add(key, value);
    Send(event);
}

}
