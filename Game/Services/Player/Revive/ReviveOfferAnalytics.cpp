#include "Game/Services/Player/Revive/ReviveOfferAnalytics.h"

#include "Game/Services/Connections/Analytics/ContextJson.h"

namespace Game::Services::Revive {

using namespace Analytics;
using namespace ReviveOfferAnalyticKeys;

static std::string ContextOf(const ReviveOfferAnalyticPayload& offer) {
    Velmora::Analytics::EventValues context{{AddMovesAmountKey, offer.movesAmount}};
    if (offer.coinsOfferAmount > 0) context.emplace_back(OfferCoinsAmountKey, offer.coinsOfferAmount);
    if (!offer.userSegment.empty()) context.emplace_back(UserSegmentKey, offer.userSegment);
    return WriteContext(context);
}

static const char* ActionTypeOf(ReviveOfferType type) {
    if (IsInApp(type)) return ScreenAnalyticsKeys::InAp;
    return IsRewardedVideo(type) ? ScreenAnalyticsKeys::Rewarded : ScreenAnalyticsKeys::Coins;
}

std::string ReviveOfferAnalytics::ResolveScreenName(ReviveOfferType type) {
    if (type == ReviveOfferType::InAppMoves) return ReviveOfferInApReasonName;
    return IsRewardedVideo(type) ? ReviveOfferRewardedReasonName : ReviveOfferCoinsReasonName;
}

void ReviveOfferAnalytics::SendPopupShowEvent(const ReviveOfferAnalyticPayload& offer) {
    m_screens.SendPopupShowEvent({.placement = offer.placementName,
                                  .screenName = ResolveScreenName(offer.offerType),
                                  .context = ContextOf(offer),
                                  .cardsLeftAmount = offer.cardsLeftCount,
                                  .contentId = offer.contentId,
                                  .offerIteration = offer.offerIteration});
}

void ReviveOfferAnalytics::SendPopupClickEvent(const ReviveOfferAnalyticPayload& offer) {
    m_screens.SendPopupActionEvent({.placement = AnalyticsPlacements::Gameplay,
                                    .screenName = ResolveScreenName(offer.offerType),
                                    .action = ScreenAnalyticsKeys::AddMoves,
                                    .actionType = ActionTypeOf(offer.offerType),
                                    .cardsLeftAmount = offer.cardsLeftCount,
                                    .context = ContextOf(offer),
                                    .contentId = offer.contentId,
                                    .offerIteration = offer.offerIteration});
}

void ReviveOfferAnalyticsContributor::Contribute(EventParams& event, const GameplayScreenAnalyticsEventContext& context) {
    for (const char* screen : {ReviveOfferRewardedReasonName, ReviveOfferCoinsReasonName, ReviveOfferInApReasonName}) {
        if (!event.Has(AnalyticsParams::ScreenName, screen)) continue;
        event.Add(AnalyticsParams::Context, Velmora::Analytics::OrNothing(context.contextOverrideJson));
    }
}

}
