#include "Game/LiveOps/Digging/DiggingAnalytics.h"

#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Game/Services/Connections/Analytics/Senders/TutorialAnalytics.h"

namespace Game::LiveOps::Digging {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;
using Velmora::Analytics::EventValues;

namespace Keys = DiggingAnalyticsKeys;

void DiggingAnalytics::SendPopupShow(const std::string& eventId, const std::string& popupType) {
    Send(EventParams(AnalyticsEvents::PopupShow,
                     {{ScreenName, Keys::ScreenDiggingEvent},
                      {Context, WriteContext({{"digging_event_id", eventId}, {"popup_type", popupType}})},
                      {UiVersion, Properties().GetUiVersion()}}));
}

void DiggingAnalytics::SendPopupClick(const std::string& eventId, const std::string& popupType, const std::string& action) {
    Send(EventParams(AnalyticsEvents::PopupClick,
                     {{ScreenName, Keys::ScreenDiggingEvent},
                      {Context, WriteContext({{"digging_event_id", eventId}, {"popup_type", popupType}})},
                      {Action, action},
                      {UiVersion, Properties().GetUiVersion()}}));
}

static EventValues DescribeOffer(const std::string& eventId, const std::string& uiVersion, const std::string& contentId,
                                 int32_t offerIteration) {
    return {{ScreenName, Keys::ScreenDiggingOffer},
            {Context, WriteContext({{"digging_event_id", eventId}})},
            {UiVersion, uiVersion},
            {ContentId, contentId},
            {OfferIteration, offerIteration}};
}

void DiggingAnalytics::SendOfferOnboardingShow(const std::string& eventId, const std::string& contentId,
                                               int32_t offerIteration) {
    Send(EventParams(AnalyticsEvents::PopupShow,
                     DescribeOffer(eventId, Properties().GetUiVersion(), contentId, offerIteration)));
}

void DiggingAnalytics::SendOfferClick(const std::string& eventId, const std::string& action, const std::string& contentId,
                                      int32_t offerIteration) {
    EventParams event(AnalyticsEvents::PopupClick,
                      DescribeOffer(eventId, Properties().GetUiVersion(), contentId, offerIteration));
    Send(event.Add(Action, action));
}

void DiggingAnalytics::SendTutorialStep(int32_t step, int32_t seconds) {
    Get<TutorialAnalytics>().SendTutorialStepEvent({.step = step,
                                                    .seconds = seconds,
                                                    .placement = TutorialPlacement::Digging,
                                                    .tutorialType = Keys::TutorialType,
                                                    .levelOrder = Properties().GetLevelOrder()});
}

std::string DiggingAnalytics::BuildItemContentId(const std::string& eventId, int32_t stage, int32_t phase) {
    return WriteContext({{"digging_event_id", eventId}, {StageNum, stage}, {PhaseNum, phase}});
}

void DiggingAnalytics::SendScreenShow(const std::string& eventId, int32_t stage, int32_t phase) {
    Send(EventParams(AnalyticsEvents::ScreenShow, {{Placement, Keys::PlacementDigging},
                                                   {ScreenName, Keys::ScreenDigging},
                                                   {Context, BuildItemContentId(eventId, stage, phase)},
                                                   {UiVersion, Properties().GetUiVersion()}}));
}

void DiggingAnalytics::SendPhaseStart(const LiveOpsPhase& phase) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseStart, Describe(phase)));
}

void DiggingAnalytics::SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent) {
    EventParams event(AnalyticsEvents::LiveOpsPhaseFinish, Describe(phase));
    Send(event.Add(TimeToStepKey, secondsSpent).Add(Reason, Keys::FinishReason));
}

void DiggingAnalytics::SendTokenCollected(const LiveOpsPhase& phase, const std::string& tokenSource) {
    EventParams event(AnalyticsEvents::TokenCollected, DescribeTokens(phase, Keys::LiveOpsType, Keys::TokenType));
    Send(event.Add(TokenSource, tokenSource));
}

void DiggingAnalytics::SendTokenSpent(const LiveOpsPhase& phase) {
    Send(EventParams(AnalyticsEvents::TokenSpent, DescribeTokens(phase, Keys::LiveOpsType, Keys::TokenType)));
}

}
