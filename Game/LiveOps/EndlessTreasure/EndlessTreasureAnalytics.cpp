#include "Game/LiveOps/EndlessTreasure/EndlessTreasureAnalytics.h"

#include "Game/Services/Connections/Analytics/ContextJson.h"
#include "Modules/Utils/TimeText.h"

namespace Game::LiveOps::EndlessTreasure {

using namespace Services::Analytics;
using namespace Services::Analytics::AnalyticsParams;
using Velmora::Analytics::EventValues;

namespace Keys = EndlessTreasureAnalyticsKeys;

std::string EndlessTreasureEventAnalytics::BuildEventId(Engine::UtcTime periodStart) {
    return Keys::EventIdPrefix + Velmora::Utils::WriteTime(periodStart, "_%Y%m%d");
}

std::string EndlessTreasureEventAnalytics::BuildItemContentId(Engine::UtcTime periodStart, int32_t stage,
                                                              EndlessTreasureStepKind kind, int32_t phase) {
    return WriteContext({{"endless_treasure_id", BuildEventId(periodStart)},
                         {"stage_num", stage},
                         {"stage_id", StageIdOf(kind)},
                         {"phase_num", phase}});
}

const char* EndlessTreasureEventAnalytics::StageIdOf(EndlessTreasureStepKind kind) {
    switch (kind) {
        case EndlessTreasureStepKind::Rewarded:
            return Keys::StageIdRewardedVideo;
        case EndlessTreasureStepKind::Paid:
            return Keys::StageIdIap;
        default:
            return Keys::StageIdFree;
    }
}

static std::string DescribeScreen(const std::string& eventId, const std::string& screenType, bool resourceEnabled) {
    return WriteContext(
        {{"endless_treasure_id", eventId}, {"event_screen_type", screenType}, {"resource_enabled", resourceEnabled}});
}

void EndlessTreasureEventAnalytics::SendScreenShow(const std::string& eventId, const std::string& screenType,
                                                   bool resourceEnabled) {
    Send(EventParams(AnalyticsEvents::ScreenShow, {{Placement, Keys::ScreenPlacementMain},
                                                   {ScreenName, Keys::ScreenName},
                                                   {Context, DescribeScreen(eventId, screenType, resourceEnabled)},
                                                   {UiVersion, Properties().GetUiVersion()}}));
}

void EndlessTreasureEventAnalytics::SendScreenAction(const std::string& eventId, const std::string& screenType,
                                                     bool resourceEnabled, const std::string& action) {
    Send(EventParams(AnalyticsEvents::ScreenAction, {{ScreenName, Keys::ScreenName},
                                                     {Action, action},
                                                     {Context, DescribeScreen(eventId, screenType, resourceEnabled)},
                                                     {UiVersion, Properties().GetUiVersion()}}));
}

void EndlessTreasureEventAnalytics::SendPhaseStart(const LiveOpsPhase& phase) {
    Send(EventParams(AnalyticsEvents::LiveOpsPhaseStart, Describe(phase)));
}

void EndlessTreasureEventAnalytics::SendPhaseFinish(const LiveOpsPhase& phase, int32_t secondsSpent,
                                                    const std::string& reason) {
    EventParams event(AnalyticsEvents::LiveOpsPhaseFinish, Describe(phase));
    Send(event.Add(TimeToStepKey, secondsSpent).Add(Reason, reason));
}

void EndlessTreasureEventAnalytics::SendTokenCollected(const LiveOpsPhase& phase, int32_t tokensAmount, int32_t tokensDiff) {
    EventParams event(AnalyticsEvents::TokenCollected, DescribeTokens(phase, Keys::LiveOpsType, Keys::TokenType));
    Send(event.Add(TokensAmount, tokensAmount).Add(TokensDiff, tokensDiff).Add(TokenSource, Keys::TokenSourceStageOpen));
}

}
